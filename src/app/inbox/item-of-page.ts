import { Signal, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { PageTitleService } from '../core/browser/page-title.service';
import { itemHrefIn } from '../core/changes/inbox-item';

/** For the fields of a page: the address of the item that it shows, or null. */
export const itemOfPage = (): Signal<string | null> => {
  const { queryParamMap, snapshot } = inject(ActivatedRoute);
  return toSignal(queryParamMap.pipe(map((query) => itemHrefIn(query.get('selfHref')))), {
    initialValue: itemHrefIn(snapshot.queryParamMap.get('selfHref')),
  });
};

/** For the constructor of a page of requests: beside the list it may show none. */
export function nameByRequest(selfHref: Signal<string | null>): void {
  const titles = inject(PageTitleService);
  effect(() => titles.setTitleByKey(selfHref() ? 'mobile.inbox.request' : 'mobile.tabs.inbox'));
}
