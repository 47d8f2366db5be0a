import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { CallNumberService } from '../../core/calls/call-number.service';
import { formChange } from '../../core/changes/form-change';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { RouterService } from '../../core/navigation/router.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PhoneTypeCode } from '../people-constants';
import { EMERGENCY_CONTACTS_PAGE, EMERGENCY_CONTACT_DETAILS_PAGE } from '../people.pages';
import { personOfPage } from '../person-of-page';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { PhoneEntry } from './emergency-contact.model';
import { CHANGE_EMERGENCY_CONTACT } from './emergency-contact-rights';
import { emergencyContactActions } from './emergency-contacts.actions';
import { getEmergencyContactById, getEmergencyContactList } from './emergency-contacts.state';

/** Somebody to call for a person, and the phones on which to try. */
@Component({
  selector: 'pxa-emergency-contact-details-page',
  imports: [CanViewEmployeeComponent, IonButton, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + person.id + '/emergency-contacts'"
      [employeeId]="person.id"
      [pageTitle]="'mobile.people.emergencyContact' | transloco"
      [actions]="actions()"
    />
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="person.id">
        @if (contact(); as shown) {
          <header>
            <h2>{{ shown.fullName }}</h2>
            <p>{{ shown.relationshipDescription }}</p>
          </header>
          <pxa-section-heading [label]="'mobile.person.contactInfo' | transloco" />
          <ul pxaRows>
            @for (phone of shown.phoneList; track $index) {
              <li>
                <button pxaRow type="button" data-automation="contact-phone" (click)="presentNumberActions(phone)">
                  <orvo-icon rowIcon aria-hidden="true" [name]="$first ? 'call-outline' : ''" />
                  {{ phone.number }}
                  @if (phone.type.code === other) {
                    <span rowLine>{{ phone.label || ('pellix.OtherPhone' | transloco) }}</span>
                  } @else {
                    <span rowLine>{{ phone.label | transloco }}</span>
                  }
                  @if ($first && phone.type.code === shown.phonePreference) {
                    <span rowLine>{{ 'pellix.PreferredPhone' | transloco }}</span>
                  }
                </button>
              </li>
            }
          </ul>
          @if (mayChange()) {
            <div class="remove">
              <ion-button
                fill="outline"
                shape="round"
                color="danger"
                data-automation="remove-contact"
                [disabled]="removal.isSaving()"
                (click)="remove()"
                >{{ 'pellix.Delete' | transloco }}</ion-button
              >
            </div>
          }
        } @else if (list().error; as error) {
          <pxa-list-placeholder showRetry [error]="error" (retry)="load()" />
        } @else {
          <pxa-list-spinner rows="3" wrapInCard />
        }
      </pxa-can-view-employee>
    </ion-content>
  `,
  styles: `
    header {
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
      padding: var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_title);
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    .remove {
      display: flex;
      justify-content: center;
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class EmergencyContactDetailsPage {
  private readonly store = inject(Store);
  private readonly calls = inject(CallNumberService);
  private readonly alerts = inject(AlertsService);
  private readonly navigation = inject(NavigationService);
  private readonly contactId = inject(ActivatedRoute).snapshot.paramMap.get('contactId') ?? '';
  protected readonly person = personOfPage('eeid');
  private readonly ofPerson = { params: { eeid: this.person.id } };
  protected readonly other = PhoneTypeCode.OTHER;

  private readonly eeid = computed(() => ({ eeid: this.person.wholeId() ?? '' }));
  protected readonly list = computed(() => this.store.selectSignal(getEmergencyContactList(this.eeid()))());
  protected readonly contact = computed(() =>
    this.store.selectSignal(getEmergencyContactById({ ...this.eeid(), contactId: this.contactId }))(),
  );
  private readonly isRemoved = signal(false);
  protected readonly removal = formChange({
    ended: ({ kind }) => this.isRemoved.set(kind === 'saved' || kind === 'pending'),
  });
  /** By the time that a contact is gone the user may be looking at something else. */
  private readonly isShown = toSignal(
    inject(RouterService).componentTree.pipe(
      map((pages) =>
        pages.some(
          ({ component, params }) =>
            component === EMERGENCY_CONTACT_DETAILS_PAGE && params['contactId'] === this.contactId,
        ),
      ),
    ),
  );
  protected readonly mayChange = toSignal(inject(PersonRights).has(this.person.id, CHANGE_EMERGENCY_CONTACT));
  protected readonly actions = computed((): PageAction[] =>
    this.mayChange() && this.contact()
      ? [{ label: { translationKey: 'pellix.Edit' }, isPrimary: true, handler: () => this.edit() }]
      : [],
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.people.emergencyContact');
    let wasThere = false;
    const isOver = computed(() => {
      const { loaded, loading } = this.list();
      return this.isRemoved() || (!this.contact() && loaded && !loading);
    });
    effect(() => {
      wasThere ||= !!this.contact();
      if (!isOver() || !this.isShown()) return;
      // a link may lead to somebody who was removed long ago: there is no page to go back to
      untracked(() => (wasThere ? this.navigation.back(EMERGENCY_CONTACTS_PAGE, this.ofPerson) : this.showAll()));
    });
  }

  protected load(): void {
    this.store.dispatch(emergencyContactActions.loadEmergencyContacts({ payload: this.eeid() }));
  }

  protected async presentNumberActions({ number }: PhoneEntry): Promise<void> {
    const call = await this.alerts.askAbout(number.trim(), { cancel: 'pellix.Cancel', confirm: 'mobile.common.call' });
    if (!call) return;
    const [digits = '', extension] = number.split(';');
    await this.calls.callPXPhoneNumber({ number: digits, extension }, false).catch(() => undefined);
  }

  protected async remove(): Promise<void> {
    const contact = this.contact();
    if (!contact) return;
    const agrees = await this.alerts.ask(
      { message: 'mobile.people.emergencyContacts.removeQuestion', values: { name: contact.fullName } },
      { cancel: 'pellix.Cancel', confirm: 'pellix.Delete', isDestructive: true },
    );
    if (!agrees) return;
    this.removal.dispatch(emergencyContactActions.removeEmergencyContact({ payload: { ...this.eeid(), contact } }));
  }

  private edit(): void {
    const payload = { employeeId: this.eeid().eeid, contactId: this.contactId };
    this.store.dispatch(emergencyContactActions.openEmergencyContactModal({ payload }));
  }

  private showAll(): void {
    this.navigation.forward(EMERGENCY_CONTACTS_PAGE, { ...this.ofPerson, replaceUrl: true });
  }
}
