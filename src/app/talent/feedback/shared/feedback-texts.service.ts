import { Injectable, inject } from '@angular/core';
import { DateLike, briefDateFormat, formatDate } from '../../../core/dates/date-format';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { I18nContentDetail, i18nText } from '../../performance/performance.model';

/** Texts of the app and of the service, in the user's language. What is drawn with them follows another language. */
@Injectable({ providedIn: 'root' })
export class FeedbackTexts {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  translate(key: string, params?: Record<string, unknown>): string {
    return this.texts.translate(key, params);
  }
  of(content: I18nContentDetail | null | undefined): string {
    return i18nText(content, this.language());
  }
  day(date: DateLike | null | undefined): string {
    return formatDate(date, this.language(), briefDateFormat(date));
  }
}
