import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoTimesheetStatusComponent, dayStatus, dayStatusLine, errorsOf } from './selmo-timesheet-status';
import { SelmoWorkSummary } from './selmo-timesheet.model';

const ATTESTED: Readonly<Record<string, string>> = {
  STATUS_REJECTED: 'selmo.timesheets.emp_status_rejected',
  STATUS_APPROVED: 'selmo.timesheets.emp_status_approved',
  STATUS_RESOLVED: 'selmo.timesheets.emp_status_resolved',
  STATUS_PENDING: 'selmo.timesheets.emp_status_pending',
};

/** How a day stands: what the server has against it, whether it is authorized, and what its employee and the manager say. */
@Component({
  selector: 'selmo-day-state',
  imports: [SelmoTimesheetStatusComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (day().exceptions.length > 0) {
      <pxa-section-heading [label]="'selmo.timesheets.errors_warnings' | transloco" />
    }
    <ul pxaRows>
      @for (exception of day().exceptions; track $index) {
        <li>
          <div pxaRow>
            <orvo-icon rowIcon aria-hidden="true" [name]="exception.error ? 'clear-empty' : 'alert-circle-outline'" />{{
              exception.text
            }}
          </div>
        </li>
      }
      <li>
        <div pxaRow>
          <selmo-timesheet-status [line]="first()" />
        </div>
      </li>
      @if (attested(); as text) {
        <li>
          <div pxaRow>
            @if (day().timeAttestation?.lastUpdated && text !== pending) {
              {{ day().timeAttestation?.lastUpdated | pxaDate: 'MMM d' }} -
            }
            {{ text | transloco }}
            @if (day().timeAttestation?.comment; as comment) {
              <span rowLine>{{ comment }}</span>
            }
          </div>
        </li>
      }
      @for (reply of day().attestMessage; track $index) {
        <li>
          <div pxaRow>
            {{ reply.replyDate | pxaDate: 'MMM d' }} - {{ 'selmo.timesheets.manager_reply' | transloco }}
            @if (reply.message) {
              <span rowLine>{{ reply.message }}</span>
            }
          </div>
        </li>
      }
    </ul>
  `,
})
export class SelmoDayStateComponent {
  readonly day = input.required<SelmoWorkSummary>();

  protected readonly pending = ATTESTED['STATUS_PENDING'];
  /** The errors, or else whether the day is authorized: what its employee says has a line of its own. */
  protected readonly first = computed(() =>
    dayStatusLine(errorsOf(this.day()) > 0 ? this.day() : { ...this.day(), timeAttestation: null }),
  );
  protected readonly attested = computed(() => ATTESTED[dayStatus(this.day())]);
}
