import { HttpBackend, HttpClient } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { Translation, TranslocoLoader, TranslocoService } from '@jsverse/transloco';
import { Observable, firstValueFrom, forkJoin, map, retry, timer } from 'rxjs';

/** The texts come as the build has parted them: those that any page may show, and those of each area. */
@Injectable({ providedIn: 'root' })
export class TextFiles implements TranslocoLoader {
  // the app's own files need no token
  private readonly http = new HttpClient(inject(HttpBackend));
  private readonly injector = inject(Injector);
  private readonly languages = new Set<string>();
  private readonly areas = new Map<string, Promise<unknown>>();

  /** Another language comes with the texts of all areas that have been opened. */
  getTranslation(language: string): Observable<Translation> {
    this.languages.add(language);
    const files = [language, ...[...this.areas.keys()].map((area) => `${area}.${language}`)];
    return forkJoin(files.map((file) => this.fetch(file))).pipe(map((parts) => Object.assign({}, ...parts)));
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
    const texts = await firstValueFrom(this.fetch(`${area}.${language}`));
    // it is built with this loader
    this.injector.get(TranslocoService).setTranslation(texts, language, { emitChange: false });
  }

  private fetch(file: string): Observable<Translation> {
    return this.http
      .get<Translation>(`assets/localization/translations/${file}.json`)
      .pipe(retry({ count: 4, delay: (_, attempt) => timer(attempt * 1_000) }));
  }
}
