import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { InboxApprover, InboxHistoryEntry } from '../../core/changes/inbox-item';
import { formatDate } from '../../core/dates/date-format';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { ProfileNavigationService } from '../../core/employee-data/people/profile-navigation.service';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { MessageDialogService } from '../../ui-kit/dialogs/message-dialog.service';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { InboxDetailPersonComponent } from '../../ui-kit/people/inbox-detail-person.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { InboxStatusLabelKeys } from './inbox-action-texts';

interface ApproverRow {
  readonly name: string;
  readonly label: string;
  readonly subLabel?: string | null;
  readonly eeid?: string | null;
}

/** More of them stand behind a button. */
const SHOWN_AT_FIRST = 2;

/** Whose turn it is, and who has decided what so far. */
@Component({
  selector: 'pxa-inbox-approver-activity-section',
  imports: [InboxDetailPersonComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (rows().length > 0) {
      <pxa-section-heading [label]="'mobile.inbox.approverActivity' | transloco" [actions]="actions()" />
      <ul pxaRows>
        @for (row of shownRows(); track $index) {
          <li>
            <pxa-inbox-detail-person
              [name]="row.name"
              [label]="row.label"
              [subLabel]="row.subLabel"
              [employeeId]="row.eeid"
              (personClicked)="open(row)"
            />
          </li>
        }
      </ul>
    }
  `,
})
export class InboxApproverActivitySectionComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly dialog = inject(MessageDialogService);
  private readonly profiles = inject(ProfileNavigationService);
  private readonly myId = toSignal(inject(MyselfDataService).getMyDefaultId());

  readonly currentApprovers = input<readonly InboxApprover[] | null>();
  readonly history = input<readonly InboxHistoryEntry[] | null>();

  private readonly viewsAll = signal(false);
  protected readonly rows = computed((): readonly ApproverRow[] => {
    const [approvers, history] = [this.currentApprovers(), this.history()];
    if (!approvers || !history) return [];
    return [...this.currentRow(approvers), ...this.historyRows(history)];
  });
  protected readonly shownRows = computed(() => (this.viewsAll() ? this.rows() : this.rows().slice(0, SHOWN_AT_FIRST)));
  protected readonly actions = computed((): readonly PageAction[] =>
    this.rows().length > SHOWN_AT_FIRST
      ? [
          {
            label: { translationKey: this.viewsAll() ? 'pellix.less' : 'pellix.ViewAll' },
            isPrimary: true,
            handler: () => this.viewsAll.update((all) => !all),
          },
        ]
      : [],
  );

  protected open({ name, label, subLabel, eeid }: ApproverRow): void {
    const myId = this.myId();
    if (subLabel) void this.dialog.show(subLabel, name, label);
    else if (eeid && myId) this.profiles.navigateToProfileIfPermitted(myId, eeid);
  }

  private currentRow(approvers: readonly InboxApprover[]): ApproverRow[] {
    const label = this.texts.translate('pellix.PendingApproval');
    const [only, ...others] = approvers;
    if (!only) return [];
    // several decide together: there is no one to open
    if (others.length > 0) return [{ name: this.texts.translate('pellix.MulitpleApprovers'), label }];
    return [{ name: only.name, label, eeid: only.employeeId }];
  }

  private historyRows(history: readonly InboxHistoryEntry[]): ApproverRow[] {
    return [...history]
      .sort((one, other) => Date.parse(other.date) - Date.parse(one.date))
      .map(({ action, date, name, comments, eeid }) => {
        const key = InboxStatusLabelKeys[action.code];
        const subLabel = key ? this.texts.translate(key) : action.name;
        const label = this.texts.translate('mobile.inbox.personSubLabel', {
          subLabel,
          date: formatDate(date, this.language()),
        });
        return { name, label, subLabel: comments, eeid };
      });
  }
}
