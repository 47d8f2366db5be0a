/*
 * Holds four small display components: a notice, a dividing line, a sliding drawer and a toolbar
 * for stepping through periods. They take what they show from inputs or projected content and keep
 * no changing state of their own. Control stays with the parent: it opens the drawer through an
 * input, and it answers the toolbar's events by passing in new dates.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { DateLike } from '../../core/dates/date-format';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { animationsAreOff } from '../animations';
import { DateRangePipe } from '../pipes/date.pipes';

/** A standing notice inside a form or a card. */
@Component({
  selector: 'pxa-warning',
  imports: [OrvoIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<orvo-icon name="information-circle-outline" aria-hidden="true" /><span>{{ label() }}</span>`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_s);
      background: var(--orvo_sys_color_surface_sunken);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
    }
    span {
      flex: 1;
    }
    orvo-icon {
      flex: none;
      font-size: 1.5rem;
    }
  `,
})
export class WarningComponent {
  /**
   * Plain text, put in by interpolation, so markup in it would show as characters. The icon beside
   * it is hidden from screen readers, which leaves this text to carry the whole message.
   */
  readonly label = input('');
}

/**
 * The line is the bottom border of the host itself, which is why the template is empty. The host
 * needs `display: block`, since a custom element is inline by default and would not span the
 * width.
 */
@Component({
  selector: 'pxa-divider',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
  styles: `
    :host {
      display: block;
      border-bottom: 1px solid var(--orvo_sys_color_divider);
    }
  `,
})
export class DividerComponent {}

/** Covers the container that it stands in, for a task that takes a form's place for a while. */
@Component({
  selector: 'pxa-drawer',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'pxa-drawer', '[class.noop-animation]': 'isStill' },
  template: `<div [class.expanded]="isExpanded()" [attr.inert]="isExpanded() ? null : ''"><ng-content /></div>`,
  styles: `
    div {
      position: absolute;
      inset: 0;
      z-index: 400000;
      overflow: hidden;
      background: var(--orvo_sys_color_surface);
      transform: translateY(100%);
      visibility: hidden;
      transition:
        transform 225ms cubic-bezier(0.4, 0, 0.2, 1),
        visibility 225ms;
    }
    .expanded {
      transform: none;
      visibility: visible;
    }
    :host(.noop-animation) div {
      transition: none;
    }
  `,
})
export class DrawerComponent {
  /**
   * False moves the content down by its full height and makes it inert, but doesn't destroy it, so
   * what was typed in there is still present at the next opening. Visibility changes over the same
   * 225ms as the movement, which keeps the content visible until it has slid out.
   */
  readonly isExpanded = input(false);
  /**
   * Bound as a plain value and not called in the host binding, so it's settled when the drawer is
   * created.
   */
  protected readonly isStill = animationsAreOff();
}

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
   * Either end may be missing, as the type allows; the object goes to `pxaDateRange` whole.
   * Without an object no range is drawn, while the arrows stay.
   */
  readonly dateRange = input<{ readonly start?: DateLike | null; readonly end?: DateLike | null } | null>();
  readonly timeZone = input<string>();
  /**
   * Text that the page has already formatted. It also switches the arrow labels: with a text the
   * back arrow uses 'mobile.common.previousDay', without one 'mobile.common.previousPeriod'.
   */
  readonly date = input<string | null>();
  readonly showPreviousArrow = input(true);
  readonly showNextArrow = input(true);
  /**
   * For a page at the first period it can show: the arrow keeps its place but can't be pressed. It
   * has no effect while `showPreviousArrow` is false.
   */
  readonly disablePreviousArrow = input(false);
  readonly disableNextArrow = input(false);
  /**
   * Just a request to step back. Nothing in the toolbar moves until the page answers with a new
   * `dateRange` or `date`.
   */
  readonly moveBack = output();
  readonly moveForward = output();
}
