import { inject } from '@angular/core';
import { Observable, forkJoin, map } from 'rxjs';
import { listIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';

interface FlagEntry {
  readonly name: string;
  readonly active: boolean;
}

/** The names that are on, at either service. */
export function readRights(): Observable<readonly string[]> {
  const gateway = inject(GatewayRequest);
  const read = (path: ReturnType<typeof gatewayPath>, name: string) =>
    gateway.get<readonly FlagEntry[]>(path, { caller: `BsPaFeatureFlagsApiService.${name}` }).pipe(map(listIn));
  return forkJoin([
    read(gatewayPath`api/bs/v1/featureflags`, 'getBsFeatureFlags'),
    read(gatewayPath`api/pa/v1/featureflags`, 'getPaFeatureFlags'),
  ]).pipe(map((lists) => [...new Set(lists.flat().flatMap(({ name, active }) => (active ? [name] : [])))]));
}
