/*
 * Shows an employee, given by `empName`, as an avatar or as a full name. Both components look the
 * name up with store selectors made for it, and the avatar derives its initials from the full name
 * that it finds.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { AvatarSize } from '../../../ui-kit/person-avatar/person-avatar.component';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { selectPxaEmployeeIdByEmpName, selectSelmoEmployeeFullName } from '../context/selmo-context.state';

/** "Okafor, Daniel" → "DO". */
export function initialsOf(fullName: string | null | undefined): string | null {
  // The family name comes first: "Okafor, Daniel" splits into "Okafor" and "Daniel". A name
  // without ", " counts as family name alone, so "Okafor" gives "O"; null or empty text ends as
  // null.
  const [family = '', given = ''] = (fullName ?? '').split(', ');
  return (given.charAt(0) + family.charAt(0)).toUpperCase() || null;
}

/** Somebody whom the time product knows by name: with the photo that HR has of them, if they are known there. */
@Component({
  selector: 'selmo-employee-avatar',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-person-avatar [employeeId]="employeeId()" [initials]="initials()" [size]="size()" [elevated]="elevated()" />
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
    }
  `,
})
export class SelmoEmployeeAvatarComponent {
  private readonly store = inject(Store);
  readonly empName = input<string | null>();
  readonly size = input<`${AvatarSize}`>();
  readonly elevated = input(false);

  /**
   * The selector depends on the name, so it is made inside `computed`: a new `empName` yields a
   * new signal, which the second pair of brackets reads. An employee without a match gets null.
   */
  protected readonly employeeId = computed(
    () => this.store.selectSignal(selectPxaEmployeeIdByEmpName({ empName: this.empName() }))() ?? null,
  );
  protected readonly initials = computed(() =>
    initialsOf(this.store.selectSignal(selectSelmoEmployeeFullName({ empName: this.empName() }))()),
  );
}

@Component({
  selector: 'selmo-employee-full-name',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `{{ fullName() }}`,
})
export class SelmoEmployeeFullNameComponent {
  private readonly store = inject(Store);
  readonly empName = input<string | null>();
  protected readonly fullName = computed(() =>
    this.store.selectSignal(selectSelmoEmployeeFullName({ empName: this.empName() }))(),
  );
}
