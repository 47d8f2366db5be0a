import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoButton } from '../../../ds/orvo-button';
import { ChoiceSheet } from '../../core/overlays/choice-sheet.service';

/** The year whose donations are shown, and the way to another one. */
@Component({
  selector: 'pxa-year-selector',
  imports: [OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-button
      emphasis="low"
      aria-haspopup="dialog"
      childIcon="chevron-down"
      [attr.aria-label]="'mobile.giving.yearShown' | transloco: { year: selectedYear() }"
      (click)="$event.stopPropagation(); showActionSheet()"
      >{{ selectedYear() }}</orvo-button
    >
  `,
})
export class YearSelectorComponent {
  private readonly sheet = inject(ChoiceSheet);
  readonly years = input.required<readonly number[]>();
  readonly selectedYear = input.required<number>();
  readonly yearSelected = output<number>();

  async showActionSheet(): Promise<void> {
    const choices = this.years().map((value) => ({ value, label: String(value) }));
    const year = await this.sheet.choose(choices, 'mobile.giving.chooseYear');
    if (year) this.yearSelected.emit(year);
  }
}
