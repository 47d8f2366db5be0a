/*
 * Takes a filled-in form from its preview through the signature to the gateway. The first class
 * loads the PDF and asks the user to agree to the perjury statement; agreeing dispatches the
 * submit action that the second class listens for. That class chooses W4 or TD1 by the home
 * country, sends the form, and reads from the status of the answer whether approvers must be
 * picked. If so, the same request goes through the submit action once more with their names;
 * otherwise a toast confirms it.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action } from '@ngrx/store';
import { Observable, catchError, exhaustMap, from, map, of, switchMap, takeUntil, tap } from 'rxjs';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { toSignal } from '@angular/core/rxjs-interop';
import { Refusal } from '../../core/http/retry-with-backoff';
import { Change } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { pxApproverPickerService } from '../../core/changes/approver-picker.service';
import { InboxStatus } from '../../core/changes/inbox-item';
import { InboxPageReloadItems } from '../../core/changes/inbox-item.actions';
import { WorkflowStatus } from '../../core/changes/workflow-response';
import { CompanyDataFacade } from '../../core/employee-data/companies/company-data.facade';
import { ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { AlertsService } from '../../core/overlays/alerts.service';
import { WithholdingFormsPreviewService, WithholdingFormsSubmitService } from './withholding-forms.services';
import {
  HidePerjuryStatementDialog,
  QuestionnaireInstructionUrlClicked,
  ShowPerjuryStatementDialog,
  SubmitW4Form,
  SubmitWithholdingFormCancelled,
  questionnaireActions,
  taxFormsActions as actions,
} from './withholding.actions';
import { WithholdingFormSubmitRequest, WithholdingFormSubmitResponse } from './withholding.model';

/** What the user reads and signs before a form is sent. */
@Injectable()
export class WithholdingFormPreviewEffects {
  private readonly actions$ = inject(Actions);
  private readonly service = inject(WithholdingFormsPreviewService);
  private readonly alerts = inject(AlertsService);
  private readonly opener = inject(UrlOpenerService);

  /**
   * `catchError` and `takeUntil` sit on the inner stream, so a failure or a return to the form
   * ends only this one load and the effect goes on listening. A newer preview request replaces one
   * still under way, so an old PDF can't arrive after it.
   */
  readonly loadWithholdingFormPreviewPdf$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadWithholdingFormPreviewPDF),
      switchMap(({ payload }) =>
        this.service.getPreviewPdf(payload).pipe(
          map((buffer) => {
            const { taxCode, formId, previewData } = payload;
            const { title, perjuryStatement, successMessage } = previewData;
            return actions.loadWithholdingFormPreviewPDFSuccess({
              payload: { taxCode, formId, buffer, title, perjuryStatement, successMessage },
            });
          }),
          catchError((error: unknown) => of(actions.loadWithholdingFormPreviewPDFFail({ payload: error }))),
          takeUntil(this.actions$.pipe(ofType(questionnaireActions.reopen, questionnaireActions.close))),
        ),
      ),
    ),
  );

  /**
   * `exhaustMap` ignores further requests while a dialog is open, so the user never faces two
   * statements at once. Either answer ends in an action: agreeing submits the form just as it was
   * handed in, declining hides the dialog.
   */
  readonly showPerjuryStatementDialog$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ShowPerjuryStatementDialog),
      exhaustMap(async ({ payload: { perjuryStatement, form } }) => {
        const agrees = await this.alerts.askAtLength('mobile.forms.signYourTaxForm', [{ text: perjuryStatement }], {
          cancel: 'pellix.Cancel',
          confirm: 'mobile.time.agree',
        });
        return agrees ? actions.submitWithholdingForm({ payload: form }) : HidePerjuryStatementDialog();
      }),
    ),
  );

  readonly openInstructions$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(QuestionnaireInstructionUrlClicked),
        tap(({ instructionUrl }) => void this.opener.open(instructionUrl, { external: true })),
      ),
    { dispatch: false },
  );
}

/** A signed form on its way: to the office of the home country, to approvers where the company wants them. */
@Injectable()
export class WithholdingFormSubmitEffects {
  private readonly actions$ = inject(Actions);
  private readonly logger = inject(LoggerService);
  private readonly service = inject(WithholdingFormsSubmitService);
  private readonly approverPicker = inject(pxApproverPickerService);
  private readonly companies = inject(CompanyDataFacade);
  private readonly changes = inject(Changes);
  /**
   * Kept as a signal because `formsAnew` needs the code at once and can't wait for a stream. It is
   * undefined until the first code arrives.
   */
  private readonly country = toSignal(this.companies.getHomeCompanyCountryCode());

  readonly submitWithholdingForm$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.submitWithholdingForm),
      concatLatestFrom(() => this.companies.getHomeCompanyCountryCode()),
      map(([{ payload }, countryCode]) => {
        // it doesn't wait for the country: whoever is signed in by then may be somebody else
        if (!countryCode) return actions.submitWithholdingFormFail({ payload: new Error('No home country is known.') });
        return countryCode === 'USA' ? SubmitW4Form({ payload }) : actions.submitTD1Form({ payload });
      }),
    ),
  );
  /**
   * This and the TD1 effect differ in the service call alone; sending, reloading and reporting are
   * described by `submission` for both.
   */
  readonly submitW4Form$ = this.changes.on(SubmitW4Form, ({ payload }) =>
    this.submission(payload, this.service.submitW4Form(payload)),
  );
  readonly submitTD1Form$ = this.changes.on(actions.submitTD1Form, ({ payload }) =>
    this.submission(payload, this.service.submitTD1Form(payload)),
  );

  /**
   * A request for approvers also arrives as a success, since the gateway did answer. The status
   * separates the two cases here, and an answer without a status counts as finished.
   */
  readonly submitWithholdingFormSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.submitWithholdingFormSuccess),
      map(({ payload }) =>
        payload.response?.status === WorkflowStatus.ApproversRequired
          ? actions.submitWithholdingFormSuccessWithApprovers({ payload })
          : actions.submitWithholdingFormSuccessWithoutApprovers({ payload }),
      ),
    ),
  );

  readonly submitWithholdingFormSuccessWithoutApprovers$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.submitWithholdingFormSuccessWithoutApprovers),
      concatLatestFrom(() => this.companies.getHomeCompanyCountryCode()),
      map(([, countryCode]) => {
        // For 'USA' this gives 'mobile.forms.successfullySubmittedW4'. The same text serves as the
        // toast's id and as its translation key.
        const text = `mobile.forms.${countryCode === 'USA' ? 'successfullySubmittedW4' : 'successfullySubmittedTd1'}`;
        return ShowTranslatedToast({ payload: { id: text, translationKey: text, type: ToastType.Success } });
      }),
    ),
  );

  /**
   * The original request is copied and only its approvers are replaced, so the signed form data
   * goes out again unchanged. Without a result from the picker the submission ends as cancelled.
   * The round can't go on forever: once approvers are named, `isRefused` turns a further demand
   * for them into a failure.
   */
  readonly submitWithholdingFormSuccessWithApprovers$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.submitWithholdingFormSuccessWithApprovers),
      exhaustMap(({ payload: { request, response } }) =>
        from(this.approverPicker.pick(response.approvers ?? [])).pipe(
          map((approvers) =>
            approvers
              ? actions.submitWithholdingForm({ payload: { ...request, approvers } })
              : SubmitWithholdingFormCancelled(),
          ),
        ),
      ),
    ),
  );

  readonly submitWithholdingFormFail$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(actions.submitWithholdingFormFail),
        tap(({ payload: error }) =>
          this.logger.error('WithholdingFormSubmitEffects: Failed to submit withholding form', { error }),
        ),
      ),
    { dispatch: false },
  );

  /** The form tells how it ends: it may be asked for approvers first. */
  private submission(
    request: WithholdingFormSubmitRequest,
    answer$: Observable<WithholdingFormSubmitResponse>,
  ): Change<WithholdingFormSubmitResponse> {
    // Belongs to this one submission and is shared by `send` and `loadAnew`. It turns false when
    // the gateway still wants approvers, because nothing in the lists has changed by then.
    let isFiled = true;
    return {
      send: () =>
        answer$.pipe(
          tap((response) => {
            // Throwing inside `tap` turns an answer into an error of the stream. If approvers are
            // required and the request named none, an offer of two passes and an empty offer is
            // refused. Messages such as 'A' and 'B' are joined to 'A B'; without any, the refusal
            // carries undefined and not an empty text.
            if (isRefused(request, response))
              throw new Refusal('The form was refused', response.messages?.join(' ') || undefined);
            // Reached only by answers that weren't refused, so 'approvers required' means here
            // that there are some to choose from.
            isFiled = response?.status !== WorkflowStatus.ApproversRequired;
          }),
        ),
      inTurnWith: 'Withholding form',
      lookAt: 'pellix.MobilePayTax',
      // Has to stay a function that reads `isFiled` when it is called: worked out while the object
      // is built, the value would still be the initial true.
      loadAnew: () => (isFiled ? this.formsAnew() : []),
      onSaved: (response) => actions.submitWithholdingFormSuccess({ payload: { request, response } }),
      onFailed: (error) => actions.submitWithholdingFormFail({ payload: error }),
    };
  }

  private formsAnew(): readonly Action[] {
    const countryCode = this.country();
    // Without a known country there is no telling which forms to load, so nothing is reloaded, not
    // even the inbox.
    if (!countryCode) return [];
    return [
      actions.loadCurrentlyActiveWithholdingForms({ payload: countryCode }),
      actions.loadWithholdingFormsHistory({ countryCode }),
      actions.loadWithholdingFormsPendingCount({ countryCode }),
      InboxPageReloadItems({ payload: { status: InboxStatus.Waiting } }),
    ];
  }
}

/** A refusal is an answer, too; and whoever has named approvers can't be asked for them again. */
const isRefused = ({ approvers }: WithholdingFormSubmitRequest, response: WithholdingFormSubmitResponse): boolean =>
  response?.status === WorkflowStatus.Fail ||
  (response?.status === WorkflowStatus.ApproversRequired && (!!approvers?.length || !response.approvers?.length));
