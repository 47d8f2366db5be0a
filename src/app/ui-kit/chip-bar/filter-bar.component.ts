import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, filter, map, switchMap } from 'rxjs';
import { OrvoChip } from '../../../ds/orvo-chip';
import { OrvoChipGroup } from '../../../ds/orvo-chip-group';
import { OrvoLabel } from '../../../ds/orvo-label';
import { ShownTexts } from '../../core/text/shown-texts';
import { FilterChip, filterChips, sortedByLabel } from '../filters/filter-chips';
import { FilterGroup } from '../filters/filter-group';
import { FiltersService } from '../filters/filters.service';
import { LocalizedStringDirective } from '../text/localized-string.directive';

/** One chip for each value chosen in a filter group; a tap opens the filter, a dismissal takes the value out. */
@Component({
  selector: 'pxa-filter-bar',
  imports: [LocalizedStringDirective, OrvoChip, OrvoChipGroup, OrvoLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-chip-group aria-hidden="true">
      @for (chip of chips(); track chip.filter + '|' + chip.value) {
        <!-- what a screen reader doesn't hear the keyboard must not reach: both use the filter panel itself -->
        <orvo-chip
          tabindex="-1"
          [isDismissible]="dismissible()"
          [nonActionable]="true"
          (click)="open(chip)"
          (orvoOnDismiss)="remove(chip, $event)"
        >
          <orvo-label [pxaLocalizedString]="chip.label" />
        </orvo-chip>
      }
    </orvo-chip-group>
  `,
  styleUrl: './chip-row.css',
  host: { '[class.empty]': 'chips().length === 0' },
})
export class FilterBarComponent {
  private readonly texts = inject(ShownTexts);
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
    this.nonAlphabeticalOrder() ? this.chosen() : sortedByLabel(this.chosen(), (label) => this.texts.of(label)),
  );

  protected open(chip: FilterChip): void {
    const group = this.filterGroup();
    if (group) void this.filters.show(group, chip.filter);
  }

  protected remove(chip: FilterChip, event: Event): void {
    // the chip goes when the group's values change, not by itself
    event.preventDefault();
    this.filterGroup()?.removeValue(chip.filter, chip.value);
  }
}
