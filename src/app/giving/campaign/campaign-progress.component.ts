import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoLabel } from '../../../ds/orvo-label';
import { OrvoProgressMinimal } from '../../../ds/orvo-progress-minimal';
import { CaptionPipe } from '../../core/text/caption.pipe';
import { MoneyPipe } from '../../ui-kit/pipes/number.pipes';
import { Campaign } from '../giving.records';

interface Progress {
  readonly hasCampaignGoal: boolean;
  /** A fraction of the goal; more than 1 beyond it. */
  readonly campaignProgressPercent: number;
}

/** How far a campaign is: what all employees have pledged, and its goal where it has one. */
@Component({
  selector: 'pxa-campaign-progress',
  imports: [CaptionPipe, MoneyPipe, OrvoLabel, OrvoProgressMinimal, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (progress().hasCampaignGoal) {
      <orvo-progress-minimal
        [value]="progress().campaignProgressPercent"
        [description]="'mobile.giving.campaignProgress' | transloco"
      />
      <div class="amounts">
        @if (showCurrentProgress()) {
          <span
            >{{ 'mobile.giving.donations' | transloco | pxaCaption }}
            {{ campaign()?.totalEmployeesPledged | pxaMoney: 'USD' }}</span
          >
        }
        <span>{{ 'pellix.Goal' | transloco | pxaCaption }} {{ campaign()?.goal | pxaMoney: 'USD' }}</span>
      </div>
    } @else {
      <orvo-label>
        {{ 'mobile.giving.totalDonations' | transloco }}
        <span class="total">{{ campaign()?.totalEmployeesPledged | pxaMoney: 'USD' }}</span>
      </orvo-label>
    }
  `,
  styles: `
    :host {
      display: block;
      font-variant-numeric: tabular-nums;
    }
    .amounts {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 var(--orvo_sys_space_l);
      margin-top: var(--orvo_sys_space_s);
    }
    .total {
      display: block;
      color: var(--orvo_sys_color_success);
      font: var(--orvo_sys_type_figure);
    }
    :host-context(pxa-campaign-summary) .total {
      color: inherit;
      font: var(--orvo_sys_type_body);
    }
  `,
})
export class CampaignProgressComponent {
  readonly campaign = input<Campaign | null>();
  readonly showCurrentProgress = input(true);

  /** Between two campaigns the last one's stays, so that the view doesn't jump. */
  protected readonly progress = linkedSignal<Campaign | null | undefined, Progress>({
    source: this.campaign,
    computation: (campaign, previous) => {
      if (!campaign) return previous?.value ?? { hasCampaignGoal: false, campaignProgressPercent: 0 };
      const goal = campaign.goal ?? 0;
      const hasCampaignGoal = goal > 0;
      return { hasCampaignGoal, campaignProgressPercent: hasCampaignGoal ? campaign.totalEmployeesPledged / goal : 0 };
    },
  });
}
