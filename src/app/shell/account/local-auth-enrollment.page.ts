/*
 * Asks the user to switch on biometric sign-in, with wording that fits the kind of biometrics the
 * device reports. The buttons and the Escape key only pass the answer on: to the host's service
 * when running in the host, otherwise to the store as an action. The page ends by a separate path:
 * `ngOnInit` waits for the decision to come back as an observable, then either signals the
 * caller's subject or dismisses the modal. A new way of answering must therefore lead to that
 * observable, or the page stays open.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslocoService } from '@jsverse/transloco';
import { Observable, Subject, filter, merge, take } from 'rxjs';
import { BiometricsIconComponent } from '../../auth/local-auth/biometrics-icon.component';
import { BiometricType, BiometricsService } from '../../auth/local-auth/biometrics.service';
import { HostLocalAuth } from '../../auth/local-auth/host-local-auth.service';
import { localAuthActions } from '../../auth/local-auth/local-auth.actions';
import { ModalController } from '../../core/overlays/modal-controller';
import { AuthDataService, runningInQuillon } from '../../core/session/session';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/**
 * Translation keys, not finished texts: the template puts each through the `transloco` pipe.
 */
interface EnrollmentTexts {
  readonly title: string;
  readonly heading: string;
  readonly description: string;
  /**
   * Null leaves that part of the caption empty; the label before it and `whereLater` are still
   * shown.
   */
  readonly reminder: string | null;
  readonly whereLater: string;
}

const TOUCH_ID: EnrollmentTexts = {
  title: 'mobile.authentication.touchId',
  heading: 'mobile.authentication.signIn',
  description: 'mobile.authentication.saveTime',
  reminder: 'mobile.authentication.reminderContent',
  whereLater: 'mobile.authentication.settingInstruction',
};
/**
 * The `Record` over `BiometricType` makes the compiler demand an entry for a newly added type.
 * `MOCK` shares the object of `TOUCH_ID`, so a key changed there shows in both.
 */
const TEXTS: Readonly<Record<BiometricType, EnrollmentTexts>> = {
  [BiometricType.TOUCH_ID]: TOUCH_ID,
  [BiometricType.MOCK]: TOUCH_ID,
  [BiometricType.FACE_ID]: {
    title: 'mobile.authentication.faceId',
    heading: 'mobile.authentication.signInFaceId',
    description: 'mobile.authentication.saveTimeFaceId',
    reminder: null,
    whereLater: 'mobile.authentication.settingInstruction.faceid',
  },
  [BiometricType.ANDROID_FINGERPRINT]: {
    title: 'mobile.authentication.fingerprint',
    heading: 'mobile.authentication.signInAndroid',
    description: 'mobile.authentication.saveTimeAndroid',
    reminder: 'mobile.authentication.reminderContent',
    whereLater: 'mobile.authentication.settingInstructionAndroid',
  },
};

/** Offers to sign in with what the device knows its owner by. It closes when the user has enrolled, or doesn't want to. */
@Component({
  selector: 'pxa-local-auth-enrollment-page',
  imports: [
    BiometricsIconComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // and with it Android's back button
  host: { '(document:keydown.escape)': 'skipEnrollment()' },
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-title role="heading" aria-level="1" data-automation="app-bar-title"
          ><span>{{ texts() ? (texts()!.title | transloco) : '' }}</span></ion-title
        >
        <ion-buttons slot="end">
          <ion-button data-automation="skip-button" (click)="skipEnrollment()">{{
            'mobile.authentication.skip' | transloco
          }}</ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <section>
        <pxa-biometrics-icon size="l" color="primary" />
        @if (texts(); as shown) {
          <h2 data-automation="page-title">{{ shown.heading | transloco }}</h2>
          <p data-automation="page-description">{{ shown.description | transloco }}</p>
        }
        <orvo-button expand data-automation="yes-button" (click)="enableBiometricAuth()">{{
          'pellix.Yes' | transloco
        }}</orvo-button>
        <orvo-button emphasis="low" expand data-automation="not-now-button" (click)="skipEnrollment()">{{
          'pellix.NotNow' | transloco
        }}</orvo-button>
        @if (texts(); as shown) {
          <p class="caption" data-automation="extra-info">
            <b>{{ 'mobile.authentication.reminder' | transloco }}</b>
            {{ shown.reminder ? (shown.reminder | transloco) : '' }} {{ shown.whereLater | transloco }}
          </p>
        }
      </section>
    </ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    section {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_m);
      text-align: center;
    }
    pxa-biometrics-icon {
      align-self: center;
    }
    p {
      margin: 0;
    }
    .caption {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class LocalAuthEnrollmentPage implements OnInit {
  private readonly store = inject(Store);
  private readonly actions$ = inject(Actions);
  private readonly session = inject(AuthDataService);
  private readonly modals = inject(ModalController);
  private readonly biometrics = inject(BiometricsService);
  private readonly translator = inject(TranslocoService);
  /**
   * Doubles as the switch between the two modes: null outside the host, where the page uses the
   * store's actions instead.
   */
  private readonly host = inject(runningInQuillon) ? inject(HostLocalAuth) : null;
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Undefined until the service answers, and fixed after its first answer, so the wording can't
   * change while the user reads.
   */
  private readonly type = toSignal(this.biometrics.getBiometricType().pipe(take(1)));

  /** Told of the end instead of the modal being closed. */
  readonly dismiss$ = input<Subject<void>>();
  /**
   * Null while the type is unknown: the title is blank and heading, description and caption are
   * left out, but the buttons are already there.
   */
  protected readonly texts = computed(() => {
    const type = this.type();
    return type ? TEXTS[type] : null;
  });

  ngOnInit(): void {
    // In the host its own `decided$` counts. Elsewhere it is whichever comes first: enrollment
    // turning true, where `filter(Boolean)` passes over the false of a user not yet enrolled, or
    // the `enrollmentSkipped` action. A user who is already enrolled ends the page as soon as that
    // is known.
    const decided$: Observable<unknown> =
      this.host?.decided$ ??
      merge(
        this.session.getIsEnrolledInLocalAuth().pipe(filter(Boolean)),
        this.actions$.pipe(ofType(localAuthActions.enrollmentSkipped)),
      );
    // the session may end over it: a later decision would close somebody else's dialog
    decided$.pipe(take(1), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      // Read only now, so the subject bound at the time of the decision is the one told.
      const end = this.dismiss$();
      if (end) end.next();
      else void this.modals.dismiss();
    });
  }

  /**
   * Passes the outcome on and closes nothing itself. In the host the check runs here, and
   * `setEnabled` is called with false as well as true; elsewhere the action leaves the check to
   * its handler.
   */
  protected async enableBiometricAuth(): Promise<void> {
    if (this.host) {
      const { success } = await this.biometrics.verify(this.translator.translate('mobile.reauth.confirmNow'));
      this.host.setEnabled(success);
    } else this.store.dispatch(localAuthActions.enableBiometricSignIn());
  }
  /**
   * Shared by both refusing buttons and the Escape key. Outside the host `skipEnrollment` is only
   * the request; the page waits for `enrollmentSkipped`, a different action, before it closes.
   */
  protected skipEnrollment(): void {
    if (this.host) this.host.skip();
    else this.store.dispatch(localAuthActions.skipEnrollment());
  }
}
