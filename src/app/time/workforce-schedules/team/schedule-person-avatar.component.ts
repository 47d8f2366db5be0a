import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { WfmPersonAvatarComponent } from '../../../../wfm-timesheets';

/** The face of somebody whom the schedule knows by one name only. */
@Component({
  selector: 'wfm-schedule-person-avatar',
  imports: [WfmPersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<wfm-person-avatar [employee]="employee()" />`,
})
export class SchedulePersonAvatarComponent {
  readonly eeId = input.required<string>();
  readonly name = input.required<string>();

  protected readonly employee = computed(() => {
    const names = this.name().split(' ');
    return { eeId: this.eeId(), firstName: names[0], lastName: names.length > 1 ? names.at(-1) : null };
  });
}
