import {
  ChangeDetectionStrategy,
  Component,
  effect,
  forwardRef,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { numberFormatter } from '../../core/numbers/number-formatter';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { OrvoChip } from '../../../ds/orvo-chip';
import { OrvoChipGroup } from '../../../ds/orvo-chip-group';

export interface AmountInputShown {
  /** Whether the user needs a field for an amount of their own. */
  readonly boolean: boolean;
  readonly selectedIndex: number;
}

/** "Other" stands behind at most three amounts, and keeps this place also behind fewer. */
const OTHER = 3;

/** Amounts to choose with one tap. The form's control may have a field for any other amount beside it. */
@Component({
  selector: 'pxa-preset-amount-input',
  imports: [OrvoChip, OrvoChipGroup, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => PresetAmountInputComponent), multi: true }],
  // a form that misses the amount brings the focus here
  host: {
    '[attr.role]': "presetAmounts().length > 0 ? 'group' : null",
    '[attr.tabindex]': 'presetAmounts().length > 0 ? -1 : null',
    '[attr.aria-label]': "presetAmounts().length > 0 ? texts.translate('mobile.giving.donationAmount') : null",
  },
  template: `
    @if (presetAmounts().length > 0) {
      <orvo-chip-group fittedType="centered">
        @for (amount of presetAmounts().slice(0, other); track $index) {
          <orvo-chip [isDismissible]="false" [selected]="isSelected($index)" (click)="selectPresetAmount($index)">{{
            textOf(amount)
          }}</orvo-chip>
        }
        <orvo-chip [isDismissible]="false" [selected]="shouldShowAmountInput()" (click)="selectOther()">{{
          'pellix.Other' | transloco
        }}</orvo-chip>
      </orvo-chip-group>
    }
  `,
  styles: `
    :host {
      display: block;
      /* what is wrong stands below */
      scroll-margin-bottom: 4rem;
    }
    orvo-chip-group {
      margin-bottom: var(--orvo_sys_space_s);
    }
  `,
})
export class PresetAmountInputComponent implements ControlValueAccessor {
  protected readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly presetAmounts = input<readonly number[]>([]);
  readonly showingAmountInput = output<AmountInputShown>();

  protected readonly other = OTHER;
  private readonly selectedIndex = signal(-1);
  private value: number | null = null;
  private tellControl: (value: number | null) => void = () => undefined;

  constructor() {
    effect(() => {
      const amounts = this.presetAmounts();
      untracked(() => {
        const chosen = this.selectedIndex();
        // newer amounts mustn't mark one that wasn't chosen: what was chosen is now the user's own
        if (chosen >= 0 && chosen < OTHER && amounts[chosen] !== this.value) this.selectedIndex.set(OTHER);
        this.tellWhatShows();
      });
    });
  }

  writeValue(value: number | null): void {
    this.value = value;
  }
  registerOnChange(tellControl: (value: number | null) => void): void {
    this.tellControl = tellControl;
  }
  registerOnTouched(): void {
    // choosing is no visit: a message about a missing amount would come too early
  }

  protected selectPresetAmount(index: number): void {
    this.selectedIndex.set(index);
    this.tellWhatShows();
    this.value = this.presetAmounts()[index] ?? null;
    this.tellControl(this.value);
  }

  /** The control keeps its amount, for the user to change. */
  protected selectOther(): void {
    this.selectedIndex.set(OTHER);
    this.value = null;
    this.tellWhatShows();
  }

  protected isSelected(index: number): boolean {
    return index === this.selectedIndex();
  }

  protected shouldShowAmountInput(): boolean {
    return this.selectedIndex() === OTHER || this.presetAmounts().length === 0;
  }

  /** Cents only where there are any. */
  protected textOf(amount: number): string {
    const minimumFractionDigits = Number.isInteger(amount) ? 0 : 2;
    return numberFormatter(this.language(), { style: 'currency', currency: 'USD', minimumFractionDigits }).format(
      amount,
    );
  }

  private tellWhatShows(): void {
    this.showingAmountInput.emit({ boolean: this.shouldShowAmountInput(), selectedIndex: this.selectedIndex() });
  }
}
