import { Signal, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { of } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { MYSELF } from '../../core/ids/employee-id';
import { RemoteValue, notLoaded } from '../../core/lists/remote-value';
import { TeamInsights } from './insights.model';
import { PeopleInsightsApiService } from './people-insights-api.service';

export interface ShownInsights {
  /** Null until it is known who the user is. */
  readonly id: Signal<string | null>;
  readonly team: Signal<RemoteValue<TeamInsights>>;
  readonly load: () => void;
}

/** For a field of a page with `eeid` in its address. */
export function shownInsights(): ShownInsights {
  const data = inject(PeopleInsightsApiService);
  const eeid = inject(ActivatedRoute).snapshot.paramMap.get('eeid') ?? MYSELF;
  const id$ = eeid === MYSELF ? inject(MyselfDataService).getMyDefaultId() : of(eeid);
  const id = toSignal<string | null | undefined>(id$);
  effect(() => {
    const shown = id();
    if (shown) untracked(() => data.want('team', shown));
  });
  return {
    id: computed(() => id() ?? null),
    team: computed(() => (id() ? data.of('team', id()!) : { ...notLoaded, loading: true })),
    load: () => data.load('team', id()!),
  };
}
