import { Injectable, Injector, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { PageStack } from './page-stack';

/**
 * A page that was swiped away must not come again with the browser's back button: where the history leads to the page
 * beneath, it is what goes back.
 */
@Injectable()
export class HistoryNavController extends NavController {
  private readonly injector = inject(Injector);
  private goingBack?: Promise<boolean>;

  override navigateBack(...[url, options]: Parameters<NavController['navigateBack']>): Promise<boolean> {
    // not injected at once: the stack itself moves by this controller
    const stack = this.injector.get(PageStack);
    if (!this.goingBack && !stack.historyLeadsBeneath) return super.navigateBack(url, options);
    // a second press of the device's button, before the page has gone, would leave the app
    this.goingBack ??= firstValueFrom(stack.historyBack()).then(() => {
      this.goingBack = undefined;
      return true;
    });
    return this.goingBack;
  }
}
