import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  Observable,
  combineLatest,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  shareReplay,
  startWith,
  switchMap,
} from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { whileOnPage } from '../../core/navigation/shown-page';
import { ExceptionAlertService } from '../../core/overlays/exception-alert.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PersonAction, PersonActionProvider } from '../../core/pages/person-links';
import { AnalyticsAgentService } from '../../platform';
import { UPLOAD_DOCUMENT } from './document-rights';
import { documentUploadActions, selectDocumentCategoriesForEmployee } from './document-upload.state';
import { AddDocumentModal } from './documents.model';

/** Offers to put a document into a person's record. */
@Injectable({ providedIn: 'root' })
export class DocumentUploadActionProvider implements PersonActionProvider {
  private readonly store = inject(Store);
  private readonly flags = inject(FeatureFlagsService);
  private readonly rights = inject(PersonRights);
  private readonly myself = inject(MyselfDataService);
  private readonly dialogs = inject(FormDialogs);
  private readonly alerts = inject(ExceptionAlertService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly whileOnPage = whileOnPage();

  getActions(employeeId: string): Observable<readonly PersonAction[]> {
    const product$ = this.myself
      .isMyself(employeeId)
      .pipe(
        switchMap((isMyself) =>
          this.flags.isOn(isMyself ? flag.CORE_DOCUMENT_UPLOAD : flag.CORE_DOCUMENT_UPLOAD_ADM_MSS),
        ),
      );
    return combineLatest([product$, this.rights.has(employeeId, UPLOAD_DOCUMENT)]).pipe(
      map((answers) => answers.every(Boolean)),
      startWith(false),
      distinctUntilChanged(),
      map((isOffered) => (isOffered ? [this.actionFor(employeeId)] : [])),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  /** The categories come with the hub; from elsewhere, or after a failure, they are asked for now. */
  showDocumentUploadModal(employeeId: string): void {
    this.store.dispatch(documentUploadActions.getDocumentCategoryIfNotLoaded({ payload: { employeeId } }));
    const known$ = this.store.select(selectDocumentCategoriesForEmployee({ employeeId })).pipe(
      filter((entry) => !entry?.loading),
      this.whileOnPage,
    );
    void this.dialogs.open(
      async () => {
        const entry = await firstValueFrom(known$, { defaultValue: null });
        if (entry === null) return null;
        if (entry?.error) throw entry.error as Error;
        if (entry?.categories?.length) {
          return (await import('./document-upload-form-container.component')).DocumentUploadFormContainerComponent;
        }
        void this.alerts.showDetailedException('mobile.people.document.categories.error');
        return null;
      },
      { id: AddDocumentModal, componentProps: { id: employeeId, enableFilePicker: false } },
    );
  }

  private actionFor(employeeId: string): PersonAction {
    return {
      label: { translationKey: 'mobile.people.document.upload' },
      icon: 'document-text-outline',
      handler: () => {
        this.analytics.track({ eventName: 'Mobile - HR - Person action', properties: { action: 'Upload_Doc' } });
        this.showDocumentUploadModal(employeeId);
      },
    };
  }
}
