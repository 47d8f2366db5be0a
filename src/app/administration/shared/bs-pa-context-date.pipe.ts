import { Pipe, PipeTransform, inject } from '@angular/core';
import { DateLike, formatDate } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';
import { closestLanguage } from '../../core/text/text.providers';
import { StructureDataService } from './structure-data.service';
import { formatByPattern } from './date-pattern-text';

/** A date as the user's own settings write it: `{{ structure.updatedOn | bsPaContextDate }}`. */
// impure: the settings can come after the date
@Pipe({ name: 'bsPaContextDate', pure: false })
export class BsPaContextDatePipe implements PipeTransform {
  private readonly data = inject(StructureDataService);
  private readonly language = activeLanguage();

  transform(value: DateLike | null | undefined, format?: string, zone?: string, locale?: string): string {
    const context = this.data.of('context').value;
    const pattern = format ?? context?.DateFormat ?? 'shortDate';
    const language = locale ?? (context ? closestLanguage(context.Language) : this.language());
    return pattern === 'shortDate'
      ? formatDate(value, language, pattern, zone)
      : formatByPattern(value, pattern, language, zone);
  }
}
