/*
 * Puts an app bar with a date toolbar and a filter bar above a team page. It holds neither dates
 * nor filter values itself: the page passes them in, hears of a step back or forward through
 * `moved`, and has to supply the new date or range. The filter button opens the panel for the same
 * group that the bar shows.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { DayRange } from '../../../core/dates/calendar-day';
import { FilterGroup } from '../../../ui-kit/filters/filter-group';
import { FiltersService } from '../../../ui-kit/filters/filters.service';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/** Above what a manager sees of a team: the day or the days on show, the way to others, and the filters. */
@Component({
  selector: 'selmo-team-header',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/team" [pageTitle]="pageTitle()" [actions]="actions">
      <ng-container ngProjectAs="pxa-company-selector">
        <pxa-date-range-toolbar
          [date]="date()"
          [dateRange]="range()"
          (moveBack)="moved.emit(-1)"
          (moveForward)="moved.emit(1)"
        />
      </ng-container>
      <ng-container ngProjectAs="ion-toolbar">
        <pxa-filter-bar nonAlphabeticalOrder [dismissible]="false" [filterGroup]="group()" />
      </ng-container>
    </pxa-app-bar>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoTeamHeaderComponent {
  private readonly panel = inject(FiltersService);

  readonly pageTitle = input.required<string>();
  readonly group = input.required<FilterGroup>();
  readonly date = input<string | null>();
  /**
   * Has the same ends as `DayRange`, but either may be null.
   */
  readonly range = input<{ readonly [End in keyof DayRange]: DayRange[End] | null }>();
  /** By one day or one range: -1 or 1. */
  readonly moved = output<number>();

  protected readonly actions: readonly PageAction[] = [
    {
      icon: 'filter-sharp',
      description: { translationKey: 'mobile.filter.filters' },
      isPrimary: true,
      // The group is read at the moment of the press, so the panel gets the current one although
      // this list is built only once.
      handler: () => void this.panel.show(this.group()),
    },
  ];
}
