/*
 * Shows one list of sample chips twice, in the design system's chip group and as platform chips. A
 * tap or a dismissal only raises an alert that names the chip; the list itself never changes.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonChip } from '@ionic/angular/ion-chip';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent, ExampleCardComponent } from '../doc-layout.component';

interface SampleChip {
  /**
   * Tracks the chip in both loops, so it has to be unique.
   */
  readonly value: string;
  readonly label: string;
  /**
   * Bound to `isDismissible`, which only the design system's chips use here.
   */
  readonly removable: boolean;
}

@Component({
  selector: 'pxa-chip-page',
  imports: [DocLayoutComponent, ExampleCardComponent, IonChip, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-doc-layout>
      <pxa-example-card heading="Zelt Chip">
        <orvo-chip-group class="chip-group">
          @for (chip of chips; track chip.value) {
            <orvo-chip
              data-automation="chip"
              [isDismissible]="chip.removable"
              [value]="chip.value"
              (orvoOnDismiss)="$event.preventDefault(); remove(chip)"
            >
              <orvo-label data-automation="label" (click)="select(chip)">{{ chip.label }}</orvo-label>
            </orvo-chip>
          }
        </orvo-chip-group>
      </pxa-example-card>
      <pxa-example-card heading="Ionic Chip">
        <div class="chip-container">
          @for (chip of chips; track chip.value) {
            <ion-chip (click)="select(chip)">{{ chip.label }}</ion-chip>
          }
        </div>
      </pxa-example-card>
    </pxa-doc-layout>
  `,
})
export class ChipPage {
  protected readonly chips: readonly SampleChip[] = [
    { value: 'val1', label: 'firstchip', removable: true },
    { value: 'val2', label: 'secondchip', removable: true },
    { value: 'val3', label: 'thirdchip', removable: true },
  ];

  /**
   * Called from the label inside a design-system chip, so that dismissing is handled apart from
   * it, but from the whole chip on the platform's side.
   */
  protected select({ label }: SampleChip): void {
    window.alert(`Selected ${label}`);
  }

  /**
   * The template calls `preventDefault` on the dismiss event before this, and nothing is taken out
   * of `chips`.
   */
  protected remove({ label }: SampleChip): void {
    window.alert(`Removing ${label}`);
  }
}
