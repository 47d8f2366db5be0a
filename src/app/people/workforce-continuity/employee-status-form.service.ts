/*
 * Reads the signed-in employee's check-in, describes how to send its answers and consents, and
 * presents the reply. Sending is not done here directly: answersOf and consentOf return a Change,
 * an object with a send function and a findSaved function that looks up whether the data has
 * already arrived. Both lookups load the form again and judge by what is still open in it. Once a
 * reply exists, the helper either opens the thanks page or, for somebody who has left the form,
 * shows the reply as a toast.
 */
import { Injectable, inject } from '@angular/core';
import { FormBuilder } from '@angular/forms';
import { Store } from '@ngrx/store';
import { Observable, catchError, map, of, switchMap, take } from 'rxjs';
import { Change } from '../../core/changes/change';
import { selectMyEeid } from '../../core/employee-data/employee-data.selectors';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { GENERIC_ERROR_KEY } from '../../core/errors/error-messages';
import { ShowToastMessage, ToastType } from '../../core/errors/toast.actions';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AppLoadingService } from '../../core/overlays/app-loading.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { EmployeeStatusFormMapper } from './employee-status-form-mapper';
import { thanksTexts } from './thanks-texts';
import { WorkforceContinuityApiService } from './workforce-continuity-api.service';
import { CHECK_IN_THANKS_PAGE } from './workforce-continuity.pages';
import {
  EmployeeStatusForm,
  EmployeeStatusFormResponse,
  ReplyType,
  StatusSubmission,
} from './workforce-continuity.model';
import { workforceContinuityActions } from './workforce-continuity.state';

/** The signed-in employee's own check-in. */
@Injectable({ providedIn: 'root' })
export class EmployeeStatusFormService {
  private readonly store = inject(Store);
  private readonly api = inject(WorkforceContinuityApiService);
  private readonly myself = inject(MyselfDataService);
  private readonly builder = inject(FormBuilder);
  private readonly loading = inject(AppLoadingService);
  private readonly myNumber = this.store.selectSignal(selectMyEeid);
  /**
   * Spread into both changes, so answers and consents share the same title key and the same
   * reload.
   */
  private readonly ofCheckIn = {
    lookAt: 'mobile.people.safety.howAreYou',
    // An arrow function, so the employee number is read when the reload happens, not when the
    // change is built.
    loadAnew: () => [workforceContinuityActions.loadFormIds({ employeeId: this.myNumber() ?? '' })],
  };

  /**
   * Asks the API anew for each subscription. A null answer is mapped as a set of pages without
   * content.
   */
  getFormStructureMyself$(): Observable<EmployeeStatusForm> {
    return this.myEeid().pipe(
      switchMap((eeid) => this.api.getWorkforceCheckPagesByEeid(eeid)),
      map((pages) => EmployeeStatusFormMapper.buildForm(pages ?? {}, this.builder)),
    );
  }

  /** `mayBeSaved`: an earlier try got no answer. If it has closed the check-in, this one is refused. */
  answersOf(submission: StatusSubmission, mayBeSaved: boolean): Change<EmployeeStatusFormResponse> {
    // The post sits inside switchMap, so nothing is sent until send() is called and its result is
    // subscribed to.
    const answer$ = this.myEeid().pipe(
      switchMap((eeid) => this.api.submitEmployeeWorkforceContinuityForm(eeid, submission)),
      catchError((error: unknown) => {
        // Looks for a saved reply only if an earlier try may have got through and this one was
        // really answered with an error. Example: the first try is saved but its answer is lost,
        // the second is refused, the form has no pages left, and the result is a RECEIVED reply
        // instead of the error. On a first try, or when this one got no answer either, the error
        // goes straight on.
        const found$ = mayBeSaved && !isUnanswered(error) ? this.findReply() : of(null);
        return found$.pipe(
          catchError(() => of(null)),
          map((found) => {
            // Throws the error of the submission, not that of the lookup: a failed lookup has been
            // turned into null just above.
            if (!found) throw error;
            return found;
          }),
        );
      }),
    );
    return {
      send: () => this.loading.watchObservable(answer$, 'EmployeeStatusFormService.answersOf'),
      isAnswer: Boolean,
      findSaved: () => this.findReply(),
      ...this.ofCheckIn,
      refused: GENERIC_ERROR_KEY,
    };
  }

  /**
   * Passes the whole employee id on, unlike answersOf, because the API method takes the company
   * from it as well.
   */
  consentOf(consents: readonly string[]): Change {
    return {
      send: () =>
        this.myself.getMyId().pipe(
          take(1),
          switchMap((id) => this.api.submitEmployeeConsent(id, consents)),
        ),
      // Yields an empty object once the form asks for no required consent any more, and null while
      // one is left. Optional consents don't count.
      findSaved: () =>
        this.getFormStructureMyself$().pipe(
          map((form) => (form.consents.some(({ required }) => required) ? null : {})),
        ),
      ...this.ofCheckIn,
      // the page says so itself
      refused: () => null,
    };
  }

  /** What the company says to the answers is lost with them, but they count once nothing is open any more. */
  private findReply(): Observable<EmployeeStatusFormResponse | null> {
    // Only the question pages decide; consents in the form are ignored here.
    return this.getFormStructureMyself$().pipe(
      map(({ formData }) => (formData.length === 0 ? { type: ReplyType.RECEIVED } : null)),
    );
  }

  /**
   * Takes one id and completes. Without take(1), a second emission of the id would run the
   * switchMap in answersOf again and post the answers twice.
   */
  private myEeid(): Observable<string> {
    return this.myself.getMyId().pipe(
      take(1),
      map((id) => splitEmployeeId(id).eeid),
    );
  }
}

/** Long enough to read some sentences, in ms. */
const REPLY_TIME = 15_000;

@Injectable({ providedIn: 'root' })
export class EmployeeStatusFormHelperService {
  private readonly navigation = inject(NavigationService);
  private readonly store = inject(Store);
  private readonly texts = inject(ShownTexts);

  /** The way back leads past the form, which is closed now. */
  formSubmitSuccessHandler(response: EmployeeStatusFormResponse): void {
    // The response travels in the navigation state, not in the address.
    this.navigation.forward(CHECK_IN_THANKS_PAGE, { state: { response }, replaceUrl: true });
  }

  /** To somebody who has gone on meanwhile: it may say that they have to stay at home. */
  tellReply(response: EmployeeStatusFormResponse): void {
    // The default title covers a type of reply that thanksTexts doesn't know, for which it returns
    // neither title nor lines.
    const { customReplyText, line1Text, line2Text, title = 'mobile.common.thankYou' } = thanksTexts(response);
    const lines = [line1Text, line2Text].filter((line) => line !== undefined);
    // The company's own words win and are shown untranslated. Otherwise the lines are translated
    // and joined with a space, and the title is used only when there are none: GLAD_SAFE gives its
    // two lines as one message, an unknown type just the thanks.
    const message =
      customReplyText ?? (lines.length > 0 ? lines : [title]).map((key) => this.texts.translate(key)).join(' ');
    // Goes by the type of the reply even when the company's own words are shown, so a warning
    // keeps its look whatever the text says.
    const type = response.type === ReplyType.CONTACT_SUPERVISOR ? ToastType.Danger : ToastType.Success;
    this.store.dispatch(
      ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type, duration: REPLY_TIME } }),
    );
  }
}
