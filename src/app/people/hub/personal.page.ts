import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageTitleService } from '../../core/browser/page-title.service';
import { AppBarComponent } from '../../ui-kit/app-bar/app-bar.component';
import { CanViewEmployeeComponent } from '../profile/can-view-employee.component';
import { PersonalInfoViewContainerComponent } from '../profile/personal-info-view-container';

/** A person's own data. */
@Component({
  selector: 'pxa-personal-page',
  imports: [AppBarComponent, CanViewEmployeeComponent, IonContent, PersonalInfoViewContainerComponent, TranslocoPipe],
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
