import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { combineLatest, map, switchMap, filter } from 'rxjs';
import { OrvoChip } from '../../../ds/orvo-chip';
import { OrvoChipGroup } from '../../../ds/orvo-chip-group';
import { OrvoLabel } from '../../../ds/orvo-label';
import { FilterChip, filterChips, sortedByLabel } from '../filters/filter-chips';
import { FilterGroup, FiltersService } from '../filters/filter-group';
import { LocalizedStringDirective } from '../text/localized-string.directive';

/** One chip for each value chosen in a filter group; a tap opens the filter, a dismissal takes the value out. */
@Component({
  selector: 'pxa-filter-bar',
  imports: [LocalizedStringDirective, OrvoChip, OrvoChipGroup, OrvoLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-chip-group aria-hidden="true">
      @for (chip of chips(); track chip.filter + '|' + chip.value) {
        <orvo-chip [isDismissible]="dismissible()" (orvoOnDismiss)="remove(chip, $event)">
          <orvo-label [pxaLocalizedString]="chip.label" (click)="open(chip)" />
        </orvo-chip>
      }
    </orvo-chip-group>
  `,
  styles: `
    :host {
      display: block;
      height: 48px;
    }
  `,
})
export class FilterBarComponent {
  private readonly transloco = inject(TranslocoService);
  private readonly filters = inject(FiltersService);

  readonly filterGroup = input<FilterGroup | null>();
  readonly dismissible = input(true, { transform: booleanAttribute });
  readonly nonAlphabeticalOrder = input(false, { transform: booleanAttribute });

  private readonly chosen = toSignal(
    toObservable(this.filterGroup).pipe(
      filter((group) => !!group),
      switchMap((group) => combineLatest([group.getFilters(), group.currentValues()])),
      map(([filters, values]) => filterChips(filters, values)),
    ),
    { initialValue: [] },
  );
  protected readonly chips = computed(() =>
    this.nonAlphabeticalOrder() ? this.chosen() : sortedByLabel(this.chosen(), (key) => this.transloco.translate(key)),
  );

  protected open(chip: FilterChip): void {
    const group = this.filterGroup();
    if (group) this.filters.show(group, chip.filter);
  }

  protected remove(chip: FilterChip, event: Event): void {
    // the chip goes when the group's values change, not by itself
    event.preventDefault();
    this.filterGroup()?.removeValue(chip.filter, chip.value);
  }
}
