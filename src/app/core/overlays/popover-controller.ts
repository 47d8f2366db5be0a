import { Injectable } from '@angular/core';
import { PopoverController as IonicPopoverController } from '@ionic/angular/popover-controller';

/** Like the controller of modals: it comes with the first page that asks for it. */
@Injectable({ providedIn: 'root' })
export class PopoverController extends IonicPopoverController {}
