import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { LocalizedString } from '../../../core/text/localized-string';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PercentChangeComponent } from './percent-change.component';

/** A value above what it stands for, and what it was before. */
export interface FactRow {
  readonly value: LocalizedString;
  readonly caption?: LocalizedString;
  readonly previous?: string;
  readonly percentChange?: number;
  /** Where one row has an icon, the others have an empty one, so that all begin at one line. */
  readonly icon?: string;
  /** The search leads to the row by it. */
  readonly id?: string;
  readonly hasCalculations?: boolean;
  readonly valueKey?: string;
  readonly previousKey?: string;
}

/** What is known of a job or a pay, or what an event has changed of it. */
@Component({
  selector: 'pxa-fact-rows',
  imports: [PercentChangeComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (row of rows(); track $index) {
        <li [attr.id]="row.id ?? null">
          <div pxaRow>
            @if (row.icon !== undefined) {
              <orvo-icon rowIcon aria-hidden="true" [name]="row.icon" />
            }
            <span [attr.data-automation]="row.valueKey">{{ row.value | pxaLocalizedString }}</span>
            @if (row.percentChange) {
              <pxa-percent-change rowValue [value]="row.percentChange" />
            }
            @if (row.previous) {
              <span rowLine [attr.data-automation]="row.previousKey"
                >{{ 'pellix.Previously' | transloco }} {{ row.previous }}</span
              >
            }
            @if (row.caption) {
              <span rowLine>{{ row.caption | pxaLocalizedString }}</span>
            }
          </div>
          @if (row.hasCalculations) {
            <orvo-button
              emphasis="low"
              iconOnly
              parentIcon="information-circle-outline"
              data-automation="calculations"
              [parentIconAriaLabel]="'pellix.Calculations' | transloco"
              (click)="showCalculations.emit()"
            />
          }
        </li>
      }
    </ul>
  `,
  styles: `
    li {
      display: flex;
      align-items: center;
    }
    [pxaRow] {
      flex: 1;
      min-width: 0;
    }
    orvo-button {
      margin-inline-end: var(--orvo_sys_space_s);
    }
  `,
})
export class FactRowsComponent {
  readonly rows = input.required<readonly FactRow[]>();
  readonly showCalculations = output();
}
