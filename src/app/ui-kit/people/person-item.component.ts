import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, TemplateRef, input } from '@angular/core';
import { Employee } from '../../core/employee-data/people/employee.model';
import { PersonAvatarComponent } from '../person-avatar/person-avatar.component';

/** Whom a page is about: face, name and what the page adds below. */
@Component({
  selector: 'pxa-person-item-component',
  imports: [NgTemplateOutlet, PersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-person-avatar aria-hidden="true" [employee]="employee()" />
    <div>
      <p class="name">{{ fullName() || employee()?.fullName }}</p>
      @if (additional(); as template) {
        <ng-container [ngTemplateOutlet]="template" />
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_m);
    }
    div {
      min-width: 0;
    }
    .name {
      margin: 0;
      font: var(--orvo_sys_type_row);
    }
  `,
})
export class PersonItemComponent {
  readonly employee = input<Pick<Employee, 'id' | 'fullName'> | null>();
  /** The name line, where it says more than the name. */
  readonly fullName = input<string | null>();
  readonly additional = input<TemplateRef<unknown> | null>();
}
