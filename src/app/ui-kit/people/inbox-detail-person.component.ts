import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { PersonAvatarComponent } from '../person-avatar/person-avatar.component';
import { InitialsPipe } from '../pipes/text.pipes';
import { RowComponent } from '../rows/row.component';

/** Somebody who has to do with an item: a row of a list, which can be tapped when the person is known. */
@Component({
  selector: 'pxa-inbox-detail-person',
  imports: [InitialsPipe, PersonAvatarComponent, RowComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (employeeId()) {
      <button pxaRow type="button" (click)="personClicked.emit()">
        <pxa-person-avatar rowIcon size="s" [employeeId]="employeeId()" [initials]="name() | pxaInitials" />
        {{ name() }} <span rowLine>{{ label() }}</span>
        @if (subLabel(); as text) {
          <span rowLine class="sub-label">{{ text }}</span>
        }
      </button>
    } @else {
      <div pxaRow>
        <pxa-person-avatar rowIcon size="s" [initials]="name() | pxaInitials" />
        {{ name() }} <span rowLine>{{ label() }}</span>
        @if (subLabel(); as text) {
          <span rowLine class="sub-label">{{ text }}</span>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    pxa-person-avatar {
      width: auto;
    }
    .sub-label {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class InboxDetailPersonComponent {
  readonly name = input<string | null>();
  readonly label = input<string | null>();
  readonly subLabel = input<string | null>();
  readonly employeeId = input<string | null>();
  readonly personClicked = output();
}
