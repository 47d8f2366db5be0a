import { Directive, input } from '@angular/core';
import { FormGroup } from '@angular/forms';

/** A form hands itself to whoever shows it. */
@Directive()
export abstract class RecipeForm {
  readonly onSubmit = input<(form: FormGroup) => void>();
  protected abstract readonly form: FormGroup;

  protected handleSubmit(): void {
    this.onSubmit()?.(this.form);
  }

  /** For fields that bring a message of their own. */
  protected isWrong(name: string): boolean {
    const control = this.form.get(name);
    return !!control?.dirty && control.invalid;
  }
}
