import { Injectable } from '@angular/core';
import { PagesService } from './pages.service';

/** The registry as the menu reads it: a page that asks for no flag is never offered there. */
@Injectable({ providedIn: 'root' })
export class MenuPagesService extends PagesService {
  protected override readonly enabledByDefault = false;
}
