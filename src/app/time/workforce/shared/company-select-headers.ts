import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { CaptionPipe } from '../../../core/text/caption.pipe';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { companySelectors } from './component-companies.state';
import { wfmCompanyActions } from './wfm-company.actions';
import { SourceProduct } from './wfm-slice';

/** Names the company that a page is about to people who work at several, and leads to the others. */
@Component({
  selector: 'wfm-company-select-header',
  imports: [CaptionPipe, IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isShown() && company(); as current) {
      <ion-toolbar>
        <button type="button" aria-haspopup="dialog" [attr.data-automation]="key()" (click)="showCompanySelector()">
          <span class="spoken">{{ 'pellix.Company' | transloco | pxaCaption }} </span>{{ current.name }}
          <orvo-icon name="caret-down" aria-hidden="true" />
        </button>
      </ion-toolbar>
    }
  `,
  styleUrl: './company-select-header.css',
})
export class WfmCompanySelectHeaderComponent {
  private readonly store = inject(Store);

  readonly product = input.required<SourceProduct>();
  readonly key = input.required<string>();

  private readonly selectors = computed(() => companySelectors[this.product()]);
  protected readonly company = computed(() => this.store.selectSignal(this.selectors().company)());
  protected readonly isShown = computed(() => this.store.selectSignal(this.selectors().companies)().length > 1);

  protected showCompanySelector(): void {
    this.store.dispatch(wfmCompanyActions.showCompanySelector({ payload: { product: this.product() } }));
  }
}

@Component({
  selector: 'wfm-toa-company-select-header',
  imports: [WfmCompanySelectHeaderComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<wfm-company-select-header product="toa" key="wfm-toa-company-header" />`,
})
export class WfmToaCompanySelectHeaderComponent {}
