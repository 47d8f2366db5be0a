import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatMoney } from '../../core/numbers/money';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { Contributions } from './retirement.model';

/** What the employee and the employer have paid in this year, side by side. */
@Component({
  selector: 'pxa-retirement-summary',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (item of items(); track item.label) {
      <div role="note" [attr.aria-label]="item.spoken">
        <strong>{{ item.amount }}</strong>
        <span>{{ item.label }}</span>
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
    }
    div {
      flex: 1 1 10rem;
    }
    strong {
      display: block;
      font: var(--orvo_sys_type_heading);
      font-variant-numeric: tabular-nums;
    }
    span {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class RetirementSummaryComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly summary = input<Partial<Contributions> | null>();
  readonly showErContributionAmt = input<boolean | null>(false);
  readonly ariaPlanName = input('');

  protected readonly items = computed(() => {
    const summary = this.summary();
    const item = (value: number, label: string, ariaLabel: string) => {
      const amount = formatMoney(value, this.language());
      const plan = this.texts.translate(this.ariaPlanName());
      return {
        amount,
        label: this.texts.translate(`mobile.retirement.${label}`),
        spoken: this.texts.translate(`mobile.retirement.${ariaLabel}`, { plan, amount }),
      };
    };
    return [
      ...(typeof summary?.eeYtdContributionAmt === 'number'
        ? [item(summary.eeYtdContributionAmt, 'myContributions', 'contributionAriaLabel')]
        : []),
      ...(this.showErContributionAmt()
        ? [item(summary?.erYtdContributionAmt ?? 0, 'erContributions', 'erContributionAriaLabel')]
        : []),
    ];
  });
}

/** What has been paid in this year, all together. */
@Component({
  selector: 'pxa-retirement-summary-header',
  imports: [RetirementSummaryComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="lum-hub-marquee">
      <div
        role="note"
        [attr.aria-label]="
          'mobile.retirement.contributionSummaryAriaLabel'
            | transloco: { amount: (total() | pxaMoney), plan: ('pellix.Total' | transloco) }
        "
      >
        <h2>{{ 'mobile.retirement.totalContributionSummary' | transloco }}</h2>
        <p class="total">{{ total() | pxaMoney }}</p>
        <p>{{ 'mobile.retirement.allPlansForYear' | transloco: { year } }}</p>
      </div>
    </div>
    <pxa-divider />
    <pxa-retirement-summary
      ariaPlanName="mobile.pay.total"
      [summary]="summary()"
      [showErContributionAmt]="showErYtdContributionAmt()"
    />
  `,
  styles: `
    :host {
      display: block;
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    .lum-hub-marquee {
      padding: var(--orvo_sys_space_l);
      text-align: center;
    }
    h2,
    p {
      margin: 0;
      font: var(--orvo_sys_type_small);
    }
    .total {
      font: var(--orvo_sys_type_title);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class RetirementSummaryHeaderComponent {
  readonly summary = input<Contributions | null>();
  readonly showErYtdContributionAmt = input<boolean | null>(false);
  protected readonly year = new Date().getFullYear();
  protected readonly total = computed(() => this.summary()?.combinedYtdContributionAmt ?? 0);
}
