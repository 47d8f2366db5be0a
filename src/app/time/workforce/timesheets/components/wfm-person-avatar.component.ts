import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectEmployee } from '../../../../core/employee-data/employee-data.selectors';
import { PersonAvatarComponent } from '../../../../ui-kit/person-avatar/person-avatar.component';
import { WfmComponentsHelper } from './wfm-components-helper';

/** What the workforce product knows of a person. */
export interface WfmEmployee {
  /** Leads to the person's record in the HR product. */
  readonly eeId: string;
  readonly firstName?: string | null;
  readonly preferredFirstName?: string | null;
  readonly lastName?: string | null;
}

const initial = (name: string | null | undefined): string => (name ?? '').charAt(0).toUpperCase();
export const wfmInitials = ({ preferredFirstName, firstName, lastName }: Omit<WfmEmployee, 'eeId'>): string =>
  initial(preferredFirstName || firstName) + initial(lastName);

/** The face of an employee of the workforce product: the photo comes with the person's record in the HR product. */
@Component({
  selector: 'wfm-person-avatar',
  imports: [PersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (record(); as employee) {
      <pxa-person-avatar size="s" [employee]="employee" [initials]="initials()" />
    } @else {
      <pxa-person-avatar size="s" [initials]="initials()" />
    }
  `,
})
export class WfmPersonAvatarComponent {
  private readonly store = inject(Store);
  private readonly helper = inject(WfmComponentsHelper);

  readonly employee = input<WfmEmployee | null>();

  protected readonly initials = computed(() => wfmInitials(this.employee() ?? {}));
  private readonly eeId = computed(() => this.employee()?.eeId);
  protected readonly record = computed(() => {
    const eeId = this.eeId();
    return eeId ? this.store.selectSignal(selectEmployee(eeId))() : undefined;
  });

  constructor() {
    effect(() => {
      const eeId = this.eeId();
      if (eeId && !this.record()) untracked(() => this.helper.loadWfmLoadPxEmployee(eeId));
    });
  }
}
