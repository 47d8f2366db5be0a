import { Pipe, PipeTransform, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DateFormat, DateLike, MEDIUM_DATE, formatDate } from '../core/dates/date-format';
import { formatKeepingOffset } from '../core/dates/date-pattern';
import { parseInstant } from '../core/dates/instant';
import { ShownTexts } from '../core/text/shown-texts';
import { daysLeft } from './days-left';
import { GivingAccessService } from './giving-access.service';

/** How long a campaign still runs. */
@Pipe({ name: 'campaignDaysLeft' })
export class CampaignDaysLeftPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  transform(campaignEndDate: string | null | undefined): string {
    if (!campaignEndDate) return this.texts.translate('mobile.giving.noEndDate');
    const daysRemaining = daysLeft(campaignEndDate);
    return daysRemaining === 1
      ? this.texts.translate('mobile.giving.lastDay')
      : this.texts.translate('mobile.giving.numberOfDaysLeft', { daysRemaining });
  }
}

/** A date as the user prefers it, the same on every device. Not pure: the preferences may change. */
@Pipe({ name: 'corePreferenceDate', pure: false })
export class CorePreferenceDatePipe implements PipeTransform {
  private readonly preferences = toSignal(inject(GivingAccessService).getUserPreferences());

  transform(date: DateLike | null | undefined, format: DateFormat = MEDIUM_DATE): string {
    const { language, dateFormat } = this.preferences() ?? {};
    if (!dateFormat) return formatDate(date, language || 'en-US', format, 'UTC');
    // "yyyy" and "dd" mean year and day, whichever letters the user has typed
    return formatKeepingOffset(parseInstant(date) ?? String(date ?? ''), dateFormat.toUpperCase());
  }
}
