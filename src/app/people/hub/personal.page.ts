import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { PersonalInfoViewContainerComponent } from '../profile/personal-info-view-container';

/** A person's own data. */
@Component({
  selector: 'pxa-personal-page',
  imports: [CanViewEmployeeComponent, IonContent, PersonalInfoViewContainerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar [defaultHref]="'/person/' + id" [employeeId]="id" [pageTitle]="'pellix.Personal' | transloco" />
    <ion-content class="lum-list">
      <pxa-can-view-employee [id]="id"><pxa-personal-info-view-container [id]="id" /></pxa-can-view-employee>
    </ion-content>
  `,
})
export class PersonalPage {
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Personal');
  }
}
