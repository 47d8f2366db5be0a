import { ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';
import { OrvoChip } from '../../../ds/orvo-chip';
import { OrvoChipGroup } from '../../../ds/orvo-chip-group';
import { OrvoLabel } from '../../../ds/orvo-label';
import { LocalizedString } from '../../core/text/localized-string';
import { LocalizedStringDirective } from '../text/localized-string.directive';

export interface Chip {
  readonly label: LocalizedString;
  /** Several chips may share a value: dismissing one takes them all away. */
  readonly value: unknown;
}

/** A row of dismissible chips that the page builds itself. */
@Component({
  selector: 'pxa-chip-bar',
  imports: [LocalizedStringDirective, OrvoChip, OrvoChipGroup, OrvoLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-chip-group>
      @for (chip of shown(); track chip) {
        <orvo-chip [isDismissible]="true" (orvoOnDismiss)="dismiss(chip)">
          <orvo-label [pxaLocalizedString]="chip.label" (click)="chipSelected.emit(chip)" />
        </orvo-chip>
      }
    </orvo-chip-group>
  `,
})
export class ChipBarComponent {
  readonly chips = input<readonly Chip[]>([]);
  readonly chipSelected = output<Chip>();
  readonly chipRemoved = output<Chip>();

  protected readonly shown = linkedSignal(() => this.chips());

  protected dismiss(chip: Chip): void {
    this.shown.update((chips) => chips.filter((other) => other.value !== chip.value));
    this.chipRemoved.emit(chip);
  }
}
