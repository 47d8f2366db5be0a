import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { catchError, filter, map, mergeMap, of, switchMap, take } from 'rxjs';
import { EmployeeDataService } from '../../core/employee-data/people/employee-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { newestOfEach } from '../../core/lists/of-each';
import { UPLOAD_DOCUMENT } from './document-rights';
import { documentUploadActions as actions, selectDocumentCategoriesForEmployee } from './document-upload.state';
import { DocumentsService } from './documents.service';

@Injectable()
export class DocumentUploadEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly documents = inject(DocumentsService);
  private readonly employees = inject(EmployeeDataService);
  private readonly rights = inject(PersonRights);

  /** The hub offers the upload: by the tap on it the categories are here. */
  readonly loadOnHub$ = createEffect(() =>
    this.employees.onNavigatedToPersonHub().pipe(
      switchMap(({ payload }) => this.rights.wholeId(payload.id)),
      switchMap((employeeId) =>
        this.rights.has(employeeId, UPLOAD_DOCUMENT).pipe(
          take(1),
          filter(Boolean),
          mergeMap(() => [
            actions.getDocumentCategoryIfNotLoaded({ payload: { employeeId } }),
            actions.loadDocuments({ payload: { employeeId } }),
          ]),
        ),
      ),
    ),
  );
  readonly getCategoriesIfNotLoaded$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.getDocumentCategoryIfNotLoaded),
      concatLatestFrom(({ payload }) => this.store.select(selectDocumentCategoriesForEmployee(payload))),
      filter(([, entry]) => !entry?.loading && !entry?.categories),
      map(([{ payload }]) => actions.getDocumentCategory({ payload })),
    ),
  );
  readonly getCategories$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.getDocumentCategory),
      mergeMap(({ payload: { employeeId } }) =>
        this.documents.getCategories(employeeId).pipe(
          map((categories) => actions.getDocumentCategorySuccess({ payload: { employeeId, categories } })),
          catchError((error: unknown) => of(actions.getDocumentCategoryFail({ payload: { employeeId, error } }))),
        ),
      ),
    ),
  );
  readonly loadDocuments$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadDocuments),
      newestOfEach(
        ({ payload }) => payload.employeeId,
        ({ payload: { employeeId } }) =>
          this.documents.getDocuments(employeeId).pipe(
            map((documents) => actions.loadDocumentsSuccess({ payload: { employeeId, documents } })),
            catchError((error: unknown) => of(actions.loadDocumentsFail({ payload: { employeeId, error } }))),
          ),
      ),
    ),
  );
}
