/*
 * Draws a toolbar with a date range, the text of a single day, or both, and arrows that ask for
 * the neighbouring period. A press just emits `moveBack` or `moveForward`; the text changes once
 * the page has set new inputs. Whether `date` has text also decides how the arrows are announced
 * to screen readers.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { DateLike } from '../../core/dates/date-format';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { DateRangePipe } from '../pipes/date.pipes';

/**
 * The period that a page shows, with the way to the ones before and after. The page keeps the dates; buttons of its own
 * stand before the arrows.
 */
@Component({
  selector: 'pxa-date-range-toolbar',
  imports: [DateRangePipe, IonButton, IonButtons, IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-toolbar color="primary">
      @if (dateRange(); as range) {
        <p class="date-range">{{ range | pxaDateRange: timeZone() }}</p>
      }
      @if (date(); as day) {
        <p class="date">{{ day }}</p>
      }
      <ion-buttons slot="primary">
        <ng-content />
        @if (showPreviousArrow()) {
          <ion-button
            data-automation="date-range-back-button"
            [disabled]="disablePreviousArrow()"
            [attr.aria-label]="(date() ? 'mobile.common.previousDay' : 'mobile.common.previousPeriod') | transloco"
            (click)="moveBack.emit()"
          >
            <orvo-icon name="chevron-back" aria-hidden="true" />
          </ion-button>
        }
        @if (showNextArrow()) {
          <ion-button
            data-automation="date-range-forward-button"
            [disabled]="disableNextArrow()"
            [attr.aria-label]="(date() ? 'mobile.common.nextDay' : 'mobile.common.nextPeriod') | transloco"
            (click)="moveForward.emit()"
          >
            <orvo-icon name="chevron-forward" aria-hidden="true" />
          </ion-button>
        }
      </ion-buttons>
    </ion-toolbar>
  `,
  styles: `
    p {
      margin: 0;
      padding-inline: var(--orvo_sys_space_l);
      font: var(--orvo_sys_type_label);
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
  `,
})
export class DateRangeToolbarComponent {
  /**
   * Formatted by `pxaDateRange` together with `timeZone`. Null or undefined leaves the paragraph
   * out.
   */
  readonly dateRange = input<{ readonly start?: DateLike | null; readonly end?: DateLike | null } | null>();
  readonly timeZone = input<string>();
  /**
   * Shown as it comes, with no pipe, so the page has to format it. While it has text the arrows
   * are labelled as previous and next day, even if a range stands beside it; otherwise they speak
   * of periods.
   */
  readonly date = input<string | null>();
  /**
   * False takes the arrow out of the toolbar, whereas `disablePreviousArrow` leaves it in place
   * but unusable, so the other buttons don't shift.
   */
  readonly showPreviousArrow = input(true);
  readonly showNextArrow = input(true);
  readonly disablePreviousArrow = input(false);
  readonly disableNextArrow = input(false);
  /**
   * Carries no date: the page works out the step from the period that it holds.
   */
  readonly moveBack = output();
  readonly moveForward = output();
}
