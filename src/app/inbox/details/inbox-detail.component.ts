import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { InboxChange, InboxItemDetails } from '../../core/changes/inbox-item';
import { ShownTexts } from '../../core/text/shown-texts';
import { MessageDialogService } from '../../ui-kit/dialogs/message-dialog.service';
import { InboxDetailPersonComponent } from '../../ui-kit/people/inbox-detail-person.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InboxApproverActivitySectionComponent } from './approver-activity.component';
import { PICTURE_JOB } from './change-state';
import { InboxDetailChangeComponent } from './inbox-detail-change.component';
import { InboxDetailWarningsComponent } from './inbox-detail-warnings.component';

/** What a request is about: whom, what changes, who has said what. */
@Component({
  selector: 'pxa-inbox-detail',
  imports: [
    InboxApproverActivitySectionComponent,
    InboxDetailChangeComponent,
    InboxDetailPersonComponent,
    InboxDetailWarningsComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-infinite-list
      lblErrorToken="mobile.inbox.detailsError"
      lblEmptyToken="mobile.inbox.detailsError"
      [items]="!!itemDetails()"
      [loading]="isLoading()"
      [error]="isError()"
      (reload)="reload.emit()"
      (refreshData)="reload.emit()"
    >
      @if (itemDetails(); as item) {
        @if (bannerText(); as text) {
          <orvo-banner type="warning">{{ text }}</orvo-banner>
        }
        <ul pxaRows>
          <li>
            <pxa-inbox-detail-person
              [name]="item.forEmployeeName"
              [label]="'pellix.For' | transloco"
              [employeeId]="item.forEmployeeId"
              (personClicked)="personClicked.emit(item.forEmployeeId!)"
            />
          </li>
          @if (item.byEmployeeId && item.byEmployeeId !== item.forEmployeeId) {
            <li>
              <pxa-inbox-detail-person
                [name]="item.byEmployeeName"
                [label]="'mobile.inbox.requestedBy' | transloco"
                [employeeId]="item.byEmployeeId"
                (personClicked)="personClicked.emit(item.byEmployeeId!)"
              />
            </li>
          }
          <li>
            <div pxaRow data-automation="inbox-request-type">
              {{ item.description }} <span rowLine>{{ 'mobile.inbox.requestType' | transloco }}</span>
            </div>
          </li>
          @if (item.initiatorComments; as comments) {
            <li>
              <button pxaRow type="button" aria-haspopup="dialog" (click)="showComments(comments)">
                <span class="comments">{{ comments }}</span>
                <span rowLine>{{ 'pellix.InitiatorComments' | transloco }}</span>
              </button>
            </li>
          }
        </ul>

        @if (item.warnings?.length) {
          <pxa-inbox-detail-warnings [warnings]="item.warnings!" />
        }
        <pxa-inbox-approver-activity-section [currentApprovers]="item.currentApprovers" [history]="item.history" />

        @for (group of shownGroups(); track $index) {
          <pxa-section-heading [label]="group.name" />
          <ul pxaRows>
            @for (change of group.changes; track change.id) {
              <li>
                <pxa-inbox-detail-change
                  [name]="change.name"
                  [oldValue]="change.oldValue"
                  [newValue]="change.newValue"
                  [fieldId]="change.id"
                  [fieldType]="change.type"
                  [fieldStatus]="change.status"
                  [itemDetails]="item"
                  (errorOnChange)="bannerText.set($event)"
                />
              </li>
            }
          </ul>
        }
        @if (hasUnchanged()) {
          <div class="switch">
            <orvo-button emphasis="low" (click)="showsUnchanged.set(!showsUnchanged())">{{
              (showsUnchanged() ? 'mobile.inbox.hideUnchanged' : 'mobile.inbox.showUnchanged') | transloco
            }}</orvo-button>
          </div>
        }
      }
    </pxa-infinite-list>
  `,
  styles: `
    .comments {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    .switch {
      display: flex;
      justify-content: center;
      padding: var(--orvo_sys_space_l);
    }
    orvo-banner {
      display: block;
      margin: var(--orvo_sys_space_s) var(--orvo_sys_page_side);
    }
  `,
})
export class InboxDetailComponent {
  private readonly texts = inject(ShownTexts);
  private readonly dialog = inject(MessageDialogService);

  readonly itemDetails = input<InboxItemDetails | null>();
  readonly isLoading = input(false);
  readonly isError = input<unknown>();
  readonly reload = output();
  /** The id of the employee. */
  readonly personClicked = output<string>();

  protected readonly showsUnchanged = signal(false);
  /** What it tells is about one item, as it was loaded. */
  protected readonly bannerText = linkedSignal({ source: this.itemDetails, computation: () => '' });
  private readonly groups = computed(() => this.itemDetails()?.changeGroups ?? []);
  protected readonly shownGroups = computed(() =>
    this.groups()
      .map(({ name, changes }) => ({ name, changes: this.showsUnchanged() ? changes : changes.filter(hasChanged) }))
      .filter(({ changes }) => changes.length > 0),
  );
  protected readonly hasUnchanged = computed(
    () =>
      this.itemDetails()?.jobCode !== PICTURE_JOB &&
      this.groups().some(({ changes }) => changes.some((change) => !hasChanged(change))),
  );

  protected showComments(comments: string): void {
    void this.dialog.show(comments, this.texts.translate('pellix.InitiatorComments'));
  }
}

const hasChanged = ({ type, oldValue, newValue }: InboxChange): boolean =>
  type === 'Photo' || (oldValue ?? '') !== (newValue ?? '');
