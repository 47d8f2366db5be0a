import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { switchMap } from 'rxjs';
import { PxProfile } from '../../core/employee-data/people/employee.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { RequiredFlagsDirective } from '../../ui-kit/flags/flag.directives';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { SectionHeadingComponent } from '../../ui-kit/section/section-heading.component';
import { SectionComponent } from '../../ui-kit/section/section.component';
import { PeopleConstants } from '../people-constants';
import { ALTERNATE_PHONE_NUMBERS_PAGE } from '../people.pages';
import { EmployeeProfileFacade } from '../profile/employee-profile.facade';
import { AlternatePhoneNumberModalService } from './alternate-phone-number-modal.service';
import { AlternatePhoneNumbersListItemsComponent } from './alternate-phone-numbers-list-items.component';
import { alternatePhoneRights } from './alternate-phone-rights';
import { isAlternate } from './alternate-phones.model';

/** The first of a person's alternate numbers, and the way to all of them. */
@Component({
  selector: 'pxa-alternate-phone-number-container',
  imports: [
    AlternatePhoneNumbersListItemsComponent,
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
    @if (rights.canView() && profile(); as person) {
      <pxa-section data-automation="alternate-phone-number-view">
        <pxa-section-heading [actions]="actions()" [label]="'mobile.people.alternatePhoneNumbers.root' | transloco" />
        <pxa-smart-pending-items-banner
          *pxaRequiredFlags="'INBOX_COUNTS_PELLIX'"
          [employeeId]="person.id"
          [jobCode]="jobCode"
        />
        @if (phones().length > 0) {
          <pxa-alternate-phone-numbers-list-items
            [altPhoneNumbers]="phones()"
            [canDeleteAltPhoneNumber]="!!rights.canDelete()"
            [canEditAltPhoneNumber]="!!rights.canEdit()"
            [eeid]="person.id"
            [numberOfItems]="numberOfItems"
          />
          @if (phones().length > numberOfItems) {
            <ul pxaRows>
              <li>
                <button pxaRow type="button" (click)="viewAll(person)">
                  {{ 'mobile.people.alternatePhoneNumbers.viewAll' | transloco: { count: phones().length } }}
                </button>
              </li>
            </ul>
          }
        } @else {
          <ul pxaRows>
            <li>
              <div pxaRow>{{ 'mobile.people.alternatePhoneNumbers.noAltPhoneNumbers' | transloco }}</div>
            </li>
          </ul>
        }
      </pxa-section>
    }
  `,
  styles: `
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
  `,
})
export class AlternatePhoneNumberContainerComponent {
  private readonly employeeInfoService = inject(EmployeeProfileFacade);
  private readonly modals = inject(AlternatePhoneNumberModalService);
  private readonly navigation = inject(NavigationService);

  readonly id = input.required<string>();

  protected readonly jobCode = PeopleConstants.EEOtherPhone;
  protected readonly numberOfItems = 3;
  protected readonly rights = alternatePhoneRights(this.id);
  protected readonly profile = toSignal(
    toObservable(this.id).pipe(switchMap((id) => this.employeeInfoService.getProfile$(id))),
  );
  protected readonly phones = computed(() => (this.profile()?.phoneNumbers ?? []).filter(isAlternate));
  protected readonly actions = computed((): readonly PageAction[] => {
    const employeeId = this.profile()?.id;
    if (!this.rights.canAdd() || !employeeId) return [];
    return [
      {
        label: { translationKey: 'pellix.Add' },
        isPrimary: true,
        handler: () => this.modals.addAlternatePhoneNumber(employeeId),
      },
    ];
  });

  /** With the company: somebody who works for two has other numbers at each. */
  protected viewAll({ id }: PxProfile): void {
    this.navigation.forward(ALTERNATE_PHONE_NUMBERS_PAGE, { params: { eeid: id } });
  }
}
