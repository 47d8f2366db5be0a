import { defineCustomElement as defineRefresher } from '@ionic/core/components/ion-refresher.js';
import { defineCustomElement as defineRefresherContent } from '@ionic/core/components/ion-refresher-content.js';

/** A page that loads says so sooner. Without a connection the load ends before it is seen to begin. */
export const AT_ONCE = 300;

/** One page content is pulled once, whatever number of lists it holds. */
interface Pulled {
  readonly refresher: HTMLIonRefresherElement;
  readonly lists: Set<PullToRefresh>;
  /** Those that are still loading. */
  readonly running: Set<PullToRefresh>;
}
const pulled = new WeakMap<Element, Pulled>();

function makePullable(content: Element): Pulled {
  defineRefresher();
  defineRefresherContent();
  const refresher = document.createElement('ion-refresher');
  refresher.slot = 'fixed';
  refresher.pullMax = 200;
  const inner = document.createElement('ion-refresher-content');
  inner.refreshingSpinner = 'crescent';
  refresher.append(inner);
  const lists = new Set<PullToRefresh>();
  const running = new Set<PullToRefresh>();
  refresher.addEventListener('ionRefresh', () => {
    for (const list of lists) running.add(list);
    for (const list of lists) list.onRefresh();
  });
  content.append(refresher);
  const made = { refresher, lists, running };
  pulled.set(content, made);
  return made;
}

/** Pull-to-refresh on the page content that holds an element, without the page having to know. */
export class PullToRefresh {
  private constructor(
    private readonly content: Element,
    private readonly shared: Pulled,
    readonly onRefresh: () => void,
  ) {
    shared.lists.add(this);
  }

  static attachTo(element: HTMLElement, onRefresh: () => void): PullToRefresh | undefined {
    const content = element.closest('ion-content');
    return content ? new PullToRefresh(content, pulled.get(content) ?? makePullable(content), onRefresh) : undefined;
  }

  complete(): void {
    const { refresher, running } = this.shared;
    if (running.delete(this) && running.size === 0) void refresher.complete();
  }

  remove(): void {
    this.complete();
    this.shared.lists.delete(this);
    if (this.shared.lists.size > 0) return;
    this.shared.refresher.remove();
    pulled.delete(this.content);
  }
}
