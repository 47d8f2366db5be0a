/*
 * Shows a list of made-up employees that grows a page at a time. When the infinite list asks for
 * more, loadMore waits for a moment and appends new employees to the signal; isLoading is true
 * meanwhile and keeps a second load from starting. The template sets hasMore for good, so there is
 * no last page. How a row is laid out depends on the width that ResponsiveService reports.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ResponsiveService } from '../../../ui-kit/responsive/responsive.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { FakeEmployee, generateEmployees } from './fake-employees';

const LOAD_TIME = 500;
const PAGE_SIZE = 10;
/**
 * Independent of PAGE_SIZE. The first ten employees fill team 1 (indexes 0 to 6) and begin team 2
 * (7 to 9), which the next page continues. The heading at index 7 gets its number from 7 / 7 + 1 =
 * 2.
 */
const SECTION_SIZE = 7;

/**
 * Rows are tracked by index because an employee has no id and names can repeat. This suits a list
 * that only grows at its end.
 */
@Component({
  selector: 'pxa-list-page',
  imports: [IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-nav-header pageTitle="List Page Example" defaultHref="/playground/recipes" />
    <ion-content>
      <pxa-infinite-list wrapInCard hasMore [items]="employees()" [loading]="isLoading()" (loadMore)="loadMore()">
        <orvo-card hasBorder nonActionable><orvo-searchbar placeholder="Search employees" /></orvo-card>
        <orvo-list noNegativeMargin [isInline]="isExpanded()">
          @for (employee of employees(); track $index) {
            @if ($index % sectionSize === 0) {
              <orvo-list-section>Team {{ $index / sectionSize + 1 }}</orvo-list-section>
            }
            <orvo-list-item>
              <orvo-avatar slot="left" aria-hidden="true" [src]="employee.avatarUrl" />
              @if (isCompact()) {
                <orvo-label type="primary">{{ employee.firstName }} {{ employee.lastName }}</orvo-label>
                <orvo-label type="secondary">{{ employee.jobTitle }}</orvo-label>
              } @else {
                <orvo-label-group>
                  <orvo-label type="primary">{{ employee.firstName }} {{ employee.lastName }}</orvo-label>
                  <orvo-label type="secondary">{{ employee.jobTitle }}</orvo-label>
                </orvo-label-group>
              }
              @if (employee.randomFact; as fact) {
                <orvo-label type="tertiary">{{ fact }}</orvo-label>
              }
            </orvo-list-item>
          }
        </orvo-list>
      </pxa-infinite-list>
    </ion-content>
  `,
})
export class ListExamplePage {
  private readonly responsive = inject(ResponsiveService);
  /**
   * Undefined until the first load, which clearTimeout accepts.
   */
  private timer?: ReturnType<typeof setTimeout>;

  /**
   * A template reaches only members of its class, hence the constant as a field.
   */
  protected readonly sectionSize = SECTION_SIZE;
  protected readonly employees = signal<readonly FakeEmployee[]>(generateEmployees(PAGE_SIZE));
  protected readonly isLoading = signal(false);
  protected readonly isCompact = computed(() => !this.responsive.isAtLeast('s'));
  protected readonly isExpanded = computed(() => !this.isCompact());

  constructor() {
    // Drops a load that is still waiting, so that it doesn't write to the signals of a destroyed
    // page.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  protected loadMore(): void {
    // Without this, a second event during the wait would start another timer, append two pages and
    // lose the handle of the first timer.
    if (this.isLoading()) return;
    this.isLoading.set(true);
    this.timer = setTimeout(() => {
      // Builds a new array because a signal compares by identity; pushing into the old one would
      // notify nobody.
      this.employees.update((employees) => [...employees, ...generateEmployees(PAGE_SIZE)]);
      this.isLoading.set(false);
    }, LOAD_TIME);
  }
}
