import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  Observable,
  ReplaySubject,
  Subject,
  buffer,
  catchError,
  combineLatest,
  debounceTime,
  defaultIfEmpty,
  filter,
  finalize,
  map,
  of,
  share,
  switchMap,
  take,
  timeout,
} from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../flags/feature-flag-directory';
import { FeatureFlagsService } from '../../flags/feature-flags.service';
import { gatewayPath } from '../../http/gateway-address';
import { GatewayRequest } from '../../http/gateway-request';
import { splitEmployeeId } from '../../ids/employee-id';
import { LoggerService } from '../../logging/logger.service';
import { AuthDataService } from '../../session/session';
import { CachedPhoto, employeeActions } from '../people/employee.actions';
import { selectEmployee, selectWholeId } from '../employee-data.selectors';

const QUIET_PERIOD = 1_000;
/** How long somebody relies on a request that another has sent: it may hang. */
const SHARED_WAIT = 3_000;
/** What is on screen may still be drawn from an address while the pages follow the store. */
const RELEASE_DELAY = 1_000;

/** The photos of this run as local object URLs, shared by all pages and fetched once. */
@Injectable({ providedIn: 'root' })
export class EmployeePhotosService {
  private readonly gateway = inject(GatewayRequest);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly store = inject(Store);

  /** By employee id and photo id. Null: the employee has no photo. */
  private readonly photoUrlCache = new Map<string, string | null>();
  private readonly activePhotoRequests = new Map<string, Observable<string | null>>();
  private readonly photoCached$ = new Subject<CachedPhoto>();

  constructor() {
    this.photoCached$
      .pipe(buffer(this.photoCached$.pipe(debounceTime(QUIET_PERIOD))), takeUntilDestroyed())
      .subscribe((photos) => this.announce(photos.filter(({ photoUrl }) => this.isCached(photoUrl))));
    inject(AuthDataService)
      .onLogoutOrTenantCleared()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.clear());
  }

  /**
   * The address of the photo, or null when there is none to show; never fails. Whoever asks while a photo is on its way
   * shares that request for a while; it ends early only when all of them have left.
   */
  getEmployeePhoto(id: string, photoId?: string | null): Observable<string | null> {
    return this.store.select(selectWholeId(id)).pipe(
      filter((wholeId) => wholeId !== null),
      take(1),
      switchMap((wholeId) =>
        combineLatest([
          this.flags.isOn(flag.CORE_EMPLOYEE_PHOTO),
          photoId === undefined ? this.store.select(selectEmployee(wholeId)) : of({ photoId }),
        ]).pipe(
          take(1),
          switchMap(([isOn, source]) =>
            !isOn || source?.photoId === null ? of(null) : this.find(wholeId, source?.photoId),
          ),
        ),
      ),
      defaultIfEmpty(null),
    );
  }

  /** The photo if it is here already. */
  getCachedPhoto(id: string, photoId?: string | null): string | null {
    return this.photoUrlCache.get(photoKey(id, photoId)) ?? null;
  }

  /** Forgets the photos of a person at every company, for example after a new one was uploaded. */
  removeEmployeePhotoFromCache(id: string): void {
    const { eeid } = splitEmployeeId(id);
    const keys = [...this.photoUrlCache.keys()].filter((key) => splitEmployeeId(key).eeid === eeid);
    for (const key of keys) {
      this.release(key);
      this.logger.debug(`PXEmployeeService: Photo for employee ${id} removed from cache.`);
    }
    this.announce([...new Set(keys.map(toEmployeeId))].map((employeeId) => ({ id: employeeId, photoUrl: null })));
  }

  private find(id: string, photoId: string | undefined): Observable<string | null> {
    const key = photoKey(id, photoId);
    const cached = this.photoUrlCache.get(key);
    if (cached !== undefined) return of(cached);
    const active = this.activePhotoRequests.get(key);
    if (!active) return this.request(id, key);
    return active.pipe(
      timeout({ first: SHARED_WAIT }),
      catchError((error: unknown) => {
        this.logger.debug(
          'PXEmployeeService.getEmployeePhoto: Canceling and re-trying activePhotoRequests due to timeout.',
          { error },
        );
        // the first who has waited long enough asks again, and the others rely on that
        this.forget(key, active);
        return this.find(id, photoId);
      }),
    );
  }

  private request(id: string, key: string): Observable<string | null> {
    const { eeid, coid } = splitEmployeeId(id);
    const request: Observable<string | null> = this.gateway
      .getFile(gatewayPath`api/v1/employees/${eeid}/photo`, {
        params: { coid },
        headers: { accept: 'image/webp,image/*,*/*;q=0.8' },
        caller: 'PXEmployeeService.getEmployeePhoto',
        keepError: true,
        retryIf: (error) => !isNotFound(error),
        onFailure: (error) => this.logFailure(error),
      })
      .pipe(
        // an earlier request may have brought it meanwhile
        map((photo) => this.photoUrlCache.get(key) ?? this.keep(id, key, URL.createObjectURL(photo))),
        catchError((error: unknown) => {
          if (isNotFound(error)) this.photoUrlCache.set(key, null);
          return of(null);
        }),
        finalize(() => this.forget(key, request)),
        share({ connector: () => new ReplaySubject(1), resetOnComplete: false }),
      );
    this.activePhotoRequests.set(key, request);
    return request;
  }

  private forget(key: string, request: Observable<string | null>): void {
    if (this.activePhotoRequests.get(key) === request) this.activePhotoRequests.delete(key);
  }

  private keep(id: string, key: string, photoUrl: string): string {
    this.photoUrlCache.set(key, photoUrl);
    this.photoCached$.next({ id, photoUrl });
    return photoUrl;
  }

  private logFailure(error: unknown): void {
    if (isNotFound(error)) return;
    this.logger.info('PXEmployeeService.getEmployeePhoto. Employee service error response', { error });
  }

  private isCached(photoUrl: string | null): boolean {
    return [...this.photoUrlCache.values()].includes(photoUrl);
  }

  private announce(cachedPhotos: readonly CachedPhoto[]): void {
    if (cachedPhotos.length > 0) this.store.dispatch(employeeActions.photosCached({ payload: { cachedPhotos } }));
  }

  /** The next user must not meet the photos of the last one. */
  private clear(): void {
    for (const key of [...this.photoUrlCache.keys()]) this.release(key);
  }

  private release(key: string): void {
    const photoUrl = this.photoUrlCache.get(key);
    this.photoUrlCache.delete(key);
    if (photoUrl) setTimeout(() => URL.revokeObjectURL(photoUrl), RELEASE_DELAY);
  }
}

const photoKey = (id: string, photoId: string | null | undefined): string => (photoId ? `${id}:${photoId}` : id);
const toEmployeeId = (key: string): string => key.split(':')[0] ?? key;
const isNotFound = (error: unknown): boolean => error instanceof HttpErrorResponse && error.status === 404;
