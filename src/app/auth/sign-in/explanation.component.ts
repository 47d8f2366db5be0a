import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoIcon } from '../../../ds/orvo-icon';

/** Keys of texts. */
export interface Explained {
  readonly heading: string;
  readonly body: string;
}

/** The frame of a modal that explains something: a title, a way out, and the items, or what the caller puts inside. */
@Component({
  selector: 'pxa-explanation',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-button [attr.aria-label]="'pellix.CloseButton' | transloco" (click)="close()">
            <orvo-icon name="close-sharp" aria-hidden="true" />
          </ion-button>
        </ion-buttons>
        <ion-title role="heading" aria-level="1"
          ><span>{{ heading() }}</span></ion-title
        >
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <ng-content />
      @for (item of items(); track item.heading) {
        <h2>{{ item.heading | transloco }}</h2>
        <p>{{ item.body | transloco }}</p>
      }
    </ion-content>
  `,
  // its parts lie in the modal's own page, which is as high as they are
  styles: `
    :host {
      display: contents;
    }
    p {
      margin-block-end: var(--orvo_sys_space_xl);
      color: var(--explained-color);
    }
  `,
})
export class ExplanationComponent {
  private readonly modals = inject(ModalController);
  readonly heading = input('');
  readonly items = input<readonly Explained[]>([]);

  protected close(): void {
    void this.modals.dismiss();
  }
}
