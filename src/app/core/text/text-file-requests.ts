import { HttpBackend, HttpClient } from '@angular/common/http';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Translation } from '@jsverse/transloco';
import { Observable, defer, filter, fromEvent, merge, retry, take, timeout, timer } from 'rxjs';

/** For the first try; each later one has twice as long, for a slow line needs more than a lost request. */
const FIRST_LIMIT = 5_000;
const LONGEST_LIMIT = 60_000;
const LONGEST_PAUSE = 10_000;

/** A text file is small: a request that takes long is lost, and another one does better. */
@Injectable({ providedIn: 'root' })
export class TextFileRequests {
  // the app's own files need no token
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly document = inject(DOCUMENT);

  /** Without `repetitions` it is asked for until it comes. */
  fetch(file: string, repetitions = Infinity): Observable<Translation> {
    return defer(() => {
      let limit = FIRST_LIMIT;
      let attempt = 0;
      return defer(() => {
        // a browser holds a request back while another one for the same address is open, be it lost
        const mark = ++attempt > 1 ? `?try=${attempt}` : '';
        const answer = this.http.get<Translation>(`assets/localization/translations/${file}.json${mark}`);
        const limited = answer.pipe(timeout(limit));
        limit = Math.min(limit * 2, LONGEST_LIMIT);
        return limited;
      }).pipe(retry({ count: repetitions, delay: (_, attempt) => this.nextMoment(attempt) }));
    });
  }

  /** After a pause, or as soon as the device is back online or the app back on the screen. */
  private nextMoment(attempt: number): Observable<unknown> {
    const isBack = fromEvent(this.document, 'visibilitychange').pipe(filter(() => !this.document.hidden));
    return merge(timer(Math.min(attempt * 1_000, LONGEST_PAUSE)), fromEvent(window, 'online'), isBack).pipe(take(1));
  }
}
