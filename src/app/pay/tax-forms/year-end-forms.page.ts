/*
 * Shows all year-end forms of the user's home country, with the electronic consent and the
 * TurboTax link below them where the store provides for these. Everything hangs on the country:
 * until it is known the page shows a placeholder instead of the list, and a load does nothing. The
 * forms and their states come from the store, and the list's refresh and reload events both lead
 * to the same load.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { PageTitleService } from '../../core/browser/page-title.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AwaitedCountryComponent } from './awaited-country.component';
import { ElectronicConsentComponent } from './electronic-consent.component';
import { homeCountry } from './home-country';
import { TurboTaxComponent } from './turbo-tax.component';
import { YearEndFormRowsComponent } from './year-end-form-rows.component';
import {
  LoadYearEndTaxForms,
  getCanEditElectronicConsent,
  getTaxFormsSummaryLoading,
  getTurboTaxLink,
  getYearEndForms,
  getYearEndFormsError,
  getYearEndFormsLoading,
} from './year-end.state';

/** What the tax office is told of each year, and whether it comes on paper. */
@Component({
  selector: 'pxa-year-end-forms',
  imports: [
    AwaitedCountryComponent,
    ElectronicConsentComponent,
    IonContent,
    TurboTaxComponent,
    UiKitSharedModule,
    YearEndFormRowsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-app-bar defaultHref="/taxes" [pageTitle]="taxFormTitle() | transloco" />
    <ion-content class="lum-list">
      @if (countryCode(); as code) {
        <pxa-infinite-list
          lblEmptyToken="mobile.tax.noYearEndForms"
          lblErrorToken="mobile.tax.formsDidntLoad"
          [items]="forms()"
          [loading]="loading()"
          [error]="error()"
          (refreshData)="load()"
          (reload)="load()"
        >
          <pxa-year-end-form-rows [forms]="forms()" />
        </pxa-infinite-list>
        @if (canEditConsent()) {
          <pxa-electronic-consent [countryCode]="code" />
        }
        @if (turboTaxLink(); as link) {
          <pxa-turbo-tax [turboTaxLink]="link" />
        }
      } @else {
        <pxa-awaited-country />
      }
    </ion-content>
  `,
  styles: `
    pxa-electronic-consent {
      display: block;
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class YearEndFormsPage {
  private readonly store = inject(Store);

  /**
   * Undefined until homeCountry first emits, since toSignal gets no initial value here. The
   * template and load both rely on that to tell a country still awaited from a known one.
   */
  protected readonly countryCode = toSignal(homeCountry());
  /**
   * A country not yet known gets the title of the slips, like any country but the USA; the title
   * is worked out again once it arrives.
   */
  protected readonly taxFormTitle = computed(() =>
    this.countryCode() === 'USA' ? 'mobile.tax.titleW2' : 'pellix.YearEndSlips',
  );
  protected readonly forms = this.store.selectSignal(getYearEndForms);
  private readonly isLoading = this.store.selectSignal(getYearEndFormsLoading);
  /**
   * Counts in loading only while there is no error, so that a first load that failed shows its
   * error rather than a spinner. isLoading counts in either case, so a retry after an error shows
   * as loading.
   */
  private readonly isAwaited = this.store.selectSignal(getTaxFormsSummaryLoading);
  protected readonly error = this.store.selectSignal(getYearEndFormsError);
  /** Nothing has come before the first load begins, either. */
  protected readonly loading = computed(() => this.isLoading() || (this.isAwaited() && !this.error()));
  protected readonly canEditConsent = this.store.selectSignal(getCanEditElectronicConsent);
  protected readonly turboTaxLink = this.store.selectSignal(getTurboTaxLink);

  constructor() {
    const title = inject(PageTitleService);
    // The effect runs again when the key changes, so the title of the page follows a country that
    // arrives late. It is created in the constructor because effect needs an injection context.
    effect(() => title.setTitleByKey(this.taxFormTitle()));
  }

  protected load(): void {
    const payload = this.countryCode();
    // Without a country there is nothing to ask for, so the call ends with no action dispatched.
    if (payload) this.store.dispatch(LoadYearEndTaxForms({ payload }));
  }
}
