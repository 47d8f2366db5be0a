import { Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';

const PARAM = 'availableFeedbackTopicIds';

/** The topics that the hub offers, for the pages that it leads to: on them the user can ask again. */
export const topicIdsParam = (ids: readonly string[]): Readonly<Record<string, string>> => ({
  [PARAM]: JSON.stringify(ids),
});

/** Anything can stand in an address. */
export function readTopicIds(param: string | null): readonly string[] {
  try {
    const ids: unknown = JSON.parse(param ?? '[]');
    return Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : [];
  } catch {
    return [];
  }
}

/** For a page that was opened with them. */
export const availableTopicIds = (): Signal<readonly string[]> =>
  toSignal(inject(ActivatedRoute).queryParamMap.pipe(map((query) => readTopicIds(query.get(PARAM)))), {
    initialValue: [],
  });
