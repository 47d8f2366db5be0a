import { HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, filter, map, switchMap, take } from 'rxjs';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { listIn } from '../../core/http/expected-answer';
import { GatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest, GatewayRequestOptions } from '../../core/http/gateway-request';
import { HrsdPage } from './hrsd.records';

type Params = GatewayRequestOptions['params'];

/**
 * The base of every client of the help desk, a service beside the tenant's gateway that takes the token under a header of
 * its own. Each request is sent once, and a failure arrives as it came: it holds what the user is told.
 */
@Injectable({ providedIn: 'root' })
export class HrsdGatewayService {
  protected readonly gateway = inject(GatewayRequest);
  private readonly url$ = inject(TenantDataService)
    .getHrsdApiGatewayUrl()
    .pipe(filter((url) => !!url));

  mobileGatewayAndHeaders(): Observable<GatewayRequestOptions> {
    return this.optionsWith({ 'Content-Type': 'application/json' });
  }
  /** For what isn't JSON: files and their previews. */
  mobileGatewayAndPreviewHeaders(): Observable<GatewayRequestOptions> {
    return this.optionsWith({});
  }

  protected get<T extends object>(path: GatewayPath, params?: Params, member = 'id'): Observable<T> {
    return this.ask((options) => this.gateway.get<T | null>(path, { ...options, params })).pipe(
      map((answer) => withMember(answer, member)),
    );
  }
  protected getPage<T>(path: GatewayPath, params?: Params): Observable<HrsdPage<T>> {
    return this.ask((options) => this.gateway.getResponse<readonly T[]>(path, { ...options, params })).pipe(
      map(toPage),
    );
  }
  /** Sends as soon as the service's address is known. */
  protected ask<T>(
    send: (options: GatewayRequestOptions) => Observable<T>,
    options = this.mobileGatewayAndHeaders(),
  ): Observable<T> {
    return options.pipe(switchMap(send));
  }

  private optionsWith(headers: Readonly<Record<string, string>>): Observable<GatewayRequestOptions> {
    return this.url$.pipe(
      take(1),
      map((baseUrl) => ({ baseUrl, headers, tokenHeader: 'Hrsd-Authorization', keepError: true })),
    );
  }
}

// The page of a proxy must pass neither for a thing nor for "there is nothing".
function withMember<T extends object>(answer: T | null, member: string): T {
  if (!answer || !(member in answer)) throw new Error(`The help desk has sent no record with "${member}".`);
  return answer;
}
function toPage<T>({ body, headers }: HttpResponse<readonly T[]>): HrsdPage<T> {
  return { items: listIn(body), nextCursor: headers.get('next-cursor') || null };
}
