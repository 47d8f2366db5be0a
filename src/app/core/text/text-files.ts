import { Injectable, Injector, inject } from '@angular/core';
import { Translation, TranslocoLoader, TranslocoService } from '@jsverse/transloco';
import { Observable, defer, finalize, firstValueFrom, forkJoin, map } from 'rxjs';
import { AppFileRequests } from '../configuration/app-file-requests';
import { MissingTextsNotice } from './missing-texts.notice';

/** Then the user is asked whether to try again. */
const AREA_REPETITIONS = 2;

const addressOf = (file: string): string => `assets/localization/translations/${file}.json`;

/** The texts come as the build has parted them: those that any page may show, and those of each area. */
@Injectable({ providedIn: 'root' })
export class TextFiles implements TranslocoLoader {
  private readonly requests = inject(AppFileRequests);
  private readonly notice = inject(MissingTextsNotice);
  private readonly injector = inject(Injector);
  private readonly languages = new Set<string>();
  private readonly areas = new Map<string, Promise<unknown>>();

  /**
   * Another language comes with the texts of all areas that have been opened. Without them the app has nothing to say, not
   * even that they are missing: it asks until they come.
   */
  getTranslation(language: string): Observable<Translation> {
    const isFirst = this.languages.size === 0;
    this.languages.add(language);
    const files = [language, ...[...this.areas.keys()].map((area) => `${area}.${language}`)];
    return defer(() => {
      const takeBack = this.notice.coverPage(language, isFirst);
      return forkJoin(files.map((file) => this.requests.fetch<Translation>(addressOf(file)))).pipe(
        map((parts) => Object.assign({}, ...parts) as Translation),
        finalize(takeBack),
      );
    });
  }

  /**
   * Settles when the texts of the area are there. The routes of an area do it by themselves; it is for whoever shows a
   * part of an area anywhere else.
   */
  open(area: string): Promise<unknown> {
    const isThere =
      this.areas.get(area) ?? Promise.all([...this.languages].map((language) => this.addTo(language, area)));
    this.areas.set(area, isThere);
    // with the next try they are asked for again
    isThere.catch(() => this.areas.delete(area));
    return isThere;
  }

  private async addTo(language: string, area: string): Promise<void> {
    const texts = await firstValueFrom(
      this.requests.fetch<Translation>(addressOf(`${area}.${language}`), AREA_REPETITIONS),
    );
    // it is built with this loader
    this.injector.get(TranslocoService).setTranslation(texts, language, { emitChange: false });
  }
}
