/*
 * Draws employment events as a list in which a line joins what belongs together. timelineRows
 * makes rows out of the input, each knowing whether the line runs on above and below it; a row
 * without an item is the button for more. Clicks leave through two outputs, and where they lead is
 * up to the parent. A restricted event keeps its title and date, but shows neither subtitle nor
 * pay and can't be clicked.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { activeLanguage } from '../../../core/text/active-language';
import { ShownTexts } from '../../../core/text/shown-texts';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PercentChangeComponent } from '../views/percent-change.component';
import { EmploymentHistoryItem } from './job-history.model';
import { timelineRows } from './timeline-rows';
import { yearlyPay } from './yearly-pay';

/** An employment from the newest event down to the first, in full or in short. */
@Component({
  selector: 'pxa-employment-timeline',
  imports: [PercentChangeComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-template #event let-item>
      <span class="marker"></span>
      <span class="texts">
        <span class="title">{{ { translationKey: item.title } | pxaLocalizedString }}</span>
        @if (!item.isRestrictedItem) {
          @if (item.subtitle) {
            <span class="line">{{ item.subtitle }}</span>
          } @else if (item.newSalary && item.newSalaryCurrency) {
            <span class="line">{{ salaryOf(item) }}</span>
          }
          @if (item.deltaSalary) {
            <pxa-percent-change class="line" [value]="item.deltaSalary" />
          }
        }
      </span>
      <span class="date">{{ item.effectiveDate | pxaDate }}</span>
    </ng-template>

    @if (displayTimeline().length > 0) {
      <ul [attr.aria-label]="'mobile.people.employmentHistory' | transloco">
        @for (row of displayTimeline(); track row.item?.id) {
          <li
            [class.line-above]="row.lineAbove && showHistoryLines()"
            [class.line-below]="row.lineBelow && showHistoryLines()"
          >
            @if (row.item; as item) {
              @if (item.isRestrictedItem) {
                <div class="event restricted">
                  <ng-container [ngTemplateOutlet]="event" [ngTemplateOutletContext]="{ $implicit: item }" />
                </div>
              } @else {
                <button
                  type="button"
                  class="event"
                  [class.selected]="showSelected() && item.id === selectedItem()"
                  [attr.aria-current]="showSelected() && item.id === selectedItem() ? 'true' : null"
                  (click)="timeLineItemSelected(item.id)"
                >
                  <ng-container [ngTemplateOutlet]="event" [ngTemplateOutletContext]="{ $implicit: item }" />
                </button>
              }
            } @else {
              <button type="button" class="event more" (click)="timeLineItemSelected()">
                <span class="marker"></span>
                <span class="texts">{{ 'mobile.common.more' | transloco }}</span>
              </button>
            }
          </li>
        }
      </ul>
    }
  `,
  styleUrl: './employment-timeline.css',
})
export class EmploymentTimelineComponent {
  /**
   * Asked at each salaryOf and not once at the start, so the pay isn't tied to the language the
   * component began with.
   */
  private readonly language = activeLanguage();
  private readonly texts = inject(ShownTexts);

  /** Newest first. */
  readonly employmentHistory = input.required<readonly EmploymentHistoryItem[]>();
  /**
   * booleanAttribute turns the bare attribute, which arrives as an empty string, into true; the
   * preview sets it that way.
   */
  readonly isSummaryView = input(false, { transform: booleanAttribute });
  /** The line stands for the employments, of which a filtered list shows only pieces. */
  readonly showHistoryLines = input(true);
  /**
   * While false, selectedItem has no effect, neither on the look nor on aria-current.
   */
  readonly showSelected = input(false);
  /**
   * The id of an event; null or undefined marks none.
   */
  readonly selectedItem = input<string | null>();
  /**
   * Comes from the row for more, which has no id to give.
   */
  readonly viewAllClicked = output();
  readonly empHistoryItemClicked = output<string>();

  /**
   * In short, four job events above a hire become four rows: two jobs, the row for more, and the
   * hire. The template tracks rows by the id of their item, so only one row may be without an
   * item.
   */
  protected readonly displayTimeline = computed(() => timelineRows(this.employmentHistory(), this.isSummaryView()));

  /**
   * The template calls this only for a pay and a currency that are both truthy, so a pay of 0 is
   * never written out. The fallback to 0 is there for the optional type.
   */
  protected salaryOf({ newSalary, newSalaryCurrency }: EmploymentHistoryItem): string {
    return yearlyPay(newSalary ?? 0, newSalaryCurrency, this.language(), this.texts);
  }

  protected timeLineItemSelected(id?: string): void {
    // Compares with undefined and not for falsiness: an event without a historyId has an empty
    // string as its id, and it must still go out as an event.
    if (id === undefined) this.viewAllClicked.emit();
    else this.empHistoryItemClicked.emit(id);
  }
}
