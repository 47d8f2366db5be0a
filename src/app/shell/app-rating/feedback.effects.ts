/*
 * Turns the feedback actions into a dialog and a request. `DisplayFeedbackModal` opens the modal,
 * whose `SubmitFeedback` is handled through the `Changes` service, which is given how to send it,
 * the texts for the outcome and the action to follow. The request adds details of the device, app
 * version, company and tenant to the user's words.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { combineLatest, from, switchMap, take, tap } from 'rxjs';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { getSupportCode, getVersion } from '../../core/app-state';
import { FeedbackApiService } from '../../core/app-rating/feedback-api.service';
import { Changes } from '../../core/changes/changes.service';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { TenantIdToken } from '../../core/session/session';
import { DeviceInformation } from '../../platform';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { DisplayFeedbackModal, SubmitFeedback, SubmitFeedbackFail, SubmitFeedbackSuccess } from './feedback.actions';

@Injectable()
export class FeedbackEffects {
  private readonly actions$ = inject(Actions);
  private readonly changes = inject(Changes);
  private readonly overlays = inject(OverlayOpener);
  private readonly api = inject(FeedbackApiService);
  private readonly employees = inject(PXEmployeeService);
  private readonly device = inject(DeviceInformation);
  private readonly responsive = inject(ResponsiveService);
  private readonly accessCode$ = inject(TenantDataService).getCurrentCompanyAccessCode();
  private readonly tenantId$ = inject(TenantIdToken);
  /**
   * A signal, like the support code below: both are read when the request is built, so each
   * sending takes the values of that moment.
   */
  private readonly app = inject(Store).selectSignal(getVersion);
  private readonly supportCode = inject(Store).selectSignal(getSupportCode);

  /**
   * `dispatch: false` is needed because the stream passes its own `DisplayFeedbackModal` on;
   * dispatched again, it would open the modal without end. The component is imported only when the
   * action comes.
   */
  readonly displayFeedbackModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(DisplayFeedbackModal),
        tap(
          () =>
            void this.overlays.openModal(async () => ({
              component: (await import('./feedback-modal.component')).FeedbackModalComponent,
              id: 'feedback_modal',
              cssClass: 'lum-form',
            })),
        ),
      ),
    { dispatch: false },
  );

  /**
   * `combineLatest` holds the request back until all four sources have given a value. `take(1)`
   * stands before `switchMap`, so a later change of access code or tenant doesn't send the same
   * feedback twice, yet the request itself may take its time.
   */
  readonly submitFeedback$ = this.changes.on(SubmitFeedback, ({ payload: { feedback } }) => ({
    send: () =>
      combineLatest([
        from(this.device.details()),
        this.employees.getCompanyForMyself(),
        this.accessCode$,
        this.tenantId$,
      ]).pipe(
        take(1),
        switchMap(([device, company, accessCode, tenantId]) =>
          this.api.submitFeedback({
            name: feedback.name,
            notes: feedback.notes,
            contactEmail: feedback.contactEmail,
            contactMe: feedback.contactMe,
            deviceModel: device.model,
            devicePlatform: device.platform,
            deviceVersion: device.version,
            deviceManufacturer: device.manufacturer,
            deviceUa: device.ua,
            deviceUuid: device.uuid,
            deviceIsTablet: device.isTablet,
            deviceTouchInput: device.touchInput,
            currentBreakpoint: this.responsive.current(),
            version: this.app()?.version,
            build: this.app()?.build,
            supportCode: this.supportCode(),
            accessCode,
            tenantId,
            company: company.name,
            title: 'Negative Review Feedback',
          }),
        ),
      ),
    saved: 'mobile.feedback.thankYou',
    refused: 'mobile.feedback.errorMessage',
    lookAt: { sentence: 'mobile.feedback.noAnswer' },
    loadAnew: () => undefined,
    logged: '[feedback.effects:submitFeedback$] Unable to submit feedback',
    // The result actions carry no feedback text: success has no payload and failure only the
    // error.
    onSaved: () => SubmitFeedbackSuccess(),
    onFailed: (error) => SubmitFeedbackFail({ payload: { error } }),
  }));
}
