import { Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { itemHrefIn } from '../core/changes/inbox-item';

/** For the fields of a page: the address of the item that it shows, or null. */
export const itemOfPage = (): Signal<string | null> => {
  const { queryParamMap, snapshot } = inject(ActivatedRoute);
  return toSignal(queryParamMap.pipe(map((query) => itemHrefIn(query.get('selfHref')))), {
    initialValue: itemHrefIn(snapshot.queryParamMap.get('selfHref')),
  });
};
