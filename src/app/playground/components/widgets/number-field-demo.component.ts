/*
 * Draws a projected field together with editors for its format options, buttons that send sample
 * values, and the control's value as JSON. It keeps no formats and writes to no control itself:
 * edits and button presses leave through outputs, the parent applies them, and the result returns
 * through the inputs and the control's own value stream.
 */
import { JsonPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { startWith, switchMap } from 'rxjs';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

export interface FormatOption {
  readonly key: string;
  readonly label: string;
  /**
   * With choices the option is edited in a select, without them in a free text input.
   */
  readonly choices?: readonly string[];
}
/**
 * From the key of an option to its text, such as locale to 'en-us'.
 */
export type FormatOptions = Readonly<Record<string, string>>;

/** Below a number field: how it writes its number, values to put into it, and what the form makes of them. */
@Component({
  selector: 'pxa-number-field-demo',
  imports: [JsonPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form-row><ng-content /></pxa-form-row>
    <pxa-form-row>
      @for (option of options(); track option.key) {
        <orvo-input-container noBottomMargin>
          <orvo-label>{{ option.label }}</orvo-label>
          @if (option.choices; as choices) {
            <orvo-select
              [header]="option.label"
              [value]="values()[option.key]"
              (orvoChange)="change(option.key, $any($event).detail.value)"
            >
              @for (choice of choices; track choice) {
                <orvo-select-option [value]="choice" [label]="choice" />
              }
            </orvo-select>
          } @else {
            <orvo-input [value]="values()[option.key]" (orvoChange)="change(option.key, $any($event).detail.value)" />
          }
        </orvo-input-container>
      }
    </pxa-form-row>
    <pxa-form-row>
      <orvo-button size="small" (click)="patched.emit(patchSample())">Patch {{ patchSample() }}</orvo-button>
      @for (sample of resetSamples(); track sample.label) {
        <orvo-button size="small" emphasis="mid" (click)="resetTo.emit(sample.value)">{{ sample.label }}</orvo-button>
      }
    </pxa-form-row>
    <pxa-form-row
      ><code>{{ { value: value() } | json }}</code></pxa-form-row
    >
  `,
  styles: `
    :host {
      display: block;
      margin-block-end: var(--orvo_sys_space_xxl);
    }
  `,
})
export class NumberFieldDemoComponent {
  readonly options = input.required<readonly FormatOption[]>();
  readonly values = input.required<FormatOptions>();
  readonly control = input.required<FormControl>();
  readonly patchSample = input.required<number>();
  readonly resetSample = input.required<number>();
  /** One option with its new text. */
  readonly optionChanged = output<FormatOptions>();
  readonly patched = output<number>();
  /**
   * Of unknown type because the samples include an empty text, null and undefined besides a
   * number.
   */
  readonly resetTo = output<unknown>();

  /**
   * A control reports only later changes, so startWith supplies the value it has now. switchMap
   * lets go of the old control when the input is given another one. The control passes through
   * toObservable because a required input cannot be read yet while the class is being constructed.
   */
  protected readonly value = toSignal(
    toObservable(this.control).pipe(switchMap((control) => control.valueChanges.pipe(startWith(control.value)))),
  );
  /**
   * The labels are the track keys in the template, so they have to differ. The empty text is
   * labelled with its quotes, for its button would otherwise be blank.
   */
  protected readonly resetSamples = computed(() => [
    { label: String(this.resetSample()), value: this.resetSample() },
    { label: "''", value: '' },
    { label: 'null', value: null },
    { label: 'undefined', value: undefined },
  ]);

  protected change(key: string, text: string): void {
    // An editor that reports the text it already shows causes no output. Otherwise only the
    // changed key is sent, as in { locale: 'de' }, and the parent has to merge it with the rest.
    if (text !== this.values()[key]) this.optionChanged.emit({ [key]: text });
  }
}
