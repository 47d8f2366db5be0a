import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { startWith, switchMap } from 'rxjs';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { oneRecordOf } from './choices';
import { JobChangeForm } from './job-change-form';

/** When somebody is paid, and for how many hours. */
@Component({
  selector: 'pxa-payroll-group',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2>{{ 'pellix.Payroll' | transloco }}</h2>
    <div [formGroup]="form().payroll">
      <pxa-form-item>
        <pxa-select
          formControlName="payGroup"
          [config]="payGroups()"
          [label]="'pellix.PayGroup' | transloco"
          [required]="isPayGroupRequired()"
        />
      </pxa-form-item>
      <pxa-form-item [wrapInItem]="false">
        <pxa-decimal-input
          hours
          formControlName="scheduledHours"
          required
          digitsInfo="1.0-4"
          [label]="'pellix.ScheduledHours' | transloco"
        />
      </pxa-form-item>
      @if (facts().length > 0) {
        <pxa-value-rows [rows]="facts()" />
      }
    </div>
  `,
  styleUrl: './sections.css',
})
export class PayrollGroupComponent {
  private readonly texts = inject(ShownTexts);

  readonly form = input.required<JobChangeForm>();

  protected readonly payGroups = computed(() =>
    oneRecordOf(
      { translationKey: 'pellix.PayGroup' },
      this.form().data.payGroups,
      ({ description }) => ({ value: description ?? '' }),
      ({ code }) => code,
    ),
  );
  protected readonly isPayGroupRequired = computed(() => {
    const { jobInfo } = this.form().data;
    return !jobInfo || !!jobInfo.payGroupCode;
  });
  private readonly payGroup = toSignal(
    toObservable(this.form).pipe(
      switchMap(({ payroll: { controls } }) => controls.payGroup.valueChanges.pipe(startWith(controls.payGroup.value))),
    ),
  );
  protected readonly facts = computed((): ValueRow[] => {
    const facts = [
      ['pellix.PayCurrency', this.form().data.salaryInfo?.currencyCode],
      ['pellix.PayFrequency', this.payGroup()?.payFrequencyCode?.description],
    ] as const;
    return facts.flatMap(([label, value]) => (value ? { label: this.texts.translate(label), value } : []));
  });
}
