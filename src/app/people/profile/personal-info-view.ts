import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { CallNumberService } from '../../core/calls/call-number.service';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PhoneNumber } from '../../core/ids/phone-number';
import { ListSpinnerComponent } from '../../ui-kit/list/list-spinner.component';
import { EmailLabelPipe, PhoneLabelPipe } from '../../ui-kit/pipes/text.pipes';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeeProfileFacade } from './employee-profile.facade';

interface Address {
  readonly type?: string;
  readonly addressLine1?: string | null;
  readonly addressLine2?: string | null;
  readonly city?: string | null;
  readonly stateCode?: string | null;
  readonly zip?: string | null;
  readonly country?: string | null;
}

/** How to reach a person. */
@Component({
  selector: 'pxa-personal-info-view',
  imports: [UiKitSharedModule],
  providers: [EmailLabelPipe, PhoneLabelPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'mobile.people.contactInformation' | transloco" />
    <ul pxaRows>
      @for (phone of phones(); track $index) {
        <li>
          <button pxaRow type="button" (click)="call(phone)">
            {{ phone.number }}
            @if (phone.extension) {
              {{ 'pellix.Ext' | transloco }}. {{ phone.extension }}
            }
            <span rowLine [id]="idOf(phone.type | pxaPhoneLabel)">{{ phone.type | pxaPhoneLabel }}</span>
          </button>
        </li>
      }
      @for (email of emails(); track $index) {
        <li>
          <button pxaRow type="button" (click)="browser.openMailTo(email.address)">
            {{ email.address }}
            <span rowLine [id]="idOf((email.type | pxaEmailLabel) ?? '')">{{ email.type | pxaEmailLabel }}</span>
          </button>
        </li>
      }
      @for (address of addresses(); track $index) {
        <li>
          <div pxaRow>
            @for (line of linesOf(address); track $index) {
              <span class="line">{{ line }}</span>
            }
            <span rowLine [id]="idOf(addressLabel(address) | transloco)">{{ addressLabel(address) | transloco }}</span>
          </div>
        </li>
      }
    </ul>
  `,
  styles: `
    .line {
      display: block;
    }
  `,
})
export class PersonalInfoViewComponent {
  private readonly calls = inject(CallNumberService);
  protected readonly browser = inject(OpenUrlWindowService);
  readonly profile = input.required<PxProfile>();

  protected readonly phones = computed(() => (this.profile().phoneNumbers ?? []).filter(({ number }) => number));
  protected readonly emails = computed(() =>
    (this.profile().emails ?? []).flatMap((email) =>
      email?.address ? [{ type: email.type, address: email.address }] : [],
    ),
  );
  protected readonly addresses = computed(() => (this.profile()['addresses'] ?? []) as readonly Address[]);

  protected linesOf({ addressLine1, addressLine2, city, stateCode, zip, country }: Address): string[] {
    const place = [[city, stateCode].filter(Boolean).join(', '), zip].filter(Boolean).join(' ');
    return [addressLine1, addressLine2, place, country].filter((line) => !!line) as string[];
  }

  protected addressLabel({ type }: Address): string {
    return type?.toLowerCase() === 'mailing' ? 'pellix.MailingAddress' : 'pellix.HomeAddress';
  }

  /** Under it the search finds a row. */
  protected idOf(label: string): string {
    return `profile-${label.replaceAll(' ', '-')}`.toLocaleLowerCase();
  }

  protected call(phone: PhoneNumber): void {
    this.calls.callPXPhoneNumber(phone).catch(() => undefined); // the user has changed their mind
  }
}

/** Shows a person's data to those who may see them. */
@Component({
  selector: 'pxa-personal-info-view-container',
  imports: [ListSpinnerComponent, PersonalInfoViewComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canViewPersonalInfo()) {
      @if (profile(); as record) {
        <pxa-personal-info-view [profile]="record" />
      } @else {
        <pxa-list-spinner rows="4" />
      }
    }
  `,
})
export class PersonalInfoViewContainerComponent {
  private readonly employeeInfoService = inject(EmployeeProfileFacade);
  readonly id = input.required<string>();
  private readonly id$ = toObservable(this.id);

  protected readonly profile = toSignal(this.id$.pipe(switchMap((id) => this.employeeInfoService.getProfile$(id))));
  protected readonly canViewPersonalInfo = toSignal(
    this.id$.pipe(
      switchMap((id) =>
        this.employeeInfoService.hasRight$(
          id,
          [flag.CORE_MYSELF_PROFILE_VIEW, flag.CORE_MYSELF_PROFILE_EDIT],
          [flag.CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_VIEW, flag.CORE_TEAM_EMPLOYEE_NAME_ADDRESS_PHONE_EDIT],
        ),
      ),
    ),
  );
}
