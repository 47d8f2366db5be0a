import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, combineLatest, exhaustMap, from, map, of, switchMap, take, tap } from 'rxjs';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { getSupportCode, getVersion } from '../../core/app-state';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { ShowTranslatedToast, ToastType, showFailure } from '../../core/errors/toast.actions';
import { FeedbackApiService } from '../../core/app-rating/feedback-api.service';
import { LoggerService } from '../../core/logging/logger.service';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { ModalController } from '../../core/overlays/modal-controller';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { TenantIdToken } from '../../core/session/session';
import { DeviceInformation } from '../../platform';
import { ResponsiveService } from '../../ui-kit/responsive/responsive.service';
import { DisplayFeedbackModal, SubmitFeedback, SubmitFeedbackFail, SubmitFeedbackSuccess } from './feedback.actions';

const MODAL = 'feedback_modal';

@Injectable()
export class FeedbackEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly api = inject(FeedbackApiService);
  private readonly employees = inject(PXEmployeeService);
  private readonly device = inject(DeviceInformation);
  private readonly responsive = inject(ResponsiveService);
  private readonly accessCode$ = inject(TenantDataService).getCurrentCompanyAccessCode();
  private readonly tenantId$ = inject(TenantIdToken);
  private readonly logger = inject(LoggerService);

  readonly displayFeedbackModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(DisplayFeedbackModal),
        tap(
          () =>
            void this.overlays.open(async () => {
              const { FeedbackModalComponent } = await import('./feedback-modal.component');
              return this.modals.create({ id: MODAL, component: FeedbackModalComponent, cssClass: 'lum-form' });
            }),
        ),
      ),
    { dispatch: false },
  );

  /** exhaustMap: the second tap sends nothing. */
  readonly submitFeedback$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubmitFeedback),
      concatLatestFrom(() => [this.store.select(getVersion), this.store.select(getSupportCode)]),
      exhaustMap(([{ payload }, app, supportCode]) =>
        combineLatest([
          from(this.device.details()),
          this.employees.getCompanyForMyself(),
          this.accessCode$,
          this.tenantId$,
        ]).pipe(
          take(1),
          switchMap(([device, company, accessCode, tenantId]) => {
            const { name, notes, contactEmail, contactMe } = payload.feedback;
            return this.api.submitFeedback({
              name,
              notes,
              contactEmail,
              contactMe,
              deviceModel: device.model,
              devicePlatform: device.platform,
              deviceVersion: device.version,
              deviceManufacturer: device.manufacturer,
              deviceUa: device.ua,
              deviceUuid: device.uuid,
              deviceIsTablet: device.isTablet,
              deviceTouchInput: device.touchInput,
              currentBreakpoint: this.responsive.current(),
              version: app?.version,
              build: app?.build,
              supportCode,
              accessCode,
              tenantId,
              company: company.name,
              title: 'Negative Review Feedback',
            });
          }),
          map(() => SubmitFeedbackSuccess()),
          catchError((error: unknown) => {
            this.logger.error('[feedback.effects:submitFeedback$] Unable to submit feedback', { context: { error } });
            return of(SubmitFeedbackFail({ payload: { error } }));
          }),
        ),
      ),
    ),
  );
  readonly submitFeedbackSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubmitFeedbackSuccess),
      // the user may have closed it meanwhile
      tap(() => void this.modals.dismiss(undefined, undefined, MODAL).catch(() => false)),
      map(() =>
        ShowTranslatedToast({
          payload: { id: 'FeedbackSent', translationKey: 'mobile.feedback.thankYou', type: ToastType.Success },
        }),
      ),
    ),
  );
  readonly submitFeedbackFail$ = createEffect(() =>
    this.actions$.pipe(
      ofType(SubmitFeedbackFail),
      map(({ payload: { error } }) =>
        showFailure(isUnanswered(error) ? 'mobile.feedback.noAnswer' : 'mobile.feedback.errorMessage'),
      ),
    ),
  );
}
