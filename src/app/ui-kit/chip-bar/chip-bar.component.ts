import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  Output,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoChip } from '../../../ds/orvo-chip';
import { OrvoChipGroup } from '../../../ds/orvo-chip-group';
import { OrvoLabel } from '../../../ds/orvo-label';
import { LocalizedString } from '../../core/text/localized-string';
import { ShownTexts } from '../../core/text/shown-texts';
import { LocalizedStringDirective } from '../text/localized-string.directive';

export interface Chip {
  readonly label: LocalizedString;
  /** Several chips may share a value: dismissing one takes them all away. */
  readonly value: unknown;
}

/** A row of dismissible chips that the page builds itself. */
@Component({
  selector: 'pxa-chip-bar',
  imports: [LocalizedStringDirective, OrvoChip, OrvoChipGroup, OrvoLabel, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-chip-group>
      @for (chip of shown(); track chip) {
        <orvo-chip
          [isDismissible]="true"
          [nonActionable]="!chipSelected.observed"
          [dismissAriaLabel]="'mobile.common.removeItem' | transloco: { name: texts.of(chip.label, 'key first') }"
          (click)="chipSelected.emit(chip)"
          (orvoOnDismiss)="dismiss(chip, $event)"
        >
          <orvo-label [pxaLocalizedString]="chip.label" />
        </orvo-chip>
      }
    </orvo-chip-group>
  `,
  styleUrl: './chip-row.css',
})
export class ChipBarComponent {
  protected readonly texts = inject(ShownTexts);

  readonly chips = input<readonly Chip[]>([]);
  // An emitter rather than output(): the chips are buttons only for who listens.
  @Output() readonly chipSelected = new EventEmitter<Chip>();
  readonly chipRemoved = output<Chip>();

  protected readonly shown = linkedSignal(() => this.chips());

  protected dismiss(chip: Chip, event: Event): void {
    // the chip goes with the list, so that it can come back with a list that still holds it
    event.preventDefault();
    this.shown.update((chips) => chips.filter((other) => other.value !== chip.value));
    this.chipRemoved.emit(chip);
  }
}
