import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { DateText } from '../../core/dates/time-kinds';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** A request in the list: whom it is about, and what it asks for. */
@Component({
  selector: 'pxa-standard-inbox-list-item',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      pxaRow
      type="button"
      data-automation="inbox-item"
      [class.chosen]="color() === 'light'"
      [attr.aria-current]="color() === 'light' || null"
      (click)="itemClicked.emit()"
    >
      <pxa-person-avatar rowIcon size="s" [employeeId]="eeid()" [initials]="employeeName() | pxaInitials" />
      {{ employeeName() }} <span rowValue>{{ modified() | pxaDate }}</span>
      <span rowLine>{{ description() }}</span>
    </button>
  `,
  styleUrl: './inbox-row.css',
})
export class StandardInboxListItemComponent {
  readonly eeid = input<string>();
  readonly employeeName = input<string>();
  readonly description = input<string>();
  readonly modified = input<DateText>();
  /** "light" for the item that is open beside the list. */
  readonly color = input<string | null>();
  readonly itemClicked = output();
}
