import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { Observable, lastValueFrom } from 'rxjs';
import { today } from '../../core/dates/instant';
import { showFailure } from '../../core/errors/toast.actions';
import { DeviceFiles } from '../../platform';

/** Files that the user takes along. */
@Injectable({ providedIn: 'root' })
export class JobDownloads {
  private readonly files = inject(DeviceFiles);
  private readonly texts = inject(TranslocoService);
  private readonly store = inject(Store);

  /** Saves it under today's date: "Job relationships-Mar-18-2024.csv". Never fails: the user is told. */
  async save(
    content$: Observable<Blob>,
    extension: 'csv' | 'pdf' | 'zip',
    { separator = '-', title: key = 'vemp.job.jobRelationships' } = {},
  ): Promise<void> {
    try {
      const content = await lastValueFrom(content$);
      const title = this.texts.translate<string>(key);
      await this.files.save(`${title}${separator}${this.dayText()}.${extension}`, content);
    } catch {
      this.store.dispatch(showFailure('vemp.job.downloadFailed'));
    }
  }

  private dayText(): string {
    const [year, , day] = today().split('-');
    const month = new Intl.DateTimeFormat(this.texts.getActiveLang(), { month: 'short', timeZone: 'UTC' });
    return [month.format(Date.parse(today())).replace('.', ''), day, year].join('-');
  }
}
