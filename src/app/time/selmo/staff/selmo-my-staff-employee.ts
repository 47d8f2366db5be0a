/*
 * Draws one employee of a manager's staff as a row that unfolds into contact buttons, the last
 * clock and the schedule. The row owns the open state and creates the panel only while it is open.
 * The panel asks for the user's rights and creates just the parts that are granted. Last clock and
 * schedule each dispatch their own load when they start, then read the result from the store under
 * the employee's name.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { OpenUrlWindowService } from '../../../core/browser/open-url-window.service';
import { CallNumberService } from '../../../core/calls/call-number.service';
import { parseDay } from '../../../core/dates/calendar-day';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoFormPermissionService } from '../context/selmo-form-permission.service';
import { SelmoForm } from '../foundation/selmo-records';
import { SelmoEmployeeAvatarComponent } from '../shared/selmo-person';
import { SelmoTimePipe } from '../shared/selmo-time';
import { SelmoStaffEmployee } from './selmo-my-staff-api.service';
import { SelmoMyStaffActions, selectSelmoStaffDetails } from './selmo-my-staff.state';

/** The ways to reach somebody; those that the server has no number or address for can't be used. */
@Component({
  selector: 'selmo-my-staff-employee-contact',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (way of ways(); track way.icon) {
      <ion-button
        fill="clear"
        shape="round"
        [disabled]="!way.address"
        [attr.aria-label]="way.label | transloco: { name: employee().fullname }"
        (click)="way.open()"
        ><orvo-icon aria-hidden="true" [name]="way.icon"
      /></ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--orvo_sys_space_s);
    }
    ion-button {
      min-width: var(--orvo_sys_touch_target);
      min-height: var(--orvo_sys_touch_target);
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
      font-size: 1.5rem;
    }
  `,
})
export class SelmoMyStaffEmployeeContactComponent {
  private readonly calls = inject(CallNumberService);
  private readonly browser = inject(OpenUrlWindowService);
  readonly employee = input.required<SelmoStaffEmployee>();

  /**
   * Rebuilt whenever the employee changes, so the `open` functions use that person's number and
   * address. The template disables a button whose `address` is null, undefined or empty.
   */
  protected readonly ways = computed(() => {
    const { workPhone: phone, primaryEmail: mail } = this.employee();
    // Reduced once here and used for both calling and messaging.
    const number = this.calls.numbersOnly(phone);
    return [
      {
        icon: 'call-outline',
        label: 'mobile.selmo.staff.call',
        address: phone,
        // who changes their mind at the question calls nobody
        open: () => void this.calls.callNumber(number).catch(() => undefined),
      },
      {
        icon: 'chatbox-outline',
        label: 'mobile.selmo.staff.message',
        address: phone,
        // The `sms:` scheme hands the number to the device's messaging app.
        open: () => void this.browser.openInSystemBrowser(`sms:${number}`),
      },
      {
        icon: 'mail-outline',
        label: 'mobile.selmo.staff.mail',
        address: mail,
        // The fallback satisfies the type; without an address the button is disabled and can't be
        // pressed.
        open: () => void this.browser.openMailTo(mail ?? ''),
      },
    ];
  });
}

/**
 * Two things are called `lastClock` here. The one in `details()` is the load, which `pxaLoaded`
 * unwraps as `clocked`; the one inside the answer is the record, and when it is null for somebody
 * who has never clocked, no row is drawn.
 */
@Component({
  selector: 'selmo-my-staff-employee-last-clock',
  imports: [SelmoTimePipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-container *pxaLoaded="details().lastClock; retry: load; let clocked">
      @if (clocked.lastClock; as last) {
        <div pxaRow>
          {{ dayOf(last.time) | pxaDate: 'EEE, MMM d, y' }} {{ { date: last.time, withMeridiem: true } | selmoTime }}
          <span rowValue>{{ last.type.locName }}</span>
          <span rowLine>{{ 'selmo.mob_last_clock' | transloco }}</span>
        </div>
      }
    </ng-container>
  `,
})
export class SelmoMyStaffEmployeeLastClockComponent implements OnInit {
  private readonly store = inject(Store);
  readonly employeeName = input.required<string>();
  /**
   * Making the selector inside `computed` ties it to the name, so the details of one employee are
   * never shown under another.
   */
  protected readonly details = computed(() => this.store.selectSignal(selectSelmoStaffDetails(this.employeeName()))());
  /**
   * Templates reach only members of the class, so the imported function is offered as one.
   */
  protected readonly dayOf = parseDay;

  /**
   * A required input can't be read before Angular has set it, so the first load has to wait for
   * this hook instead of running in the constructor.
   */
  ngOnInit(): void {
    this.load();
  }
  /**
   * An arrow function keeps `this` when the template passes it on as a value in `retry: load`.
   */
  protected readonly load = (): void =>
    this.store.dispatch(SelmoMyStaffActions.loadEmployeeLastClock({ payload: { empName: this.employeeName() } }));
}

/**
 * Shifts have no id, so the rows are tracked by their position. The text for an empty schedule
 * stands inside `pxaLoaded`, which keeps a load that has brought no shifts apart from one that has
 * brought nothing yet.
 */
@Component({
  selector: 'selmo-my-staff-employee-schedule',
  imports: [SelmoTimePipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h3>{{ 'selmo.mob_schedule' | transloco }}</h3>
    <ng-container *pxaLoaded="details().schedule; retry: load; let shifts">
      @for (shift of shifts; track $index) {
        <div pxaRow>
          {{ shift.workDate | pxaDate: 'EEE, MMM d, y' }}
          <span rowValue>{{ labelOf(shift.shiftLabel) }}</span>
          <span rowLine
            >{{ { date: shift.startTime, withMeridiem: true } | selmoTime }} –
            {{ { date: shift.endTime, withMeridiem: true } | selmoTime }}</span
          >
        </div>
      } @empty {
        <p>{{ 'mobile.selmo.staff.noSchedule' | transloco }}</p>
      }
    </ng-container>
  `,
  styles: `
    h3,
    p {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
    }
  `,
})
export class SelmoMyStaffEmployeeScheduleComponent implements OnInit {
  private readonly store = inject(Store);
  readonly employeeName = input.required<string>();
  /**
   * The same details as the last clock reads, of which this part uses `schedule`; the two have
   * separate loads, so each can be retried alone.
   */
  protected readonly details = computed(() => this.store.selectSignal(selectSelmoStaffDetails(this.employeeName()))());

  ngOnInit(): void {
    this.load();
  }
  protected readonly load = (): void =>
    this.store.dispatch(SelmoMyStaffActions.loadEmployeeSchedule({ payload: { empName: this.employeeName() } }));

  /** The server writes a missing label as a word. */
  protected labelOf(label: string | null | undefined): string {
    // The text "null", a real null and undefined all give empty text; a label such as "Early"
    // passes unchanged.
    return label === 'null' ? '' : (label ?? '');
  }
}

/** What a manager wants to know of somebody now. It exists only while its panel is open, and so loads anew each time. */
@Component({
  selector: 'selmo-my-staff-employee',
  imports: [
    SelmoMyStaffEmployeeContactComponent,
    SelmoMyStaffEmployeeLastClockComponent,
    SelmoMyStaffEmployeeScheduleComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <selmo-my-staff-employee-contact [employee]="employee()" />
    @if (maySeeLastClock()) {
      <selmo-my-staff-employee-last-clock [employeeName]="employee().name" />
    }
    @if (maySeeSchedule()) {
      <selmo-my-staff-employee-schedule [employeeName]="employee().name" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: var(--orvo_sys_space_s);
    }
    selmo-my-staff-employee-contact {
      padding-inline: var(--orvo_sys_space_s);
    }
  `,
})
export class SelmoMyStaffEmployeeComponent {
  /**
   * Has to stand above the two rights below: fields are initialized in order, and `maySee` uses
   * this one.
   */
  private readonly permissions = inject(SelmoFormPermissionService);
  readonly employee = input.required<SelmoStaffEmployee>();
  protected readonly maySeeLastClock = this.maySee('FIELD_MYSTAFF_EMP_LASTCLOCK');
  protected readonly maySeeSchedule = this.maySee('FIELD_MYSTAFF_EMP_SCHEDULE');

  /**
   * Called from field initializers, where `toSignal` finds the injection context that it needs.
   * Until the first answer the signal is undefined, which the template treats like a refusal: the
   * part isn't created, and so sends no request.
   */
  private maySee(element: string) {
    return toSignal(this.permissions.isActOrView(SelmoForm.MY_STAFF, element));
  }
}

/** One of the staff; the row unfolds. */
@Component({
  selector: 'selmo-my-staff-row',
  imports: [SelmoEmployeeAvatarComponent, SelmoMyStaffEmployeeComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <selmo-employee-avatar size="s" aria-hidden="true" [empName]="employee().name" />
    <pxa-expansion-panel-item
      [showIcon]="false"
      [title]="employee().fullname"
      [caption]="employee().homeTeam"
      [(isExpanded)]="isOpen"
    >
      @if (isOpen()) {
        <selmo-my-staff-employee [employee]="employee()" />
      }
    </pxa-expansion-panel-item>
  `,
  styles: `
    :host {
      display: flex;
      padding-inline-start: var(--orvo_sys_space_l);
    }
    selmo-employee-avatar {
      align-self: flex-start;
      margin-top: var(--orvo_sys_space_m);
    }
    pxa-expansion-panel-item {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class SelmoMyStaffRowComponent {
  readonly employee = input.required<SelmoStaffEmployee>();
  /**
   * Bound both ways to the panel item, so a tap there changes it. Each row has its own, and
   * opening one doesn't close another.
   */
  protected readonly isOpen = signal(false);
}
