import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalController } from '@ionic/angular/modal-controller';
import { TranslocoPipe } from '@jsverse/transloco';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { SanitizeHtmlPipe } from '../../ui-kit/pipes/markup.pipes';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PayInsight } from './pay-statements.model';

/** The notes of the payroll office on one statement. Their links lead out of the app. */
@Component({
  selector: 'pxa-pay-insights-modal',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    OrvoIcon,
    SanitizeHtmlPipe,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start">
          <ion-button [attr.aria-label]="'pellix.CloseButton' | transloco" (click)="closeList()">
            <orvo-icon name="close-sharp" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title role="heading" aria-level="1"
          ><span>{{ 'mobile.pay.payInsights' | transloco }}</span></ion-title
        >
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      @for (insight of insights(); track $index) {
        <section>
          <h2 class="lum-body-2">{{ insight.title }}</h2>
          <!-- the links inside are what can be tapped, and a keyboard reaches them -->
          <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -->
          <div
            class="insight-message"
            [innerHTML]="insight.message | pxaSanitizeHtml"
            (click)="followLink($event)"
          ></div>
        </section>
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--orvo_sys_color_surface);
    }
    ion-toolbar orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_heading);
    }
    section {
      margin-block-end: var(--orvo_sys_space_xl);
    }
  `,
})
export class PayInsightsModalComponent {
  private readonly modals = inject(ModalController);
  private readonly opener = inject(OpenUrlWindowService);

  readonly insights = input<readonly PayInsight[]>([]);

  protected closeList(): void {
    void this.modals.dismiss();
  }

  protected followLink(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href') ?? '';
    if (/^http/i.test(address)) this.opener.openInSystemBrowser(address);
    else if (address.startsWith('mailto')) this.opener.openMailTo(address);
    else return;
    event.preventDefault();
  }
}
