import { HttpBackend, HttpClient } from '@angular/common/http';
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Translation, TranslocoLoader } from '@jsverse/transloco';
import { Observable, defer, filter, finalize, fromEvent, merge, retry, take, timeout, timer } from 'rxjs';
import { MissingTextsNotice } from './missing-texts.notice';

/** For the first try; each later one has twice as long, for a slow line needs more than a lost request. */
const FIRST_LIMIT = 5_000;
const LONGEST_LIMIT = 60_000;
const LONGEST_PAUSE = 10_000;

/** Without its texts the app has nothing to say, not even that they are missing: it asks until they come. */
@Injectable({ providedIn: 'root' })
export class TextFileLoader implements TranslocoLoader {
  // the app's own files need no token
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly document = inject(DOCUMENT);
  private readonly notice = inject(MissingTextsNotice);

  getTranslation(language: string): Observable<Translation> {
    return defer(() => {
      const takeBack = this.notice.showLater(language);
      let limit = FIRST_LIMIT;
      return defer(() => {
        const file = this.http.get<Translation>(`assets/localization/translations/${language}.json`);
        const limited = file.pipe(timeout(limit));
        limit = Math.min(limit * 2, LONGEST_LIMIT);
        return limited;
      }).pipe(retry({ delay: (_, attempt) => this.nextMoment(attempt) }), finalize(takeBack));
    });
  }

  /** After a pause, or as soon as the device is back online or the app back on the screen. */
  private nextMoment(attempt: number): Observable<unknown> {
    const isBack = fromEvent(this.document, 'visibilitychange').pipe(filter(() => !this.document.hidden));
    return merge(timer(Math.min(attempt * 1_000, LONGEST_PAUSE)), fromEvent(window, 'online'), isBack).pipe(take(1));
  }
}
