/*
 * Shows a person's avatar from the employee record in the store, with initials derived from the
 * given name handed in beside it. It only reads the store and dispatches nothing.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectEmployee } from '../../../../core/employee-data/employee-data.selectors';
import { PersonAvatarComponent } from '../../../../ui-kit/person-avatar/person-avatar.component';
import { wfmInitials } from '../../timesheets/components/wfm-person-avatar.component';

/** The face of somebody whom the schedule knows by one name only. Its page loads the people: one may stand there often. */
@Component({
  selector: 'wfm-schedule-person-avatar',
  imports: [PersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<pxa-person-avatar size="s" [employee]="getEmployee()" [initials]="initials()" />`,
})
export class SchedulePersonAvatarComponent {
  private readonly store = inject(Store);

  readonly eeId = input.required<string>();
  readonly name = input.required<string>();

  /**
   * Yields a signal, not a record: a new eeId selects anew, while getEmployee reads the inner
   * signal and so follows later changes in the store.
   */
  private readonly record = computed(() => this.store.selectSignal(selectEmployee(this.eeId())));
  protected readonly getEmployee = computed(() => this.record()());
  protected readonly initials = computed(() => {
    // First and last word count: 'Ann Mary Lee' gives Ann and Lee, and 'Ann' alone has no last
    // name.
    const names = this.name().split(' ');
    return wfmInitials({ firstName: names[0], lastName: names.length > 1 ? names.at(-1) : null });
  });
}
