import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { PayType } from '../../../core/employee-data/people/employee.model';
import { JobInfo, SalaryInfo } from '../../../core/employee-data/people/employment.model';
import { ProfileSectionIds, profileRowId } from '../../../core/employee-data/people/profile-sections';
import { formatMoney } from '../../../core/numbers/money';
import { activeLanguage } from '../../../core/text/active-language';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { CalculationsPopoverService } from './calculations-popover.service';
import { FactRow, FactRowsComponent } from './fact-rows.component';

/** What somebody earns, as it was agreed: by the hour or by the year. The popover tells the other periods. */
@Component({
  selector: 'pxa-salary-detail',
  imports: [FactRowsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'pellix.Salary' | transloco" [actions]="actions()" />
    <pxa-fact-rows [rows]="rows()" (showCalculations)="showCalculations()" />
  `,
})
export class SalaryDetailComponent {
  private readonly language = activeLanguage();
  private readonly calculations = inject(CalculationsPopoverService);

  readonly id = input.required<string>();
  readonly jobInfo = input<JobInfo | null>();
  readonly salaryInfo = input.required<SalaryInfo>();
  readonly showEditSalaryBtn = input(false);
  readonly editSalary = output();

  protected readonly rows = computed((): readonly FactRow[] => {
    const { rates, currencyCode, historicalSalaryInfo } = this.salaryInfo();
    const isHourly = this.jobInfo()?.payType === (PayType.HOURLY as string);
    const period = isHourly ? 'hourly' : 'annual';
    const text = (amount: number, currency: string) => formatMoney(amount, this.language(), currency);
    const [last, before] = historicalSalaryInfo;
    const hasChanged = !!before && before.rates[period] !== last?.rates[period];
    return [
      {
        id: profileRowId(ProfileSectionIds.PROFILE_PAY_RATE),
        value: { value: text(rates[period], currencyCode) },
        caption: { translationKey: isHourly ? 'pellix.Hourly' : 'pellix.Annual' },
        previous: hasChanged ? text(before.rates[period], before.currencyCode) : undefined,
        hasCalculations: true,
      },
    ];
  });
  protected readonly actions = computed((): readonly PageAction[] =>
    this.showEditSalaryBtn()
      ? [
          {
            label: { translationKey: 'pellix.Edit' },
            description: { translationKey: 'mobile.people.employment.editSalary' },
            isPrimary: true,
            handler: () => this.editSalary.emit(),
          },
        ]
      : [],
  );

  protected showCalculations(): void {
    const { currencyCode, rates } = this.salaryInfo();
    this.calculations.show(this.calculations.createPopoverData(currencyCode, rates));
  }
}
