import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  ReplaySubject,
  Subject,
  catchError,
  map,
  mergeMap,
  of,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { objectUrlOf } from '../../core/browser/object-url';
import { AttachmentPlace, HrsdRequestsService } from '../core/hrsd-requests.service';

/** A phone on a bad connection has other things to load, too. */
const AT_ONCE = 3;

/** The pages of attachments as pictures, whose addresses hold as long as somebody looks at them. */
@Injectable({ providedIn: 'root' })
export class AttachmentPictures {
  private readonly requests = inject(HrsdRequestsService);
  private readonly waiting = new Subject<Observable<unknown>>();

  constructor() {
    this.waiting.pipe(mergeMap((work) => work, AT_ONCE)).subscribe();
  }

  /** Null for a file that can't be shown. A few at a time: whoever leaves gives up the place in the line. */
  firstPage(place: AttachmentPlace): Observable<string | null> {
    const picture$ = this.requests
      .getRequestAttachmentPageCount(place)
      .pipe(
        switchMap(({ page_count }) =>
          page_count > 0 ? this.requests.getRequestAttachmentPreview(place, 1) : of(null),
        ),
      );
    return this.inTurn(picture$).pipe(switchMap((picture) => (picture ? objectUrlOf(picture) : of(null))));
  }

  countPages(place: AttachmentPlace): Observable<number> {
    return this.requests.getRequestAttachmentPageCount(place).pipe(map(({ page_count }) => page_count));
  }
  page(place: AttachmentPlace, page: number): Observable<Blob> {
    return this.requests.getRequestAttachmentPreview(place, page);
  }

  private inTurn<T>(work: Observable<T>): Observable<T> {
    return new Observable<T>((subscriber) => {
      const left = new ReplaySubject<void>(1);
      this.waiting.next(
        work.pipe(
          takeUntil(left),
          tap(subscriber),
          catchError(() => EMPTY),
        ),
      );
      return () => left.next();
    });
  }
}
