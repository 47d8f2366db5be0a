import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatDate, formatDateRange } from '../../core/dates/date-format';
import { Company } from '../../core/employee-data/people/employee.model';
import { formatMoney } from '../../core/numbers/money';
import { activeLanguage } from '../../core/text/active-language';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { RetirementInfoModalsService } from './retirement-info-modals.service';
import { ContributionType, RetirementPlan, perPayText } from './retirement.model';

/** One plan in the list. */
@Component({
  selector: 'pxa-retirement-plan-summary',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <span class="name">{{ summary().employeeDescription }}</span>
    @if (companyName(); as company) {
      <span class="muted">{{ company }}</span>
    }
    @if (!summary().isActive) {
      <span class="muted">{{ 'pellix.Inactive' | transloco }}</span>
    }
    <span class="columns">
      @for (column of columns(); track column.label) {
        <span>
          <strong>{{ column.amount | pxaMoney }}</strong>
          <span class="muted">{{ column.label | transloco }}</span>
          @if (column.perPay !== null) {
            <span class="muted">{{
              'mobile.retirement.perPaycheckContribution' | transloco: { pay: column.perPay }
            }}</span>
          }
        </span>
      }
    </span>
    <pxa-divider />
    <strong>{{ summary().combinedYtdContributionAmt | pxaMoney }}</strong>
    <span class="muted">{{ 'mobile.retirement.totalContributed' | transloco }}</span>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      padding: var(--orvo_sys_space_l);
      text-align: start;
    }
    .name {
      font: var(--orvo_sys_type_heading);
    }
    .columns {
      display: flex;
      flex-wrap: wrap;
      gap: var(--orvo_sys_space_m);
      margin-block: var(--orvo_sys_space_m);
    }
    .columns > span {
      display: flex;
      flex: 1 1 9rem;
      flex-direction: column;
    }
    strong {
      font-variant-numeric: tabular-nums;
    }
    .muted {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    pxa-divider {
      margin-bottom: var(--orvo_sys_space_m);
    }
  `,
})
export class RetirementPlanSummaryComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();

  readonly summary = input.required<RetirementPlan>();
  readonly companyList = input<readonly Company[] | null>();

  protected readonly companyName = computed(() => {
    const companies = this.companyList() ?? [];
    return companies.length > 1 ? companies.find(({ id }) => id === this.summary().companyId)?.name : undefined;
  });
  protected readonly columns = computed(() => {
    const plan = this.summary();
    const perPay = (type: ContributionType, amount: number, isPaid: boolean) =>
      plan.isActive && isPaid ? perPayText(type, amount, this.language(), this.texts) : null;
    const employerPays = !!plan.erPayPerContributionAmt;
    return [
      {
        amount: plan.eeYtdContributionAmt,
        label: 'mobile.retirement.myContributions',
        perPay: perPay(plan.eePayPerContributionType, plan.eePayPerContributionAmt, true),
      },
      ...(employerPays || plan.erYtdContributionAmt
        ? [
            {
              amount: plan.erYtdContributionAmt,
              label: 'mobile.retirement.erContributions',
              perPay: perPay(plan.erPayPerContributionType, plan.erPayPerContributionAmt, employerPays),
            },
          ]
        : []),
    ];
  });
}

interface DetailRow {
  readonly value: string;
  readonly label: string;
  readonly info?: { readonly label: string; readonly show: () => Promise<void> };
}

/** Everything about one plan. */
@Component({
  selector: 'pxa-retirement-plan-details',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dl>
      @for (row of rows(); track row.label) {
        <div>
          <dt>{{ row.label | transloco }}</dt>
          <dd>{{ row.value }}</dd>
          @if (row.info; as info) {
            <dd class="info">
              <button type="button" [attr.aria-label]="info.label | transloco" (click)="info.show()">
                <orvo-icon name="information-circle-outline" aria-hidden="true" />
              </button>
            </dd>
          }
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    /* a screen reader says the name first, the eye finds the value first */
    div {
      display: grid;
      grid-template: 'value info' auto 'name info' auto / 1fr auto;
      align-content: center;
      min-height: 3.5rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
    }
    div + div {
      border-top: 1px solid var(--orvo_sys_color_divider);
    }
    dt {
      grid-area: name;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    dd {
      grid-area: value;
      margin: 0;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
    .info {
      grid-area: info;
    }
    button {
      width: var(--orvo_sys_touch_target);
      height: var(--orvo_sys_touch_target);
      border: 0;
      background: none;
      font-size: 1.5rem;
    }
  `,
})
export class RetirementPlanDetailsComponent {
  private readonly texts = inject(ShownTexts);
  private readonly language = activeLanguage();
  private readonly modals = inject(RetirementInfoModalsService);

  readonly plan = input.required<RetirementPlan>();

  protected readonly rows = computed((): readonly DetailRow[] => {
    const [plan, language] = [this.plan(), this.language()];
    const { modals } = this;
    const money = (value: number | undefined) => formatMoney(value ?? 0, language);
    const isPerPay =
      plan.erCalcRuleCodeDescription !== 'None' &&
      (plan.erPayPerContributionType === ContributionType.NONE
        ? !!plan.erYtdContributionAmt
        : !!plan.erPayPerContributionAmt);
    const hasGoal = !!plan.eeGoalRule?.trim() && plan.eeGoalRule !== 'Z';
    const { deductionStartDate: start, deductionStopDate: stop } = plan;
    const rows: (DetailRow | false)[] = [
      { value: plan.employeeDescription, label: 'pellix.planType' },
      !plan.isActive && { value: this.texts.translate('pellix.Inactive'), label: 'pellix.Status' },
      {
        value: perPayText(plan.eePayPerContributionType, plan.eePayPerContributionAmt, language, this.texts),
        label: 'mobile.retirement.contributionAmountPerPay',
        info: {
          label: 'mobile.retirement.eeContributionInfoIconAria',
          show: () =>
            modals.displayHowIsMyContributionCalculatedModal(plan.eeCalcRuleCodeDescription, plan.payFrequency),
        },
      },
      hasGoal && {
        value: money(plan.eeGoalAmt),
        label: 'mobile.retirement.myContributionGoal',
        info: {
          label: 'mobile.retirement.contributionGoalsInfoIconAria',
          show: () => modals.displayWhatIsMyContributionGoalModal(plan),
        },
      },
      {
        value: money(plan.eeYtdContributionAmt),
        label: hasGoal ? 'mobile.retirement.goalToDate' : 'mobile.retirement.myContributions',
        info: hasGoal
          ? { label: 'mobile.retirement.goalToDateInfoIconAria', show: () => modals.displayGoalToDateModal() }
          : undefined,
      },
      isPerPay && {
        value: perPayText(plan.erPayPerContributionType, plan.erPayPerContributionAmt, language, this.texts),
        label: 'mobile.retirement.erContributionAmountPerPay',
        info: {
          label: 'mobile.retirement.erContributionInfoIconAria',
          show: () => modals.displayErContributionInfoModal(plan.erCalcRuleCodeDescription),
        },
      },
      (isPerPay || !!plan.erYtdContributionAmt) && {
        value: money(plan.erYtdContributionAmt),
        label: 'mobile.retirement.erContributions',
      },
      !!start &&
        (stop
          ? { value: formatDateRange(start, stop, language), label: 'pellix.EffectiveDeductionStartStop' }
          : { value: formatDate(start, language), label: 'pellix.DedStartDate' }),
    ];
    return rows.filter((row) => row !== false);
  });
}
