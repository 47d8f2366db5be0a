/*
 * Shows a prompt, with its number if it has one, above a text area that marks flagged words, and
 * plugs the pair into Angular forms as one control. The text lives in a single signal: the form
 * writes it through writeValue, and the user's edits come in through handleOnChange, which stores
 * them and passes them on to the form. The flagged words and the tenant's switches arrive as
 * inputs, so screening the text is left to whoever uses the component.
 */
import { ChangeDetectionStrategy, Component, forwardRef, input, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { InterpolationValues } from '../../performance/performance.model';
import { PerformancePipesModule } from '../../performance/performance.pipes';
import { PerformanceTenantConfig, ToxicWords } from './toxic-words.service';

/** A question that is answered in words. */
@Component({
  selector: 'pxa-long-text',
  imports: [PerformancePipesModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => LongTextComponent), multi: true }],
  template: `
    <h3 [id]="questionId">
      @if (questionNumber(); as number) {
        {{ number }}.
      }
      {{ promptContent() | performanceInterpolation: interpolationValues() }}
    </h3>
    <orvo-text-area-highlight
      [value]="value()"
      [labelledBy]="questionId"
      [label]="'mobile.perf.feedback.longTextQuestionPromptLabel' | transloco"
      [error]="isMissing()"
      [newFlaggedWords]="flaggedWords()"
      [blockEnabled]="!!tenantConfig()?.blockEnabled"
      [warnEnabled]="!!tenantConfig()?.warnEnabled"
      [maxChars]="maxChars"
      [lengthNotice]="'mobile.perf.feedback.notice.length' | transloco"
      [blockNotice]="'mobile.perf.feedback.notice.block' | transloco"
      [warnNotice]="'mobile.perf.feedback.notice.warn' | transloco"
      (handleOnChange)="handleOnChange($event)"
    />
  `,
  styleUrl: '../shared/question.css',
})
export class LongTextComponent implements ControlValueAccessor {
  readonly flaggedWords = input<ToxicWords | null>();
  readonly interpolationValues = input<InterpolationValues>();
  readonly promptContent = input('');
  readonly questionNumber = input<number>();
  readonly tenantConfig = input<PerformanceTenantConfig | null>();
  readonly isMissing = input(false);

  /**
   * Random for each instance, so that several questions on one page don't share an id. The heading
   * carries it and the text area gets it as its label.
   */
  protected readonly questionId = `pxa-question-${crypto.randomUUID()}`;
  protected readonly maxChars = MAX_CHARS;
  protected readonly value = signal('');
  /**
   * Does nothing until the form registers its callback.
   */
  private tellControl: (value: string) => void = () => undefined;

  writeValue(value: string | null | undefined): void {
    // Null empties the text, while undefined leaves what is there.
    if (value !== undefined) this.value.set(value ?? '');
  }
  registerOnChange(tellControl: (value: string) => void): void {
    this.tellControl = tellControl;
  }
  registerOnTouched(): void {
    // nothing here depends on it
  }

  protected handleOnChange(event: Event): void {
    // The text area sends a custom event whose detail is the whole text. The cast isn't checked at
    // run time.
    const text = (event as CustomEvent<string>).detail;
    this.value.set(text);
    this.tellControl(text);
  }
}

/** The longest answer that the service takes. */
export const MAX_CHARS = 4000;
