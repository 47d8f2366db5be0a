import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { EVENT_TYPES, HISTORY_FILTERS } from './position-history.model';

export interface HistoryChoice {
  readonly types: readonly string[];
  readonly startDate: string | null;
  readonly endDate: string | null;
  readonly fromEffectiveDate: string | null;
  readonly toEffectiveDate: string | null;
}
export const WHOLE_HISTORY: HistoryChoice = {
  types: [],
  startDate: null,
  endDate: null,
  fromEffectiveDate: null,
  toEffectiveDate: null,
};
const LABELS = Object.values(EVENT_TYPES).map(({ label }) => label);
export const historyFilters = HISTORY_FILTERS.map((key) => ({
  key,
  label: LABELS.find((label) => label.endsWith(`.${key}`)) ?? key,
}));

/** Narrows a position's history. What is being set counts once it is applied. */
@Component({
  selector: 'bs-pa-history-drawer',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-task-drawer
      #drawer
      hasResetButton
      hasApplyButton
      [heading]="'vemp.positionStructure.positionHistory.filter' | transloco"
      [resetButtonText]="'vemp.positionStructure.filterDrawer.reset' | transloco"
      [applyButtonText]="'vemp.positionStructure.filterDrawer.apply' | transloco"
      (orvoTaskDrawerResetButtonClicked)="reset()"
      (orvoTaskDrawerApplyButtonClicked)="apply()"
    >
      <orvo-accordion>
        <orvo-accordion-panel
          active
          [header]="
            choice().types.length > 0
              ? ('vemp.positionStructure.positionHistory.showSome' | transloco: { count: choice().types.length })
              : ('vemp.positionStructure.positionHistory.show' | transloco)
          "
        >
          <orvo-checkbox-group
            [attr.aria-label]="'vemp.positionStructure.positionHistory.show' | transloco"
            (orvoOnChecked)="chooseTypes($any($event).detail)"
          >
            @for (type of types; track type.key) {
              <orvo-checkbox [value]="type.key" [checked]="choice().types.includes(type.key)">{{
                type.label | transloco
              }}</orvo-checkbox>
            }
          </orvo-checkbox-group>
        </orvo-accordion-panel>
      </orvo-accordion>
      <h3>{{ 'vemp.positionStructure.positionHistoryCard.transactionDate' | transloco }}</h3>
      <orvo-date-range-picker
        [ngModel]="{ start: choice().startDate, end: choice().endDate }"
        (ngModelChange)="set({ startDate: $event?.start ?? null, endDate: $event?.end ?? null })"
      />
      @if (hasEffectiveDating()) {
        <h3>{{ 'vemp.positionStructure.effectiveDate' | transloco }}</h3>
        <orvo-date-range-picker
          [startInputAriaLabel]="'vemp.positionStructure.fromLabel' | transloco"
          [endInputAriaLabel]="'vemp.positionStructure.positionHistory.toLabel' | transloco"
          [ngModel]="{ start: choice().fromEffectiveDate, end: choice().toEffectiveDate }"
          (ngModelChange)="set({ fromEffectiveDate: $event?.start ?? null, toEffectiveDate: $event?.end ?? null })"
        />
      }
    </orvo-task-drawer>
  `,
  styles: `
    h3 {
      margin-block-start: var(--orvo_sys_space_l);
    }
  `,
})
export class HistoryDrawerComponent {
  private readonly drawer = viewChild.required<unknown, ElementRef<HTMLOrvoTaskDrawerElement>>('drawer', {
    read: ElementRef,
  });

  readonly hasEffectiveDating = input(false, { transform: booleanAttribute });
  /** In force. */
  readonly applied = input(WHOLE_HISTORY);
  readonly appliedChange = output<HistoryChoice>();

  protected readonly types = historyFilters;
  protected readonly choice = signal(WHOLE_HISTORY);

  open(): void {
    this.choice.set(this.applied());
    void this.drawer().nativeElement.open();
  }

  protected set(change: Partial<HistoryChoice>): void {
    this.choice.update((choice) => ({ ...choice, ...change }));
  }

  protected chooseTypes(boxes: readonly { readonly value: string; readonly checked: unknown }[]): void {
    this.set({ types: boxes.filter(({ checked }) => checked === true).map(({ value }) => value) });
  }

  protected apply(): void {
    this.appliedChange.emit(this.choice());
    void this.drawer().nativeElement.close();
  }

  protected reset(): void {
    this.choice.set(WHOLE_HISTORY);
    this.appliedChange.emit(WHOLE_HISTORY);
  }
}
