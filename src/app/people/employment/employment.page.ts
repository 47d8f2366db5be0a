import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { combineLatest, map } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { VIEW_EMPLOYMENT, VIEW_PAYROLL } from './employment-rights';
import { EmploymentInfoViewContainerComponent } from './views/employment-info-view-container.component';
import { PayrollViewContainerComponent } from './views/payroll-view-container.component';
import { SalaryViewContainerComponent } from './views/salary-view-container.component';

/** Somebody's job and pay. The hub opens it only for a user who has signed in lately. */
@Component({
  selector: 'pxa-employment-page',
  imports: [
    CanViewEmployeeComponent,
    EmploymentInfoViewContainerComponent,
    IonContent,
    PayrollViewContainerComponent,
    SalaryViewContainerComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar
      [defaultHref]="'/person/' + id"
      [employeeId]="id"
      [pageTitle]="'mobile.person.employmentInfo' | transloco"
    />
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="id">
        @if (mayView() === false) {
          <pxa-list-placeholder kind="no right">{{ 'mobile.http.noPermission' | transloco }}</pxa-list-placeholder>
        } @else if (mayView() && wholeId(); as employeeId) {
          <pxa-employment-info-view-container [id]="employeeId" />
          <pxa-payroll-view-container [id]="employeeId" />
          <pxa-salary-view-container [id]="employeeId" />
        } @else {
          <pxa-list-spinner rows="6" wrapInCard />
        }
      </pxa-can-view-employee>
    </ion-content>
  `,
})
export class EmploymentPage {
  private readonly rights = inject(PersonRights);
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  protected readonly wholeId = toSignal(this.rights.wholeId(this.id));
  protected readonly mayView = toSignal(
    combineLatest([this.rights.has(this.id, VIEW_EMPLOYMENT), this.rights.has(this.id, VIEW_PAYROLL)]).pipe(
      map((rights) => rights.includes(true)),
    ),
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('mobile.person.employmentInfo');
  }
}
