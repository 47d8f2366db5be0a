import { Injectable } from '@angular/core';
import { PageRegistry } from './page-registry';

/** The registry as the menu reads it: a page that asks for no flag is never offered there. */
@Injectable({ providedIn: 'root' })
export class MenuPagesService extends PageRegistry {
  protected readonly enabledByDefault = false;
}
