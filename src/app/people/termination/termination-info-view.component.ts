import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonCard } from '@ionic/angular/ion-card';
import { Store } from '@ngrx/store';
import { of, switchMap } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { DatePipe } from '../../ui-kit/pipes/date.pipes';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { PeopleConstants } from '../people-constants';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { EDIT_TERMINATION, VIEW_TERMINATION } from './termination-rights';
import { EditTermination } from './termination.actions';
import { TerminationProfile } from './termination.model';
import { toDayOfServer } from '../../core/dates/date-format';

/** How somebody's employment has ended. */
@Component({
  selector: 'pxa-person-termination-info-view',
  imports: [CanViewEmployeeComponent, IonCard, UiKitSharedModule],
  providers: [DatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-can-view-employee [id]="id()">
      @if (mayView() === false) {
        <pxa-list-placeholder kind="no right">{{ 'mobile.profile.noPermission' | transloco }}</pxa-list-placeholder>
      } @else if (profile() && mayView()) {
        <pxa-section>
          <pxa-section-heading [actions]="actions()" [label]="'pellix.TerminationInformation' | transloco" />
          @if (rows(); as known) {
            <ion-card><pxa-value-rows [rows]="known" /></ion-card>
          }
        </pxa-section>
      } @else {
        <pxa-section><pxa-list-spinner rows="6" wrapInCard /></pxa-section>
      }
    </pxa-can-view-employee>
  `,
})
export class TerminationInfoViewComponent {
  private readonly store = inject(Store);
  private readonly employees = inject(EmployeeDataService);
  private readonly rights = inject(PersonRights);
  private readonly authentication = inject(AuthManagementService);
  private readonly texts = inject(ShownTexts);
  private readonly dates = inject(DatePipe);
  private readonly myself = inject(MyselfDataService);

  readonly id = input.required<string>();
  private readonly id$ = toObservable(this.id);

  protected readonly profile = toSignal(this.id$.pipe(switchMap((id) => this.employees.getPxProfile(id))));
  private readonly isMyself$ = this.id$.pipe(switchMap((id) => this.myself.isMyself(id)));
  /** Reason and notes are for those who look after the person, and for the person. */
  protected readonly mayView = toSignal(
    this.isMyself$.pipe(switchMap((isMyself) => (isMyself ? of(true) : this.rights.has(this.id(), VIEW_TERMINATION)))),
  );
  private readonly mayEdit = toSignal(this.id$.pipe(switchMap((id) => this.rights.has(id, EDIT_TERMINATION))));

  protected readonly actions = computed((): readonly PageAction[] =>
    this.mayEdit()
      ? [
          {
            label: { translationKey: 'pellix.Edit' },
            description: { translationKey: 'mobile.termination.editTermination' },
            isPrimary: true,
            handler: () => this.edit(),
          },
        ]
      : [],
  );

  protected readonly rows = computed((): readonly ValueRow[] | null => {
    const profile = this.profile() as TerminationProfile | undefined;
    const info = profile?.terminationInfo;
    if (!info) return null;
    const day = (value: Parameters<typeof toDayOfServer>[0]) => this.dates.transform(toDayOfServer(value));
    const yesOrNo = (value = false) => this.texts.translate(value ? 'pellix.Yes' : 'pellix.No');
    const reason = info.terminationReasonCode;
    const isInUSA = profile.companyCountryCode === PeopleConstants.USA;
    const facts: readonly (readonly [label: string, value: string | null | undefined | false])[] = [
      ['mobile.termination.terminationDate', day(info.terminationDate)],
      ['mobile.termination.lastDayWorked', day(info.lastDayWorked)],
      ['pellix.PaidThrough', day(info.paidThroughDate)],
      ['pellix.Reason', reason && this.texts.translate(reason.description || reason.code)],
      ['mobile.termination.terminationType', info.terminationTypeCode?.description],
      ['mobile.termination.eligibleForRehire', yesOrNo(info.eligibleForRehire)],
      ['pellix.EligibleForSeverence', yesOrNo(info.eligibleForSeverance)],
      ['pellix.CobraQualifyingEvent', isInUSA && yesOrNo(info.isCobraQualifyingEvent)],
      ['pellix.OccurredOn', isInUSA && info.isCobraQualifyingEvent && day(info.cobraDate)],
      ['pellix.DueTo', isInUSA && info.isCobraQualifyingEvent && info.cobraReasonCode?.description],
      ['pellix.Notes', info.notes],
    ];
    return facts.flatMap(([label, value]) => (value ? { label: this.texts.translate(label), value } : []));
  });

  private edit(): void {
    const employeeId = this.profile()?.id;
    if (!employeeId) return;
    this.authentication.performHighRiskTask(() => this.store.dispatch(EditTermination({ payload: { employeeId } })));
  }
}
