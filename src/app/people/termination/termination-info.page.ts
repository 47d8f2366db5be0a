import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { TerminationInfoViewComponent } from './termination-info-view.component';

@Component({
  selector: 'pxa-termination-info',
  imports: [IonContent, TerminationInfoViewComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page page' },
  template: `
    @if (id) {
      <pxa-app-bar [defaultHref]="'/person/' + id" [employeeId]="id" [pageTitle]="'pellix.Termination' | transloco" />
      <ion-content class="lum-list"><pxa-person-termination-info-view [id]="id" /></ion-content>
    }
  `,
})
export class TerminationInfoPage {
  protected readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Termination');
  }
}
