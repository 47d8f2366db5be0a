import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../../core/browser/page-title.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { CoreTimeOffAccrualListItemComponent } from './core-time-off-lists';
import * as core from './core-time-off.state';
import { PlanFilter } from './plan-filter.service';

/** What was earned with each pay, by year. */
@Component({
  selector: 'core-time-off-accruals-page',
  imports: [CoreTimeOffAccrualListItemComponent, IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/time-off" [pageTitle]="'pellix.Accruals' | transloco" [actions]="actions()" />
    <ion-content class="lum-list" [class.has-chips]="chips().length > 0">
      @if (chips().length > 0) {
        <pxa-chip-bar [chips]="chips()" (chipSelected)="showFilterDialog()" (chipRemoved)="chipRemoved()" />
      }
      <pxa-infinite-list
        tabindex="0"
        role="region"
        lblEmptyToken="mobile.core.noAccrualsFound"
        lblErrorToken="mobile.core.error"
        [attr.aria-label]="'pellix.Accruals' | transloco"
        [items]="accrualsGroupedByYear()"
        [loading]="accruals().loading"
        [hasMore]="accruals().hasMore"
        [error]="accruals().error"
        (loadMore)="loadMore()"
        (reload)="refresh()"
        (refreshData)="refresh()"
      >
        @for (group of accrualsGroupedByYear(); track group.year) {
          <pxa-section-heading [label]="'' + group.year" />
          <ul pxaRows>
            @for (accrual of group.items; track accrual.place) {
              <li><core-time-off-accrual-list-item [accrual]="accrual" /></li>
            }
          </ul>
        }
      </pxa-infinite-list>
    </ion-content>
  `,
})
export class CoreTimeOffAccrualsPage {
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly filter = inject(PlanFilter);
  private readonly query = toSignal(inject(ActivatedRoute).queryParamMap);
  private readonly planCode = computed(() => this.query()?.get('planCode') || null);

  protected readonly accruals = computed(() => this.store.selectSignal(core.getCoreTimeOffAccruals(this.planCode()))());
  protected readonly accrualsGroupedByYear = computed(() =>
    this.store.selectSignal(core.getCoreTimeOffAccrualsGroupedByYear(this.planCode()))(),
  );
  protected readonly chips = computed(() => this.filter.chipsOf(this.planCode()));
  private readonly plans = this.store.selectSignal(core.selectRequestablePlans);
  protected readonly actions = computed((): readonly PageAction[] =>
    (this.plans()?.length ?? 0) > 1
      ? [
          {
            icon: 'filter-sharp',
            description: { translationKey: 'mobile.filter.filters' },
            isPrimary: true,
            handler: () => void this.showFilterDialog(),
          },
        ]
      : [],
  );

  constructor() {
    inject(PageTitleService).setTitleByKey('pellix.Accruals');
    this.filter.prepare();
  }

  protected async showFilterDialog(): Promise<void> {
    const planCode = await this.filter.ask(this.planCode());
    if (planCode !== undefined) this.navigation.replaceQueryParams({ planCode: planCode ?? undefined });
  }
  protected chipRemoved(): void {
    this.navigation.replaceQueryParams({ planCode: undefined });
  }
  protected loadMore(): void {
    this.store.dispatch(core.LoadMoreAccruals({ planCode: this.planCode() }));
  }
  protected refresh(): void {
    this.store.dispatch(core.RefreshAccruals({ payload: { planCode: this.planCode() } }));
  }
}
