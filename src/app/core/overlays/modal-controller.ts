import { Injectable } from '@angular/core';
import { ModalController as IonicModalController } from '@ionic/angular/modal-controller';

/**
 * Ionic's own must be provided at the start, and with it the scripts of modals. This one is the same, but comes with the
 * first page that asks for it.
 */
@Injectable({ providedIn: 'root' })
export class ModalController extends IonicModalController {}
