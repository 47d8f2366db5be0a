/*
 * Shows five selects, of which the employee type alone is bound to a form control. The option
 * lists are fixed when the component is created, and what is picked in the other four selects
 * doesn't reach the form group. The submit button is hidden, and nothing here handles a submit.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/**
 * Numbers the names by position: options('Home', 'Mobile') gives the ids 0 and 1. The id is only
 * the loop's key; the select's value is the name.
 */
const options = (...names: readonly string[]) => names.map((name, id) => ({ id, name }));

@Component({
  selector: 'pxa-employee-type-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [hideSubmitButton]="true" title="Employee Type" subtitle="Recipe Example">
      <form [formGroup]="form">
        <orvo-input-container block>
          <orvo-label>Employee type</orvo-label>
          <orvo-select header="Employee type" [formControlName]="fields.eeType">
            @for (option of employeeTypes; track option.id) {
              <orvo-select-option [value]="option.name" [label]="option.name" />
            }
          </orvo-select>
        </orvo-input-container>
        @for (list of lists; track list.label) {
          <orvo-input-container block>
            <orvo-label>{{ list.label }}</orvo-label>
            <orvo-select [header]="list.label">
              @for (option of list.options; track option.id) {
                <orvo-select-option [value]="option.name" [label]="option.name" />
              }
            </orvo-select>
          </orvo-input-container>
        }
      </form>
    </pxa-form>
  `,
})
export class EmployeeTypeFormModal {
  /**
   * Has to stand above `form`, whose initializer reads the control's name from here.
   */
  protected readonly fields = { eeType: 'eeType' };
  protected readonly employeeTypes = options('Part-time', 'Full-time', 'Temp');
  protected readonly lists = [
    { label: 'Hire type', options: options('New Hire', 'Rehire', 'Promotion') },
    { label: 'Phone type', options: options('Home', 'Mobile', 'Work') },
    { label: 'Office', options: options('Northlake', 'Harbor Point') },
    { label: 'Country', options: options('United States', 'Canada') },
  ];
  /**
   * With updateOn 'blur' the control takes a value when its field loses focus, not at the moment
   * of the pick.
   */
  protected readonly form = new FormGroup({ [this.fields.eeType]: new FormControl('') }, { updateOn: 'blur' });
}
