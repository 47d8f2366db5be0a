import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { MapService } from '../../core/browser/map.service';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { CallNumberService } from '../../core/calls/call-number.service';
import { Address, NamePronunciation, PxProfile } from '../../core/employee-data/people/employee.model';
import { ProfileSectionIds, profileRowId } from '../../core/employee-data/people/profile-sections';
import { PhoneNumber } from '../../core/ids/phone-number';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { RequiredFlagsDirective } from '../../ui-kit/flags/flag.directives';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { EmailLabelPipe, PhoneLabelPipe } from '../../ui-kit/pipes/text.pipes';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PeopleConstants } from '../people-constants';
import { isOfType } from './contact-groups';
import { addressLabel } from './editable-profile';

/** How a person's name is spoken, and how to reach them. */
@Component({
  selector: 'pxa-personal-info-view',
  imports: [
    EmailLabelPipe,
    OrvoIcon,
    PhoneLabelPipe,
    RequiredFlagsDirective,
    RowComponent,
    RowsComponent,
    SectionComponent,
    SectionHeadingComponent,
    SmartPendingItemsBannerComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canViewNamePronunciation()) {
      <pxa-section>
        <pxa-section-heading
          [actions]="pronunciationActions()"
          [label]="'mobile.people.namePronunciation.root' | transloco"
        />
        <ul pxaRows>
          <li>
            <div pxaRow>
              <orvo-icon rowIcon name="volume-medium-outline" aria-hidden="true" />
              {{ spelledName() || ('mobile.people.namePronunciation.none' | transloco) }}
            </div>
          </li>
        </ul>
      </pxa-section>
    }
    @if (canViewPersonalInfo()) {
      <pxa-section>
        <pxa-section-heading
          [actions]="personalInfoActions()"
          [id]="rowId(sections.PROFILE_PERSONALINFO)"
          [label]="'mobile.people.contactInformation' | transloco"
        />
        <pxa-smart-pending-items-banner
          *pxaRequiredFlags="'INBOX_COUNTS_PELLIX'"
          [employeeId]="profile().id"
          [jobCode]="jobCode"
        />
        <ul pxaRows>
          @for (phone of phones(); track $index) {
            <li>
              <button pxaRow type="button" (click)="presentNumberActions(phone)">
                <orvo-icon rowIcon aria-hidden="true" [name]="$first ? 'call-outline' : ''" />
                {{ phone.number }}
                @if (phone.extension) {
                  {{ 'mobile.people.extension' | transloco: { extension: phone.extension } }}
                }
                <span rowLine [id]="rowId(phone.type | pxaPhoneLabel)">{{ phone.type | pxaPhoneLabel }}</span>
              </button>
            </li>
          }
          @for (email of emails(); track $index) {
            <li>
              <button pxaRow type="button" (click)="presentEmailActions(email.address)">
                <orvo-icon rowIcon aria-hidden="true" [name]="$first ? 'mail-outline' : ''" />
                {{ email.address }}
                <span rowLine [id]="rowId((email.type | pxaEmailLabel) ?? '')">{{ email.type | pxaEmailLabel }}</span>
              </button>
            </li>
          }
          @for (address of addresses(); track $index) {
            <li>
              <button pxaRow type="button" (click)="presentAddressActions(address)">
                <orvo-icon rowIcon aria-hidden="true" [name]="$first ? 'location-outline' : ''" />
                @for (line of linesOf(address); track $index) {
                  <span class="line">{{ line }}</span>
                }
                <span rowLine [id]="getIdBasedOnSearchKeyword(address.type)">{{
                  getAddressTranslated(address.type) | transloco
                }}</span>
              </button>
            </li>
          }
          @if (phones().length + emails().length + addresses().length === 0) {
            <li>
              <div pxaRow>{{ 'mobile.people.noContactInformation' | transloco }}</div>
            </li>
          }
        </ul>
      </pxa-section>
    }
  `,
  styles: `
    .line {
      display: block;
    }
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
  `,
})
export class PersonalInfoViewComponent {
  private readonly calls = inject(CallNumberService);
  private readonly browser = inject(OpenUrlWindowService);
  private readonly maps = inject(MapService);

  readonly profile = input.required<PxProfile>();
  readonly namePronunciation = input<NamePronunciation | null>();
  readonly canViewPersonalInfo = input(false);
  readonly canEditPersonalInfo = input(false);
  readonly canViewNamePronunciation = input(false);
  readonly canEditNamePronunciation = input(false);
  readonly editPersonalInfo = output();
  readonly editNamePronunciation = output();

  protected readonly jobCode = PeopleConstants.AddrPhoneWizard;
  protected readonly sections = ProfileSectionIds;
  protected readonly rowId = profileRowId;

  protected readonly spelledName = computed(() => {
    const { phoneticFirstOrPreferredName, phoneticLastName } = this.namePronunciation() ?? {};
    return [phoneticFirstOrPreferredName, phoneticLastName].filter(Boolean).join(' ');
  });
  /** All others are alternate numbers, with a section and rights of their own. */
  protected readonly phones = computed(() =>
    (this.profile().phoneNumbers ?? []).filter(({ primary, number }) => primary && number),
  );
  protected readonly emails = computed(() =>
    (this.profile().emails ?? []).flatMap((email) =>
      email?.address ? [{ type: email.type, address: email.address }] : [],
    ),
  );
  protected readonly addresses = computed(() => this.profile().addresses ?? []);

  protected readonly pronunciationActions = computed((): readonly PageAction[] => {
    if (!this.canEditNamePronunciation()) return [];
    const [label, description] = this.spelledName()
      ? ['pellix.Edit', 'mobile.people.namePronunciation.editPronunciation']
      : ['pellix.Add', 'mobile.people.namePronunciation.addPronunciation'];
    return [
      {
        label: { translationKey: label },
        description: { translationKey: description },
        isPrimary: true,
        handler: () => this.editNamePronunciation.emit(),
      },
    ];
  });
  protected readonly personalInfoActions = computed((): readonly PageAction[] => {
    if (!this.canEditPersonalInfo()) return [];
    return [
      {
        label: { translationKey: 'pellix.Edit' },
        description: { translationKey: 'mobile.profile.editPersonalInfo' },
        isPrimary: true,
        handler: () => this.editPersonalInfo.emit(),
      },
    ];
  });

  protected linesOf({ addressLine1, addressLine2, city, stateCode, zip, country }: Address): string[] {
    const place = [[city, stateCode].filter(Boolean).join(', '), zip].filter(Boolean).join(' ');
    return [addressLine1, addressLine2, place, country].filter((line) => !!line) as string[];
  }

  protected readonly getAddressTranslated = addressLabel;

  protected getIdBasedOnSearchKeyword(type: string | undefined): string {
    const isWork = isOfType(type, PeopleConstants.Work);
    return profileRowId(isWork ? ProfileSectionIds.PROFILE_WORKADDRESS : ProfileSectionIds.PROFILE_RESIDENCE);
  }

  protected presentNumberActions(phone: PhoneNumber): void {
    this.calls.callPXPhoneNumber(phone).catch(() => undefined); // the user has changed their mind
  }
  protected presentEmailActions(address: string): void {
    this.browser.openMailTo(address);
  }
  protected presentAddressActions(address: Address): void {
    void this.maps.show(this.linesOf(address).join(', '));
  }
}
