import { defineCustomElement as defineRefresher } from '@ionic/core/components/ion-refresher.js';
import { defineCustomElement as defineRefresherContent } from '@ionic/core/components/ion-refresher-content.js';

/** Pull-to-refresh on the page content that holds an element, without the page having to know. */
export class PullToRefresh {
  private constructor(private readonly refresher: HTMLIonRefresherElement) {}

  static attachTo(element: HTMLElement, onRefresh: () => void): PullToRefresh | undefined {
    const content = element.closest('ion-content');
    if (!content) return undefined;
    defineRefresher();
    defineRefresherContent();
    const refresher = document.createElement('ion-refresher');
    refresher.slot = 'fixed';
    refresher.pullMax = 200;
    const inner = document.createElement('ion-refresher-content');
    inner.refreshingSpinner = 'crescent';
    refresher.append(inner);
    refresher.addEventListener('ionRefresh', onRefresh);
    content.append(refresher);
    return new PullToRefresh(refresher);
  }

  complete(): void {
    void this.refresher.complete();
  }

  remove(): void {
    this.refresher.remove();
  }
}
