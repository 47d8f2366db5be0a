/*
 * Opens a multi-select option selector on options that are generated in memory. The selector reads
 * the list and the loading flag from two subjects owned by the page; when it asks for more or for
 * a refresh, `publish` raises the flag, waits on a timer and then replaces the list. Because the
 * subjects live as long as the page, pages loaded earlier are still there when the selector is
 * opened again.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { BehaviorSubject, EMPTY, of } from 'rxjs';
import { LoggerService } from '../../../core/logging/logger.service';
import { OptionSelectorMode, SelectorOption, SelectorSource } from '../../../ui-kit/selector/selector.model';
import { OptionSelectorService } from '../../../ui-kit/selector/selector.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

const PAGE_SIZE = 20;
const LOAD_TIME = 500;
const REFRESH_TIME = 1_000;

const option = (n: number): SelectorOption => ({
  label: { value: `Label ${n}` },
  subLabel: { value: `Sublabel ${n}` },
  helpText: { value: `Help Text ${n}` },
  noteText: { value: `Note Text ${n}` },
  value: String(n),
});
const pageFrom = (first: number) => Array.from({ length: PAGE_SIZE }, (_, index) => option(first + index));

@Component({
  selector: 'pxa-multi-select-demo-page',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar defaultHref="/playground" pageTitle="Multi-Select" />
    <pxa-hub-legacy>
      <pxa-hub-primary class="ion-padding">
        <p>This demo shows how to use the OptionSelector in Multi-Select mode.</p>
        <orvo-button (click)="presentOptionSelector()">Open Multi-Select Modal</orvo-button>
      </pxa-hub-primary>
    </pxa-hub-legacy>
  `,
})
export class MultiSelectDemoPage {
  private readonly selector = inject(OptionSelectorService);
  private readonly logger = inject(LoggerService);
  private readonly defaultOptions = pageFrom(0);
  private readonly options$ = new BehaviorSubject<readonly SelectorOption[]>(this.defaultOptions);
  private readonly loading$ = new BehaviorSubject(false);
  /**
   * Holds the timers that have not fired yet. Each one removes itself when it runs, so what is
   * left at destruction is exactly what has to be cleared.
   */
  private readonly timers = new Set<ReturnType<typeof setTimeout>>();

  private readonly source: SelectorSource = {
    items: () => this.options$,
    loading: () => this.loading$,
    hasMore: () => of(true),
    error: () => EMPTY,
    loadMore: () => {
      // The next page starts at the current length, since the list is filled in whole pages: 20
      // options held means 20 to 39 are added. Two calls before the first timer fires start from
      // the same list and so publish the same page, not two.
      const before = this.options$.value;
      this.publish([...before, ...pageFrom(before.length)], LOAD_TIME);
    },
    // Goes back to 20 options and drops the pages loaded since. Number -1 replaces number 0 so
    // that the refresh can be seen.
    refreshData: () => this.publish([option(-1), ...this.defaultOptions.slice(1)], REFRESH_TIME),
  };

  constructor() {
    inject(DestroyRef).onDestroy(() => this.timers.forEach((timer) => clearTimeout(timer)));
  }

  protected presentOptionSelector(): void {
    void this.selector.show({
      mode: OptionSelectorMode.MULTI_SELECT,
      title: { value: 'My Title' },
      optionsSource: this.source,
      selectedValues: this.options$.value.slice(0, 2).map(({ value }) => value),
      actions: [
        {
          label: { value: 'Do Something' },
          isPrimary: false,
          handler: (options) => this.logger.debug('MultiSelectDemoPage: ', { context: { options } }),
        },
      ],
    });
  }

  private publish(options: readonly SelectorOption[], after: number): void {
    this.loading$.next(true);
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      // The options go out before the flag falls, so whoever reacts to the end of loading finds
      // the new list in place.
      this.options$.next(options);
      this.loading$.next(false);
    }, after);
    this.timers.add(timer);
  }
}
