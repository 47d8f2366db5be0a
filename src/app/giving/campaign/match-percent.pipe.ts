import { Pipe, PipeTransform } from '@angular/core';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';

/** The share that the company adds: 50 is "50%". Not pure: the language may change. */
@Pipe({ name: 'pxaMatchPercent', pure: false })
export class MatchPercentPipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(percent: number): string {
    return numberFormatter(this.language(), { style: 'percent', maximumFractionDigits: 0 }).format(percent / 100);
  }
}
