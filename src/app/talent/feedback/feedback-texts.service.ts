import { Injectable, inject } from '@angular/core';
import { DateLike, MEDIUM_DATE, formatDate, toDay } from '../../core/dates/date-format';
import { today } from '../../core/dates/instant';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { I18nContentDetail, i18nText } from '../performance/performance.model';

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
  /** The year only where it isn't this one. */
  day(date: DateLike | null | undefined): string {
    const isThisYear = toDay(date)?.slice(0, 4) === today().slice(0, 4);
    return formatDate(date, this.language(), isThisYear ? 'MMM d' : MEDIUM_DATE);
  }
}
