import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoForm } from '../foundation/selmo-records';
import { SelmoIfDirective } from '../shared/selmo-if.directive';
import { SelmoLookupEntryType } from './selmo-timesheet.model';
import { elementOf, labelOf } from './selmo-timesheet-rights';

export const MINUTES_LABEL = 'mobile.selmo.timesheets.minutes';

/** How long an entry lasts, in hours and minutes. */
@Component({
  selector: 'selmo-duration-fields',
  imports: [SelmoIfDirective, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form-row *selmoIf="[sheet, element(), 'isActOrView']" [pxaHoursAndMinutes]="parts()">
      @for (field of fields(); track field.label; let isHours = $first) {
        <pxa-form-item [wrapInItem]="false">
          <pxa-decimal-input
            required
            digitsInfo="1.0-0"
            [hours]="isHours"
            [formControl]="field.formControl"
            [label]="field.label | transloco"
          />
        </pxa-form-item>
      }
    </pxa-form-row>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoDurationFieldsComponent {
  readonly form = input.required<FormGroup>();
  readonly type = input.required<SelmoLookupEntryType>();
  /** What the form calls the hours and the minutes. */
  readonly controls = input.required<readonly [hours: string, minutes: string]>();

  protected readonly sheet = SelmoForm.TIMESHEET;
  protected readonly element = computed(() => elementOf(this.type(), 'hours'));
  protected readonly parts = computed(() => {
    const [hours, minutes] = this.controls().map((name) => this.form().get(name) as FormControl);
    return [hours, minutes] as const;
  });
  protected readonly fields = computed(() => {
    const [hours, minutes] = this.parts();
    return [
      { formControl: hours, label: labelOf(this.element()) },
      { formControl: minutes, label: MINUTES_LABEL },
    ];
  });
}
