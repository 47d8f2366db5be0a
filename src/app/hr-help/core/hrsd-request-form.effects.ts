/*
 * Listens for actions about forms, drafts, datasets and files, asks the matching service and
 * dispatches the outcome as another action. Failures are turned into actions inside the inner
 * streams, so one failed call doesn't end the effect that made it. The operator around a call
 * decides what happens to overlapping ones: loads of an opened form replace each other, while
 * uploads run side by side. Outcomes carry the ids or the owner they belong to, since the store
 * may have moved on by the time they come. Failed uploads and file removals end as a toast, and a
 * sent request opens a modal.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import { EMPTY, Observable, catchError, filter, map, mergeMap, of, switchMap, tap } from 'rxjs';
import { ShowToastMessage, ToastType } from '../../core/errors/toast.actions';
import { failureKind } from '../../core/errors/failure-kind';
import { onceOfEach } from '../../core/lists/of-each';
import { failAs } from '../../core/logging/fail-as';
import { LoggerService } from '../../core/logging/logger.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { NextCursor, PageAfter, loadNextPage, loadPage } from './first-and-next-pages';
import { HrsdDatasetService } from './hrsd-dataset.service';
import { HrsdFileUploadService } from './hrsd-file-upload.service';
import { HrsdRequestDraftService } from './hrsd-request-draft.service';
import { HrsdRequestFormService } from './hrsd-request-form.service';
import { HrsdRequestsService } from './hrsd-requests.service';
import { HrsdSharedService } from './hrsd-shared.service';
import {
  hrsdDatasetActions as datasets,
  hrsdDraftActions as drafts,
  hrsdFileActions as files,
  hrsdRequestActions,
  requestFormActions as actions,
} from './hrsd.actions';
import { HrsdPageSize } from './hrsd.records';
import { HrsdDatasetValue, HrsdRequestForm } from './request-form.records';
import {
  draftKey,
  getDatasetValuesNextCursor,
  getRequestFormDetailsByFormId,
  requestKey,
  selectUploads,
} from './request-forms.state';

/**
 * Names one list of values: the same dataset has a separate list for each dimensionId, so both ids
 * go with the request and come back in its outcome.
 */
interface LevelRequest {
  readonly perPage: number;
  readonly datasetId: string;
  readonly dimensionId: string;
}

/** What forms need: their definitions, the answers of drafts and requests, shared choices and files. */
@Injectable()
export class HrsdRequestFormEffects {
  /**
   * createEffect runs its source while the class is being built, and most sources read actions$ at
   * once. The injected fields therefore have to stand above the effects.
   */
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly forms = inject(HrsdRequestFormService);
  private readonly requests = inject(HrsdRequestsService);
  private readonly drafts = inject(HrsdRequestDraftService);
  private readonly uploads = inject(HrsdFileUploadService);
  private readonly datasets = inject(HrsdDatasetService);
  private readonly shared = inject(HrsdSharedService);
  private readonly logger = inject(LoggerService);
  private readonly overlays = inject(OverlayOpener);

  /**
   * Shared by the first page and the later ones, so both ask in the same way. It is an arrow
   * function because it is handed over as a plain value and would otherwise lose its this.
   */
  private readonly askForValues = ({ perPage, datasetId, dimensionId }: LevelRequest, cursor: string | null) =>
    this.datasets.getDatasetValues(perPage, datasetId, dimensionId, cursor);

  /**
   * The key holds the category and the flag: 'payroll' with isDefault true gives 'payroll/true',
   * and without the flag 'payroll/undefined', so the two loads count as different ones. perPage
   * stands after the spread payload, so HrsdPageSize wins over a size given there. Both outcomes
   * repeat the payload, which tells loadDefaultForm$ whether the default form was asked for.
   */
  readonly loadRequestForms$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequestForms),
      onceOfEach(
        ({ payload }) => `${payload.categoryId}/${payload.isDefault}`,
        ({ payload }) =>
          this.forms.getRequestForms({ ...payload, perPage: HrsdPageSize }).pipe(
            map((found) => actions.loadRequestFormsSuccess({ payload: { ...payload, forms: found } })),
            failAs(this.logger, 'Unable to load the request forms', (error) =>
              actions.loadRequestFormsFail({ payload: { ...payload, error } }),
            ),
          ),
      ),
    ),
  );
  /** The category's own form is offered as soon as its fields are known. */
  readonly loadDefaultForm$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequestFormsSuccess),
      map(({ payload: { isDefault, forms } }) => (isDefault ? forms[0] : undefined)),
      filter((form) => form !== undefined),
      concatLatestFrom(({ id }) => this.store.select(getRequestFormDetailsByFormId({ id }))),
      filter(([, { value }]) => value === null),
      map(([{ id }]) => actions.loadRequestFormDetails({ payload: { formId: id } })),
    ),
  );
  /**
   * Serves direct requests as well as those that loadDefaultForm$ dispatches, with the form's id
   * as the key. A failure carries the formId because there is no form to take it from.
   */
  readonly loadRequestFormDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadRequestFormDetails),
      onceOfEach(
        ({ payload }) => payload.formId,
        ({ payload: { formId } }) =>
          this.forms.getRequestFormDetail(formId).pipe(
            map((form) => actions.loadRequestFormDetailsSuccess({ payload: { form } })),
            failAs(this.logger, 'Unable to load the request form', (error) =>
              actions.loadRequestFormDetailsFail({ payload: { formId, error } }),
            ),
          ),
      ),
    ),
  );

  /**
   * Drafts and sent requests share one stream, so opening either drops a load of the other that is
   * still running. The draftId in the payload tells them apart: a draft is asked for by form and
   * draft id, a request by its own id alone.
   */
  readonly loadCurrentRequestForm$ = createEffect(() =>
    this.actions$.pipe(
      ofType(drafts.loadDraftRequestForm, hrsdRequestActions.loadRequestFormForEdit),
      // switchMap: one form is open at a time
      switchMap(({ payload }) =>
        'draftId' in payload
          ? this.takeForm(draftKey(payload.draftId), this.drafts.getDraftDetails(payload.formId, payload.draftId))
          : this.takeForm(requestKey(payload.request.id), this.requests.getRequestFormDefinition(payload.request.id)),
      ),
    ),
  );
  /**
   * When another draft is asked for before the answer has come, the earlier answer is dropped and
   * gives neither success nor failure.
   */
  readonly loadDraftInfo$ = createEffect(() =>
    this.actions$.pipe(
      ofType(drafts.loadDraftInfo),
      switchMap(({ payload: { draftId } }) =>
        this.drafts.getDraftInfo(draftId).pipe(
          map((draft) => drafts.loadDraftInfoSuccess({ payload: { draft } })),
          failAs(this.logger, 'Unable to load the draft', (error) =>
            drafts.loadDraftInfoFail({ payload: { draftId, error } }),
          ),
        ),
      ),
    ),
  );

  /**
   * Loads the dataset's own record, keyed by its id; the values come separately, in pages, through
   * the two effects below.
   */
  readonly loadDataset$ = createEffect(() =>
    this.actions$.pipe(
      ofType(datasets.loadDataset),
      onceOfEach(
        ({ payload }) => payload.datasetId,
        ({ payload: { datasetId } }) =>
          this.datasets.getDatasetDetail(datasetId).pipe(
            map((dataset) => datasets.loadDatasetSuccess({ payload: { dataset } })),
            failAs(this.logger, 'Unable to load the dataset', (error) =>
              datasets.loadDatasetFail({ payload: { datasetId, error } }),
            ),
          ),
      ),
    ),
  );
  /**
   * A new first page replaces one that is still loading, even if that was for another dataset or
   * dimension.
   */
  readonly loadDatasetValues$ = createEffect(() =>
    this.actions$.pipe(
      ofType(datasets.loadDatasetValues),
      switchMap(({ payload }) =>
        loadPage(
          this.logger,
          {
            ask: this.askForValues,
            // The answer's items become values, and the ids of the level go along to say which
            // list they belong to. The page is spread after the level, so its fields win where
            // names are the same.
            success: ({ items, ...page }: PageAfter<HrsdDatasetValue>, level) =>
              datasets.loadDatasetValuesSuccess({ payload: { ...level, ...page, values: items } }),
            fail: (error, level) => datasets.loadDatasetValuesFail({ payload: { ...level, error } }),
            failure: 'Unable to load the dataset values',
          },
          payload,
        ),
      ),
    ),
  );
  /**
   * NgRx calls an effect that is a function without arguments, so both defaults are needed: the
   * empty object and the cursor from the store. A test can call it with a cursor stream of its
   * own.
   */
  readonly loadMoreDatasetValues$ = createEffect(
    () =>
      ({ selectNextCursor = this.store.select(getDatasetValuesNextCursor) }: NextCursor = {}) =>
        this.actions$.pipe(
          ofType(datasets.loadMoreDatasetValues),
          loadNextPage(this.logger, selectNextCursor, {
            ask: this.askForValues,
            success: ({ items, ...page }: PageAfter<HrsdDatasetValue>, level) =>
              datasets.loadMoreDatasetValuesSuccess({ payload: { ...level, ...page, values: items } }),
            fail: (error, level) => datasets.loadMoreDatasetValuesFail({ payload: { ...level, error } }),
            failure: 'Unable to load more dataset values',
          }),
        ),
  );

  /**
   * The form is read from the store when the upload starts and travels with the outcome. If the
   * user goes from one form to another meanwhile, the late answer still names the first, and
   * tellFailedUpload$ stays silent about it. mergeMap lets several files upload at once; switchMap
   * would drop the earlier ones.
   */
  readonly uploadFile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(files.uploadFile),
      concatLatestFrom(() => this.store.select(selectUploads)),
      mergeMap(([{ payload }, { form }]) =>
        this.uploads.fileUpload(payload.file).pipe(
          map((upload) => files.uploadFileSuccess({ payload: { form, upload } })),
          failAs(this.logger, 'Unable to upload the file', (error) =>
            files.uploadFileFail({ payload: { form, error } }),
          ),
        ),
      ),
    ),
  );
  /** Nothing names the file yet: without an answer it has failed, too, and can be chosen again. */
  readonly tellFailedUpload$ = createEffect(() =>
    this.actions$.pipe(
      ofType(files.uploadFileFail),
      concatLatestFrom(() => this.store.select(selectUploads)),
      filter(([{ payload }, { form }]) => payload.form === form),
      map(([{ payload }]) => this.told(payload.error, 'hrsd.error.notUploaded')),
    ),
  );
  /**
   * The gateway is asked only if the file belongs to a saved draft; without a draftId nothing
   * happens here. Success dispatches nothing, because the inner mergeMap turns the answer into
   * EMPTY. The error is caught inside the outer mergeMap, so later removals still work after a
   * failed one.
   */
  readonly deleteUploadedFile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(files.deleteUploadedFile),
      mergeMap(({ payload: { file, draftId } }) =>
        draftId
          ? this.drafts.deleteDraftFile(draftId, file.id).pipe(
              mergeMap(() => EMPTY),
              // another answer took its place, and the file went with the one before
              catchError((error: unknown) =>
                failureKind(error) === 'not found' ? EMPTY : of(this.told(error, 'hrsd.error.fileNotRemoved')),
              ),
            )
          : EMPTY,
      ),
    ),
  );

  /**
   * tap lets the success action pass through. Without dispatch: false it would be dispatched again
   * and open the modal in an endless loop. The component is imported when the modal is opened, and
   * the key for a fallback message goes along because the answer may have no message.
   */
  readonly tellRequestSent$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(hrsdRequestActions.createRequestSuccess),
        tap(
          ({ payload: { message } }) =>
            void this.overlays.openModal(async () => ({
              component: (await import('../requests/alert.component')).HrsdAlertComponent,
              componentProps: {
                alertTitleKey: 'hrsd.request.sent.title',
                successMessage: message,
                fallbackMessageKey: 'hrsd.request.sent',
              },
              cssClass: 'lum-form',
            })),
        ),
      ),
    { dispatch: false },
  );

  /**
   * The owner is the key made by draftKey or requestKey. It goes into both outcomes, so that an
   * answer or a failure can be matched to the draft or request it was loaded for.
   */
  private takeForm(owner: string, form$: Observable<HrsdRequestForm>): Observable<Action> {
    return form$.pipe(
      map((form) => drafts.currentRequestFormSuccess({ payload: { owner, form } })),
      failAs(this.logger, 'Unable to load the form with its answers', (error) =>
        drafts.currentRequestFormFail({ payload: { owner, error } }),
      ),
    );
  }

  /**
   * Wraps the error once more because getFailureAsString expects it under that name. A failure
   * with status 409, statusText 'Unknown Error' and the title {"message":"Locked"} reads as the
   * context text followed by ': [409] Locked'. A fresh id keeps two toasts with the same text
   * apart.
   */
  private told(error: unknown, contextKey: string): Action {
    const message = this.shared.getFailureAsString({ error }, contextKey);
    return ShowToastMessage({ payload: { id: crypto.randomUUID(), message, type: ToastType.Danger } });
  }
}
