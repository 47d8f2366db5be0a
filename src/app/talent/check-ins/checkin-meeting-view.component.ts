/*
 * Shows one meeting for reading and passes the user's wishes on as events, without loading or
 * changing anything itself. While a refresh runs, a spinner takes the place of everything else.
 * After that the lock state decides on the banner and, for a user with permissions, on the button
 * beside the day: a locked meeting offers a refresh, an unlocked one the menu. Title and topics
 * follow, or a removal text in their place when the pipe finds the meeting erased.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CheckIn } from './check-in.model';
import { PerformanceIsComplianceErasedPipe } from './compliance-erased.pipe';

/** One meeting to read: its day, what it was about and what was noted. */
@Component({
  selector: 'pxa-performance-checkin-meeting-view',
  imports: [IonButton, PerformanceIsComplianceErasedPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (refreshInProgress()) {
      <orvo-progress-circular indeterminate size="small" [description]="'mobile.common.loading' | transloco" />
    } @else {
      @if (isMeetingLocked()) {
        <orvo-banner inline isOpen type="warning">
          {{ 'mobile.perf.checkins.edit.locked1' | transloco: { firstName: participantFirstName() } }}
          {{ 'mobile.perf.checkins.edit.locked2' | transloco: { firstName: participantFirstName() } }}
        </orvo-banner>
      } @else if (isMeetingPreviouslyLocked()) {
        <orvo-banner inline isOpen type="info">
          {{ 'mobile.perf.checkins.edit.unlocked1' | transloco: { firstName: participantFirstName() } }}
          {{ 'mobile.perf.checkins.edit.unlocked2' | transloco }}
        </orvo-banner>
      }
      <header>
        <h3>{{ meeting().schedule?.startAt | pxaDate: 'longDate' }}</h3>
        @if (participantHasPermissions()) {
          @if (isMeetingLocked()) {
            <orvo-button emphasis="mid" size="medium" (click)="refresh.emit()">{{
              'mobile.common.refreshSync' | transloco
            }}</orvo-button>
          } @else {
            <ion-button
              fill="clear"
              shape="round"
              data-automation="checkin-menu"
              [attr.aria-label]="'mobile.common.moreActions' | transloco"
              (click)="menuClick.emit()"
              ><orvo-icon name="ellipsis-vertical" aria-hidden="true"
            /></ion-button>
          }
        }
      </header>
      @if (meeting().title; as title) {
        <p class="title">
          {{
            (meeting() | performanceIsComplianceErased) ? ('mobile.perf.compliance.contentRemoved' | transloco) : title
          }}
        </p>
      }
      @if (meeting().topics?.length) {
        <ul>
          @if (meeting() | performanceIsComplianceErased) {
            <li>{{ 'mobile.perf.compliance.contentRemoved' | transloco }}</li>
          } @else {
            @for (topic of meeting().topics; track $index) {
              <li>
                @if (topic.title) {
                  <strong>{{ topic.title }}</strong>
                }
                <span>{{ topic.notes }}</span>
              </li>
            }
          }
        </ul>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side) 0;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l) var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
      overflow-wrap: anywhere;
    }
    orvo-banner {
      display: block;
      margin-bottom: var(--orvo_sys_space_s);
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--orvo_sys_space_s);
      min-height: var(--orvo_sys_touch_target);
    }
    header ion-button {
      margin: 0 calc(-1 * var(--orvo_sys_space_m)) 0 0;
    }
    h3,
    p {
      margin: 0;
    }
    h3 {
      font: var(--orvo_sys_type_heading);
    }
    .title {
      margin-bottom: var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_row);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li + li {
      margin-top: var(--orvo_sys_space_m);
    }
    strong,
    span {
      display: block;
      /* as the two have written it */
      white-space: pre-line;
    }
    strong {
      font: var(--orvo_sys_type_row);
    }
  `,
})
export class CheckinMeetingViewComponent {
  /**
   * Title and topics show only if they are there, also when the meeting is erased: three erased
   * topics become one line with the removal text, while an erased meeting with neither title nor
   * topics shows just its day.
   */
  readonly meeting = input.required<CheckIn>();
  /** Somebody is writing in it. */
  readonly isMeetingLocked = input(false);
  /** Somebody was, when it was last looked at. */
  readonly isMeetingPreviouslyLocked = input(false);
  /**
   * Goes before the lock inputs: while it is true there is no banner and no button, so neither
   * output can fire.
   */
  readonly refreshInProgress = input(false);
  /**
   * Without it the header holds the day alone. The banners don't depend on it, so a reader without
   * permissions still learns of a lock.
   */
  readonly participantHasPermissions = input(false);
  /**
   * Fills both sentences of the lock banner and the first one of the unlocked banner; with the
   * default they are rendered with an empty name.
   */
  readonly participantFirstName = input('');
  /**
   * Fires only for an unlocked meeting and a user with permissions. The menu itself is up to the
   * parent.
   */
  readonly menuClick = output();
  /**
   * Takes the menu's place while the meeting is locked. The parent has to load the meeting and set
   * the inputs anew, since nothing changes here by itself.
   */
  readonly refresh = output();
}
