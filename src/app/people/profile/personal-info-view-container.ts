import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { switchMap } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { PersonRight } from '../../core/flags/person-right';
import { ListSpinnerComponent } from '../../ui-kit/list/list-spinner.component';
import { NamePronunciationActions } from '../names/name-pronunciation.actions';
import { getNamePronunciation } from '../names/name-pronunciation.state';
import { UserTappedEditNamePronunciation, UserTappedEditProfile } from './edit-profile.actions';
import { EmployeeProfileFacade } from './employee-profile.facade';
import { PersonalInfoViewComponent } from './personal-info-view';
import {
  EDIT_NAME_PRONUNCIATION,
  EDIT_PERSONAL_INFO,
  VIEW_NAME_PRONUNCIATION,
  VIEW_PERSONAL_INFO,
} from './profile-rights';

/** Shows a person's data to those who may see them. */
@Component({
  selector: 'pxa-personal-info-view-container',
  imports: [ListSpinnerComponent, PersonalInfoViewComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (canViewPersonalInfo() || canViewNamePronunciation()) {
      @if (profile(); as record) {
        <pxa-personal-info-view
          [canEditNamePronunciation]="!!canEditNamePronunciation()"
          [canEditPersonalInfo]="!!canEditPersonalInfo()"
          [canViewNamePronunciation]="!!canViewNamePronunciation()"
          [canViewPersonalInfo]="!!canViewPersonalInfo()"
          [namePronunciation]="namePronunciation()"
          [profile]="record"
          (editNamePronunciation)="editNamePronunciation()"
          (editPersonalInfo)="editPersonalInfo()"
        />
      } @else {
        <pxa-list-spinner rows="4" />
      }
    }
  `,
})
export class PersonalInfoViewContainerComponent {
  private readonly store = inject(Store);
  private readonly authentication = inject(AuthManagementService);
  private readonly rights = inject(PersonRights);
  private readonly employeeInfoService = inject(EmployeeProfileFacade);
  readonly id = input.required<string>();
  private readonly id$ = toObservable(this.id);

  protected readonly profile = toSignal(this.id$.pipe(switchMap((id) => this.employeeInfoService.getProfile$(id))));
  protected readonly canViewPersonalInfo = this.mayDo(VIEW_PERSONAL_INFO);
  protected readonly canEditPersonalInfo = this.mayDo(EDIT_PERSONAL_INFO);
  protected readonly canViewNamePronunciation = this.mayDo(VIEW_NAME_PRONUNCIATION);
  protected readonly canEditNamePronunciation = this.mayDo(EDIT_NAME_PRONUNCIATION);

  private readonly eeid = computed(() => this.profile()?.eeid);
  /** The profile brings one as well, which may be older. */
  protected readonly namePronunciation = computed(
    () => this.store.selectSignal(getNamePronunciation(this.eeid()))() ?? this.profile()?.namePronunciation,
  );

  constructor() {
    effect(() => {
      const [eeid, mayView] = [this.eeid(), this.canViewNamePronunciation()];
      if (!eeid || !mayView) return;
      untracked(() => this.store.dispatch(NamePronunciationActions.load({ payload: { eeid } })));
    });
  }

  /** Asks for a new sign-in before the form opens: nobody should have to sign in again to send what they have typed. */
  protected editPersonalInfo(): void {
    this.authentication.performHighRiskTask(() =>
      this.store.dispatch(UserTappedEditProfile({ payload: { id: this.id() } })),
    );
  }
  protected editNamePronunciation(): void {
    this.authentication.performHighRiskTask(() =>
      this.store.dispatch(UserTappedEditNamePronunciation({ payload: { id: this.id() } })),
    );
  }

  private mayDo(right: PersonRight) {
    return toSignal(this.id$.pipe(switchMap((id) => this.rights.has(id, right))));
  }
}
