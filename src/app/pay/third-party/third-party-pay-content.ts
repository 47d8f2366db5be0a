import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { TranslocoPipe } from '@jsverse/transloco';
import { formatDateRange, toDayOfServer } from '../../core/dates/date-format';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { formatPay } from '../statements/format-pay';
import { PayLine } from '../statements/pay-statements.model';
import {
  ThirdPartyPayStatementView,
  ThirdPartyPayYtdSummary,
  ThirdPartyStatementDetail,
  toStatementView,
} from './third-party-pay.model';

/** Whose pay it was, for when, and its totals. */
@Component({
  selector: 'pxa-third-party-pay-detail-summary',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'pellix.Summary' | transloco" />
    <ion-card>
      @if (view()) {
        <pxa-value-rows areAmounts [rows]="rows()" />
      }
    </ion-card>
  `,
})
export class ThirdPartyPayDetailSummaryComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly thirdPartyPayStatementView = input<ThirdPartyPayStatementView | null>();
  /** Translation keys of what a screen reader says in place of a row's label. */
  readonly companyAria = input<string>();
  readonly payPeriodAria = input<string>();
  readonly payEarningsAria = input<string>();
  readonly payDeductionsAria = input<string>();
  readonly payTaxesAria = input<string>();
  readonly payNetPayAria = input<string>();
  /** Between two statements the last one stays. */
  protected readonly view = linkedSignal<
    ThirdPartyPayStatementView | null | undefined,
    ThirdPartyPayStatementView | undefined
  >({
    source: this.thirdPartyPayStatementView,
    computation: (view, before) => view ?? before?.value,
  });

  protected readonly rows = computed((): readonly ValueRow[] => {
    const [view, language] = [this.view(), this.language()];
    if (!view) return [];
    const row = (value: string, label: string, spoken?: string): ValueRow => ({
      value,
      label: this.texts.translate(label),
      spokenLabel: spoken && this.texts.translate(spoken),
    });
    const money = (code: string, label: string, spoken?: string) =>
      row(formatPay(view.summary[code]?.amount ?? 0, view, language), label, spoken);
    const { dateRange: period } = view;
    const hours = view.summary['TOTAL_HOURS'];
    return [
      row(view.companyName, 'pellix.Company', this.companyAria()),
      period &&
        row(
          formatDateRange(toDayOfServer(period.start), toDayOfServer(period.end), language),
          'mobile.time.payPeriod',
          this.payPeriodAria(),
        ),
      hours && row(this.texts.translate('mobile.pay.totalHours', { hours: hours.amount }), 'pellix.Total'),
      this.shouldShow('GROSS_PAY') && money('GROSS_PAY', 'mobile.pay.summary.earningsGrossPay', this.payEarningsAria()),
      this.shouldShow('DEDUCTIONS') && money('DEDUCTIONS', 'pellix.MobilePayDed', this.payDeductionsAria()),
      view.isPayrollInUsa && this.shouldShow('TAXES') && money('TAXES', 'pellix.MobilePayTax', this.payTaxesAria()),
      this.shouldShow('NET_PAY') && money('NET_PAY', 'pellix.MobilePayNet', this.payNetPayAria()),
    ].filter((shown) => !!shown);
  });

  private shouldShow(key: string): boolean {
    const view = this.view();
    const total = view?.summary[key];
    return view?.isSourceSystemCorvenlo ? !isNullOrNegative(total?.amount) : !!total;
  }
}

const isNullOrNegative = (value: number | null | undefined): boolean => !(typeof value === 'number' && value >= 0);

/** One list of lines with its title. */
@Component({
  selector: 'pxa-third-party-pay-detail-view-section',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section [attr.data-automation]="componentName()">
      <pxa-section-heading [label]="sectionLabel() | transloco" />
      <ion-card>
        @if (rows().length > 0) {
          <pxa-value-rows areAmounts [rows]="rows()" />
        } @else if (emptyStateLabel(); as text) {
          <p>{{ text | transloco }}</p>
        }
      </ion-card>
    </section>
  `,
  styles: `
    p {
      margin: 0;
      padding: var(--orvo_sys_space_l);
    }
  `,
})
export class ThirdPartyPayDetailViewSectionComponent {
  private readonly language = activeLanguage();

  readonly viewItemList = input<readonly PayLine[]>([]);
  readonly componentName = input('');
  readonly sectionLabel = input('');
  readonly emptyStateLabel = input<string>();
  readonly currencyCode = input<string | null>();
  readonly cultureIsoCode = input<string | null>();
  readonly currencySymbol = input<string | null>();

  protected readonly rows = computed((): readonly ValueRow[] => {
    const currency = {
      currencyCode: this.currencyCode(),
      cultureIsoCode: this.cultureIsoCode(),
      currencySymbol: this.currencySymbol(),
    };
    return this.viewItemList().map(({ name, amount }) => ({
      label: name,
      value: formatPay(amount, currency, this.language()),
    }));
  });
}

/** A provider that leaves figures out gets no empty sections. */
const isSectionShown = (isCorvenlo: boolean, lines: readonly PayLine[], total?: number | null): boolean =>
  lines.length > 0 || !isCorvenlo || (typeof total === 'number' && total > 0);

/** A statement, or the totals of a year. */
@Component({
  selector: 'pxa-third-party-pay-details-content',
  imports: [IonButton, ThirdPartyPayDetailSummaryComponent, ThirdPartyPayDetailViewSectionComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-third-party-pay-detail-summary [thirdPartyPayStatementView]="view()" />
    @for (section of sections(); track section.name) {
      @if (section.name === 'pay-employer-deductions' && !showEmployerDeductions()) {
        <div class="more">
          <ion-button fill="clear" (click)="viewEmployerDeductions()">{{
            'mobile.pay.showEmployerDeductions' | transloco
          }}</ion-button>
        </div>
      } @else {
        <pxa-third-party-pay-detail-view-section
          [viewItemList]="section.lines"
          [componentName]="section.name"
          [sectionLabel]="section.label"
          [emptyStateLabel]="section.empty"
          [currencyCode]="view().currencyCode"
          [cultureIsoCode]="view().cultureIsoCode"
          [currencySymbol]="view().currencySymbol"
        />
      }
    }
  `,
  styles: `
    .more {
      display: flex;
      justify-content: center;
    }
  `,
})
export class ThirdPartyPayDetailsContentComponent {
  readonly statementDetail = input.required<ThirdPartyStatementDetail | ThirdPartyPayYtdSummary>();
  readonly updateSlider = output();
  protected readonly showEmployerDeductions = signal(false);
  protected readonly view = computed(() => toStatementView(this.statementDetail()));

  protected readonly sections = computed(() => {
    // the totals of a year have no lines at all
    const { earnings, deductions, taxes, payDistributions } = this.statementDetail();
    if (!earnings && !deductions && !taxes && !payDistributions) return [];
    const view = this.view();
    const { isSourceSystemCorvenlo: isCorvenlo, summary } = view;
    return [
      {
        isShown: isSectionShown(isCorvenlo, view.payDistributions),
        name: 'pay-distribution',
        label: 'pellix.PayDistribution',
        empty: 'mobile.pay.noPayDistributions',
        lines: view.payDistributions,
      },
      {
        isShown: isSectionShown(isCorvenlo, view.earnings, summary['GROSS_PAY']?.amount),
        name: 'pay-earnings',
        label: 'pellix.MobilePayEarn',
        empty: 'mobile.pay.noEarnings',
        lines: view.earnings,
      },
      {
        isShown: isSectionShown(isCorvenlo, view.deductions, summary['DEDUCTIONS']?.amount),
        name: 'pay-deductions',
        label: 'pellix.MobilePayDed',
        empty: 'mobile.pay.noDeductions',
        lines: view.deductions,
      },
      {
        isShown: view.employerDeductions.length > 0,
        name: 'pay-employer-deductions',
        label: 'pellix.EmployerDeductions',
        empty: undefined,
        lines: view.employerDeductions,
      },
      {
        isShown: view.isPayrollInUsa && isSectionShown(isCorvenlo, view.taxes, summary['TAXES']?.amount),
        name: 'pay-taxes',
        label: 'pellix.MobilePayTax',
        empty: 'mobile.pay.noTaxes',
        lines: view.taxes,
      },
    ].filter(({ isShown }) => isShown);
  });

  protected viewEmployerDeductions(): void {
    this.showEmployerDeductions.set(true);
    this.updateSlider.emit();
  }
}
