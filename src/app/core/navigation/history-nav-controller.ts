import { Injectable, Injector, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PageStack } from './page-stack';

/**
 * A page that was swiped away must not come again with the browser's back button: where the history leads to the page
 * beneath, it is what goes back.
 */
@Injectable()
export class HistoryNavController extends NavController {
  private readonly injector = inject(Injector);

  override navigateBack(...[url, options]: Parameters<NavController['navigateBack']>): Promise<boolean> {
    // not injected at once: the stack itself moves by this controller
    if (!this.injector.get(PageStack).historyLeadsBeneath) return super.navigateBack(url, options);
    this.back();
    return Promise.resolve(true);
  }
}
