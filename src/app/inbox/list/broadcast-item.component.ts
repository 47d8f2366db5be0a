import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { DateText } from '../../core/dates/time-kinds';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** A message of the company in the list, with its first words. */
@Component({
  selector: 'pxa-community-broadcast-inbox-list-item',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      pxaRow
      type="button"
      data-automation="inbox-broadcast"
      [class.chosen]="color() === 'light'"
      [attr.aria-current]="color() === 'light' || null"
      (click)="itemClicked.emit()"
    >
      <orvo-icon rowIcon name="megaphone-outline" aria-hidden="true" />
      {{ subject() }} <span rowValue>{{ updatedDate() | pxaDate }}</span>
      <span rowLine class="body" [innerHTML]="body() | pxaSanitizeHtml: 'NO_HTML'"></span>
      @if (state(); as shown) {
        <span rowLine><pxa-status [status]="shown.look" [label]="shown.key | transloco" /></span>
      }
    </button>
  `,
  styleUrl: './inbox-row.css',
})
export class CommunityBroadcastInboxListItemComponent {
  readonly subject = input<string>();
  readonly body = input<string>();
  readonly updatedDate = input<DateText>();
  readonly acknowledgementRequested = input<boolean>();
  readonly acknowledged = input<boolean>();
  readonly dismissed = input<boolean>();
  readonly color = input<string | null>();
  readonly itemClicked = output();

  protected readonly state = computed(() => {
    if (this.acknowledgementRequested() && this.acknowledged())
      return { look: 'approved', key: 'mobile.broadcast.inbox.stateAcknowledged' } as const;
    if (this.dismissed()) return { look: 'cancelled', key: 'mobile.broadcast.inbox.stateArchived' } as const;
    return this.acknowledgementRequested()
      ? ({ look: 'pending', key: 'mobile.broadcast.inbox.stateRequested' } as const)
      : null;
  });
}
