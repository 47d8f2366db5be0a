import { ChangeDetectionStrategy, Component, Directive, computed, inject } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { companySelectors } from './component-companies.state';
import { wfmCompanyActions } from './wfm-company.actions';
import { SourceProduct } from './wfm-slice';

const template = `
  @if (isShown() && company(); as current) {
    <button type="button" aria-haspopup="dialog" [attr.data-automation]="key" (click)="showCompanySelector()">
      <span class="spoken">{{ 'pellix.Company' | transloco }}: </span>{{ current.name }}
      <orvo-icon name="caret-down" aria-hidden="true" />
    </button>
  }
`;

/** Names the company that a page is about to people who work at several, and leads to the others. */
@Directive()
abstract class CompanySelectHeader {
  private readonly store = inject(Store);
  protected abstract readonly product: SourceProduct;
  protected abstract readonly key: string;

  private readonly selectors = computed(() => companySelectors[this.product]);
  protected readonly company = computed(() => this.store.selectSignal(this.selectors().company)());
  protected readonly isShown = computed(() => this.store.selectSignal(this.selectors().companies)().length > 1);

  protected showCompanySelector(): void {
    this.store.dispatch(wfmCompanyActions.showCompanySelector({ payload: { product: this.product } }));
  }
}

@Component({
  selector: 'wfm-time-clock-company-select-header',
  imports: [OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template,
  styleUrl: './company-select-header.css',
})
export class WfmTimeClockCompanySelectHeaderComponent extends CompanySelectHeader {
  protected readonly product = 'ta';
  protected readonly key = 'company-select';
}

@Component({
  selector: 'wfm-toa-company-select-header',
  imports: [IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `@if (isShown()) {
    <ion-toolbar>${template}</ion-toolbar>
  }`,
  styleUrl: './company-select-header.css',
})
export class WfmToaCompanySelectHeaderComponent extends CompanySelectHeader {
  protected readonly product = 'toa';
  protected readonly key = 'wfm-toa-company-header';
}
