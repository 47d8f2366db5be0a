import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { switchMap } from 'rxjs';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { SmartPendingItemsBannerComponent } from '../../ui-kit/changes/smart-pending-items-banner.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleConstants } from '../people-constants';
import { UPLOAD_DOCUMENT } from './document-rights';
import { documentUploadActions, selectDocuments } from './document-upload.state';
import { EmployeeDocument, categoryLabel } from './documents.model';

/** On a person's profile: the papers in the record, by title and category. */
@Component({
  selector: 'pelx-document-view-container',
  imports: [SmartPendingItemsBannerComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (mayUpload()) {
      <pxa-section>
        <pxa-section-heading [label]="'mobile.people.documents' | transloco" />
        <pxa-smart-pending-items-banner
          *pxaRequiredFlags="viewPendingWorkflowRequestsFlag"
          [employeeId]="id()"
          [jobCode]="jobCode"
        />
        <ng-container *pxaLoaded="documents(); retry: load; let known">
          @if (known.length > 0) {
            <ul pxaRows>
              @for (document of known; track document.id) {
                <li>
                  <div pxaRow>
                    {{ document.title }} <span rowLine>{{ categoryOf(document) }}</span>
                  </div>
                </li>
              }
            </ul>
          } @else {
            <pxa-list-placeholder kind="empty">{{ 'mobile.people.document.none' | transloco }}</pxa-list-placeholder>
          }
        </ng-container>
      </pxa-section>
    }
  `,
  styles: `
    pxa-smart-pending-items-banner {
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side) 0;
    }
  `,
})
export class DocumentViewContainerComponent {
  private readonly store = inject(Store);
  private readonly rights = inject(PersonRights);

  /** The whole id. */
  readonly id = input.required<string>();

  protected readonly jobCode = PeopleConstants.Documents;
  protected readonly viewPendingWorkflowRequestsFlag = flag.INBOX_COUNTS_PELLIX;
  protected readonly mayUpload = toSignal(
    toObservable(this.id).pipe(switchMap((id) => this.rights.has(id, UPLOAD_DOCUMENT))),
  );
  protected readonly documents = computed(() => this.store.selectSignal(selectDocuments({ employeeId: this.id() }))());

  protected readonly load = (): void =>
    this.store.dispatch(documentUploadActions.loadDocuments({ payload: { employeeId: this.id() } }));

  protected categoryOf({ category }: EmployeeDocument): string {
    return category ? categoryLabel(category) : '';
  }
}
