import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { getCurrentTaCompany, getTaComponentCompanies } from '../workforce/component-companies.state';
import { wfmCompanyActions } from '../workforce/wfm-company.actions';

/** The company whose clock this is, for people who work at several. */
@Component({
  selector: 'wfm-time-clock-company-select-header',
  imports: [OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown() && company(); as current) {
      <button type="button" data-automation="company-select" aria-haspopup="dialog" (click)="choose()">
        <span class="spoken">{{ 'pellix.Company' | transloco }}: </span>{{ current.name }}
        <orvo-icon name="caret-down" aria-hidden="true" />
      </button>
    }
  `,
  styleUrl: '../workforce/company-select-header.css',
})
export class WfmTimeClockCompanySelectHeaderComponent {
  private readonly store = inject(Store);
  private readonly companies = this.store.selectSignal(getTaComponentCompanies);

  protected readonly company = this.store.selectSignal(getCurrentTaCompany);
  protected readonly isShown = computed(() => this.companies().length > 1);

  protected choose(): void {
    this.store.dispatch(wfmCompanyActions.showCompanySelector({ payload: { product: 'ta' } }));
  }
}
