/*
 * Keeps a pizza and its add-ons as chips in step with the radio buttons and checkboxes below them.
 * Two signals hold the choices, and both the chips and the checked state of the add-ons are
 * computed from them. Choosing, dismissing a chip and clearing therefore only write the signals,
 * and the controls follow. The expansion panels stand apart from this: they are found by id and
 * driven through their own methods.
 */
import { DOCUMENT } from '@angular/common';
import { ChangeDetectionStrategy, Component, afterNextRender, computed, inject, signal } from '@angular/core';
import { ModalController } from '../../../core/overlays/modal-controller';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

interface FilterChip {
  readonly label: string;
}
/**
 * Serves both ways: as the state bound to a checkbox, and as the shape in which setAddons reads
 * the group's event.
 */
type Addon = FilterChip & { readonly checked: boolean };

/** Choices that stand above the filter as chips, to be taken back one by one. */
@Component({
  selector: 'pxa-filter-chips-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet padded sheetTitle="Filter Chips Example" [actions]="actions" (closed)="dismiss()">
      <orvo-chip-group label="Your pizza">
        @for (chip of chips(); track chip.label) {
          <orvo-chip isDismissible [value]="chip.label" (orvoOnDismiss)="removeChip(chip)">
            <orvo-label (click)="selectChip(chip)">{{ chip.label }}</orvo-label>
          </orvo-chip>
        }
      </orvo-chip-group>
      <orvo-expansion-panel id="pizza-panel">
        <orvo-button emphasis="low" childIcon="expand-more" (click)="togglePanel('pizza-panel')">Pizza</orvo-button>
        <orvo-expansion-content>
          <orvo-radio-group
            aria-label="Pizza"
            [value]="pizzaChip()[0]?.label"
            (orvoChange)="setPizza($any($event).detail.value)"
          >
            @for (pizza of pizzas; track pizza) {
              <orvo-radio-button [value]="pizza">{{ pizza }}</orvo-radio-button>
            }
          </orvo-radio-group>
        </orvo-expansion-content>
      </orvo-expansion-panel>
      <orvo-expansion-panel id="addon-panel">
        <orvo-button emphasis="low" childIcon="expand-more" (click)="togglePanel('addon-panel')">Add-ons</orvo-button>
        <orvo-expansion-content>
          <orvo-checkbox-group aria-label="Add-ons" (orvoOnChecked)="setAddons($any($event).detail)">
            @for (addon of addons(); track addon.label) {
              <orvo-checkbox [value]="addon.label" [checked]="addon.checked">{{ addon.label }}</orvo-checkbox>
            }
          </orvo-checkbox-group>
        </orvo-expansion-content>
      </orvo-expansion-panel>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class FilterChipsModal {
  private readonly modals = inject(ModalController);
  private readonly document = inject(DOCUMENT);

  /**
   * The handler is an arrow function, so that this is still the modal when the sheet calls it.
   */
  protected readonly actions = [
    { label: { value: 'Clear' }, isPrimary: true, daKey: 'clear', handler: () => this.clear() },
  ];
  protected readonly pizzas = ['Margherita', 'Funghi', 'Quattro Formaggi'];
  private readonly addonNames = ['Olives', 'Basil', 'Extra Cheese'];

  /** At most one. */
  protected readonly pizzaChip = signal<readonly FilterChip[]>([]);
  private readonly addonChips = signal<readonly FilterChip[]>([]);
  /**
   * The pizza comes first, then the add-ons. The template tracks chips by label, so a pizza and an
   * add-on must not share a name.
   */
  protected readonly chips = computed(() => [...this.pizzaChip(), ...this.addonChips()]);
  /**
   * Keeps the order of addonNames and looks up each checked state. With Basil as the only chip,
   * the result is Olives false, Basil true, Extra Cheese false; once that chip is dismissed, its
   * box is bound to false as well.
   */
  protected readonly addons = computed(() =>
    this.addonNames.map((label): Addon => ({ label, checked: this.addonChips().some((chip) => chip.label === label) })),
  );

  constructor() {
    // The panel is part of the template, so it can't be found in the document before the first
    // rendering.
    afterNextRender(() => this.initPanel('pizza-panel'));
  }

  protected setPizza(label: string): void {
    this.pizzaChip.set([{ label }]);
  }

  /**
   * The event is taken as the state of the whole group: an add-on that is unchecked or absent in
   * it loses its chip.
   */
  protected setAddons(addons: readonly Addon[]): void {
    this.addonChips.set(addons.filter(({ checked }) => checked).map(({ label }) => ({ label })));
  }

  protected clear(): void {
    this.pizzaChip.set([]);
    this.addonChips.set([]);
  }

  protected selectChip({ label }: FilterChip): void {
    this.document.defaultView?.alert(`Selected ${label}`);
  }

  /** Whoever takes a chip away doesn't want what it stands for. */
  protected removeChip(chip: FilterChip): void {
    // A chip doesn't tell which signal it came from, so both are filtered. Labels are compared,
    // not objects: removing Olives from Olives and Basil leaves Basil, and the pizza as it was.
    for (const chips of [this.pizzaChip, this.addonChips])
      chips.update((shown) => shown.filter(({ label }) => label !== chip.label));
  }

  protected dismiss(): void {
    void this.modals.dismiss();
  }

  protected async togglePanel(id: string): Promise<void> {
    const panel = this.panel(id);
    // The panel keeps its own open state, so it has to be asked first. If the element is missing,
    // the condition is undefined and the optional call in the other branch does nothing either.
    if (await panel?.isOpen()) await panel?.collapse();
    else await panel?.expand();
  }

  private initPanel(id: string): void {
    // The second question mark covers an element without an expand method, as a custom element is
    // until it has been defined.
    void this.panel(id)?.expand?.();
  }

  /**
   * Searches the whole document and not just this modal, so the panel ids have to be unique in the
   * page. The cast isn't checked at run time.
   */
  private panel(id: string): HTMLOrvoExpansionPanelElement | null {
    return this.document.getElementById(id) as HTMLOrvoExpansionPanelElement | null;
  }
}
