import { ChangeDetectionStrategy, Component, ElementRef, booleanAttribute, input, viewChild } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TextValueAccessor } from '../../elements/text-value-accessor';
import { OrvoInput } from '../../../ds/orvo-input';
import { OrvoInputContainer } from '../../../ds/orvo-input-container';
import { OrvoLabel } from '../../../ds/orvo-label';
import { FormItemComponent } from './form-item.component';

/**
 * A line of text in a form: its label above, the message that the form has for it below.
 *
 *     <pxa-text-field required [control]="form.controls.city" [label]="'pellix.City' | transloco" [maxlength]="30" />
 */
@Component({
  selector: 'pxa-text-field',
  imports: [FormItemComponent, OrvoInput, OrvoInputContainer, OrvoLabel, ReactiveFormsModule, TextValueAccessor],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form-item>
      <orvo-input-container block noBottomMargin>
        <orvo-label>{{ label() }}</orvo-label>
        <orvo-input
          #field
          [autocapitalize]="autocapitalize()"
          [autocomplete]="autocomplete()"
          [formControl]="control()"
          [inputmode]="inputmode()"
          [maxlength]="maxlength()"
          [required]="required()"
          [type]="type()"
          (input)="tidyWhileTyping()"
          (focusin)="entered = text()"
          (focusout)="leave()"
        />
      </orvo-input-container>
    </pxa-form-item>
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class TextFieldComponent {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- a form may hold null or not
  readonly control = input.required<FormControl<any>>();
  /** Translated. */
  readonly label = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly type = input<'text' | 'tel' | 'email' | 'password'>('text');
  readonly inputmode = input<string>();
  readonly autocapitalize = input('');
  readonly autocomplete = input('off');
  readonly maxlength = input<number | ''>('');
  /** How the control holds what was typed, as for phone numbers. */
  readonly normalize = input<(text: string) => string>();

  private readonly field = viewChild.required<ElementRef<HTMLOrvoInputElement>>('field');

  protected entered = '';

  /**
   * Who corrects something in the middle must not be thrown to the end. Browsers fill in several fields at once, also those
   * without the focus. What the form itself puts in stays: a number keeps its "+" when only its country changes.
   */
  protected tidyWhileTyping(): void {
    const native = this.field().nativeElement.querySelector('input');
    if (native?.selectionStart === native?.value.length) this.tidy();
  }

  /** Who has only looked at what is stored hasn't changed it. */
  protected leave(): void {
    if (this.text() !== this.entered) this.tidy();
  }

  protected text(): string {
    return this.field().nativeElement.value ?? '';
  }

  private tidy(): void {
    const normalize = this.normalize();
    if (!normalize) return;
    const typed = this.text();
    const [text, control] = [normalize(typed), this.control()];
    // other fields follow whether there is a text at all, also before the user leaves this one
    if (text !== typed || !text !== !control.value) control.setValue(text);
  }
}
