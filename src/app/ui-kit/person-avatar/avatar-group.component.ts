import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { AvatarEmployee, PersonAvatarComponent } from './person-avatar.component';

const MOST_SHOWN = 8;

/** The first people of a group side by side, and how many more there are. */
@Component({
  selector: 'pxa-avatar-group',
  imports: [PersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" (click)="clickedGroup.emit($event)">
      @for (employee of shown(); track employee.id) {
        <pxa-person-avatar size="s" [employee]="employee" />
      }
      @if (more() > 0) {
        <span class="more">+{{ more() }}</span>
      }
    </button>
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      min-height: var(--orvo_sys_touch_target);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: var(--orvo_sys_type_label);
      cursor: pointer;
    }
    pxa-person-avatar + pxa-person-avatar {
      margin-inline-start: -0.5rem;
    }
    .more {
      margin-inline-start: var(--orvo_sys_space_s);
    }
  `,
})
export class AvatarGroupComponent {
  readonly employees = input<readonly AvatarEmployee[]>([]);
  /** How many people the group stands for. */
  readonly totalCount = input<number>();
  readonly clickedGroup = output<Event>();

  protected readonly shown = computed(() => this.employees().slice(0, MOST_SHOWN));
  protected readonly more = computed(() => Math.max(0, (this.totalCount() ?? 0) - MOST_SHOWN));
}
