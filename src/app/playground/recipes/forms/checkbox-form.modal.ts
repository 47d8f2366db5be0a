/*
 * A form with two checkbox groups and two single checkboxes. The single ones are tied to their
 * controls by formControlName; the groups are not, so choose carries their events over into the
 * controls. The control of a group holds entries with their checked state, not just the chosen
 * ones, and its validator looks for at least one that is checked. Submitting and the test for
 * showing an error come from RecipeForm.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { AbstractControl, FormControl, FormGroup, ValidationErrors } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { RecipeForm } from './recipe-form';

interface CheckboxEntry {
  readonly label: string;
  readonly checked: boolean;
  readonly identifier: string;
}

/**
 * Unchecked unless told otherwise: entry('nuts', 'Nuts') gives the label Nuts, checked false and
 * the identifier nuts.
 */
const entry = (identifier: string, label: string, checked = false): CheckboxEntry => ({ label, checked, identifier });

/** Nothing chosen counts as no answer. */
const checkboxGroupValidator = ({ value }: AbstractControl<readonly CheckboxEntry[]>): ValidationErrors | null =>
  value.some(({ checked }) => checked) ? null : { required: true };

@Component({
  selector: 'pxa-checkbox-form-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form title="Checkbox Microform" subtitle="Recipe Example">
      <form [formGroup]="form" (ngSubmit)="handleSubmit()">
        @for (group of groups; track group.name) {
          <orvo-checkbox-group
            errorText="Choose at least one."
            [label]="group.label"
            [error]="isWrong(group.name)"
            (orvoOnChecked)="choose(group.name, $any($event))"
          >
            @for (option of group.options; track option.identifier) {
              <orvo-checkbox [value]="option.identifier" [checked]="option.checked">{{ option.label }}</orvo-checkbox>
            }
          </orvo-checkbox-group>
        }
        <h3>On their own</h3>
        <orvo-checkbox formControlName="soloCheckbox">Solo checkbox</orvo-checkbox>
        <orvo-checkbox formControlName="soloCheckbox2">Solo checkbox, checked</orvo-checkbox>
      </form>
    </pxa-form>
  `,
  styles: `
    orvo-checkbox {
      display: flex;
    }
  `,
})
export class CheckboxFormModal extends RecipeForm {
  /**
   * The first group starts without entries and so fails its validator; the second starts valid,
   * with options 1 and 3 checked. Because of nonNullable a reset returns to these values and not
   * to null, on which the validator's call of some would throw.
   */
  protected readonly form = new FormGroup({
    foodAllergies: new FormControl<readonly CheckboxEntry[]>([], {
      nonNullable: true,
      validators: checkboxGroupValidator,
    }),
    checkboxGroup2: new FormControl<readonly CheckboxEntry[]>(
      [entry('opt1', 'Option 1', true), entry('opt2', 'Option 2'), entry('opt3', 'Option 3', true)],
      { nonNullable: true, validators: checkboxGroupValidator },
    ),
    soloCheckbox: new FormControl(false),
    soloCheckbox2: new FormControl(true),
  });
  /**
   * Has to stand below form, whose start value it reads. The options are read once and don't
   * follow later choices. Each name has to match a key of the form, because choose finds the
   * control by it.
   */
  protected readonly groups = [
    {
      name: 'foodAllergies',
      label: 'Food allergies',
      options: [entry('nuts', 'Nuts'), entry('milk', 'Milk'), entry('none', 'None')],
    },
    { name: 'checkboxGroup2', label: 'Options', options: this.form.controls.checkboxGroup2.value },
  ];

  protected choose(
    name: string,
    { detail }: CustomEvent<readonly { label: string; checked: boolean; value: string }[]>,
  ): void {
    // An unknown name gives null, and then both calls below are skipped.
    const control = this.form.get(name);
    // The event's value becomes the identifier: Milk with the value milk and checked true turns
    // into entry('milk', 'Milk', true). The former list is replaced as a whole, and setValue runs
    // the validator again.
    control?.setValue(detail.map(({ label, checked, value }) => entry(value, label, checked)));
    // Setting a value from code leaves a control pristine, so the change by the user has to be
    // marked here.
    control?.markAsDirty();
  }
}
