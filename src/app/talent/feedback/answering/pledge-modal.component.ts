/*
 * Shows the points of a pledge and lets the user agree to it or close it. Agreeing sends the
 * consent to the person settings, as a patch or as a new record depending on an input, and closes
 * the modal at once. Closing with the cross sends nothing and leads to the home page. Both ways
 * dismiss the modal without handing any data to dismiss.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { LoggerService } from '../../../core/logging/logger.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { ModalController } from '../../../core/overlays/modal-controller';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { PerformancePersonSettingsService } from '../shared/performance-person-settings.service';

/**
 * The same body serves for patching and for creating, so both ways of storing record the same
 * consent.
 */
const AGREED = { feedbackSettings: { confirmedPledge: true } };

/** Whoever gives and asks feedback agrees to do it kindly. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'pledge-modal',
  imports: [IonButton, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content class="ion-padding">
      <div class="close">
        <ion-button
          fill="clear"
          shape="round"
          data-automation="pledge-decline"
          [attr.aria-label]="'mobile.common.close' | transloco"
          (click)="declinePledge()"
        >
          <orvo-icon name="close-sharp" aria-hidden="true" />
        </ion-button>
      </div>
      <h1>{{ 'mobile.perf.feedback.pledge.title' | transloco }}</h1>
      <p>{{ 'mobile.perf.feedback.pledge.subtitle' | transloco }}</p>
      <ul>
        @for (point of points; track point.text) {
          <li>
            <img alt="" [src]="'./assets/images/performance-images/' + point.picture + '.svg'" />
            <span>{{ point.text | transloco }}</span>
          </li>
        }
      </ul>
      <p>{{ 'mobile.perf.feedback.pledge.agreementClause' | transloco }}</p>
      <ion-button expand="block" shape="round" data-automation="pledge-agree" (click)="agreePledge()">{{
        ('mobile.perf.feedback.pledge.agree' | transloco).toLocaleUpperCase()
      }}</ion-button>
    </ion-content>
  `,
  styles: `
    .close {
      text-align: end;
    }
    h1 {
      margin: 0 0 var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_title);
    }
    p {
      margin: 0;
    }
    ul {
      display: grid;
      gap: var(--orvo_sys_space_l);
      margin: var(--orvo_sys_space_xl) 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_l);
    }
    img {
      flex: none;
      width: 3rem;
      height: 3rem;
    }
    ion-button[expand] {
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class PledgeModalComponent {
  private readonly navigation = inject(NavigationService);
  private readonly settings = inject(PerformancePersonSettingsService);
  private readonly modals = inject(ModalController);
  private readonly logger = inject(LoggerService);

  /**
   * Decides between patching and creating. It is false unless the opener sets it, so an opener
   * that says nothing gets a new record created.
   */
  readonly personSettingsExist = input(false);
  /**
   * Names the person whose settings are written. Angular throws if it is read without having been
   * set.
   */
  readonly currentUserId = input.required<string>();

  /**
   * The picture is part of a file name under the performance images, so its capitals count where
   * paths are case-sensitive. The text is a translation key and also the key of the template's
   * loop, so no two points should share one.
   */
  protected readonly points = [
    { picture: 'Heart', text: 'mobile.perf.feedback.pledge.pointOne' },
    { picture: 'Hands', text: 'mobile.perf.feedback.pledge.pointTwo' },
    { picture: 'Question', text: 'mobile.perf.feedback.pledge.pointThree' },
    { picture: 'Lotus', text: 'mobile.perf.feedback.pledge.pointFour' },
  ];

  /** Nobody waits for the answer: if it wasn't stored, the user is asked again next time. */
  protected agreePledge(): void {
    const id = this.currentUserId();
    // Both branches give an observable whose answer has an id, so one subscription below serves
    // for either.
    const saved$ = this.personSettingsExist()
      ? this.settings.patchPersonSettingsById(id, AGREED)
      : this.settings.createPersonSettingsById(id, AGREED);
    // This isn't bound to the life of the component. The modal is closed while the request may
    // still be under way, and ending the subscription with the component could cancel the saving.
    saved$.subscribe({
      next: (saved) => {
        // An answer without an id counts as not stored, even though the request itself didn't
        // fail.
        if (saved.id) this.logger.info('Person settings successfully set!');
        else this.logger.error('There was an error setting the person settings!');
      },
      // Without a handler RxJS would report a failed request as an unhandled error. The modal is
      // gone by then, so there is nothing here to show it in.
      error: () => undefined,
    });
    // Comes right after subscribing, not in the handler, so a slow or failed request doesn't hold
    // the user up.
    void this.modals.dismiss();
  }

  /**
   * Leaves the settings untouched, so the consent isn't recorded.
   */
  protected declinePledge(): void {
    void this.modals.dismiss();
    // Starts without waiting for the modal to have closed, as the promise of dismiss is dropped.
    this.navigation.home();
  }
}
