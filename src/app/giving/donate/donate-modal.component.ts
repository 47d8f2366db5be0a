import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formChange } from '../../core/changes/form-change';
import { AlertsService } from '../../core/overlays/alerts.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CampaignDetailComponent } from '../campaign/campaign-detail.component';
import { MatchPercentPipe } from '../campaign/match-percent.pipe';
import { GivingAccessService } from '../giving-access.service';
import { AddNewDonation, givingActions } from '../giving.actions';
import { selectCampaignDetail } from '../giving.state';
import { DonationCoreFormComponent, donationIn } from './donation-core-form.component';

/** What a campaign is about, and the form to give to it. Who may only look sees no form. */
@Component({
  selector: 'pxa-donate-modal',
  imports: [CampaignDetailComponent, DonationCoreFormComponent, MatchPercentPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="(canEdit() ? 'mobile.giving.donate' : 'mobile.giving.campaignDetails') | transloco"
      [saving]="change.isSaving()"
      [hideSubmitButton]="!canDonate()"
    >
      @if (error(); as failure) {
        <pxa-list-placeholder showRetry [error]="failure" (retry)="load()">{{
          'mobile.common.communicationHiccup' | transloco
        }}</pxa-list-placeholder>
      } @else if (campaign(); as shown) {
        <pxa-campaign-detail [campaign]="shown" />
        @if (canDonate()) {
          <form nestedForm [formGroup]="form" (ngSubmit)="onSubmit()">
            <header>
              <h3>{{ 'mobile.giving.donationDetails' | transloco }}</h3>
              @if (shown.companyMatch; as match) {
                <p>{{ 'mobile.giving.companyMatchDescription' | transloco: { match: match | pxaMatchPercent } }}</p>
              }
            </header>
            <pxa-donation-core-form
              [presetAmounts]="shown.presetAmounts"
              [companies]="shown.companies"
              [defaultCompanyId]="shown.defaultCompanyId"
              [maxAmount]="shown.maxAmount"
              [companySubtext]="'mobile.giving.companySelectInfo' | transloco"
              [amountSubtext]="'mobile.giving.amountMustBeGreaterThan0' | transloco"
            />
            @if (shown.allowRecurring) {
              <div class="recurring">
                <orvo-checkbox formControlName="isRecurring">
                  {{ 'mobile.giving.EnableRecurringDonation' | transloco }}
                  @if (shown.deductionEndDate; as day) {
                    <small>{{ 'mobile.giving.campaignEnds' | transloco: { date: day | pxaDate: 'MMM dd, y' } }}</small>
                  }
                </orvo-checkbox>
                <orvo-button
                  iconOnly
                  type="button"
                  emphasis="low"
                  parentIcon="information-circle-outline"
                  [parentIconAriaLabel]="'mobile.giving.aboutRecurringDonations' | transloco"
                  (click)="showRecurringInfo()"
                />
              </div>
            }
          </form>
        } @else if (canEdit()) {
          <pxa-warning [label]="'mobile.giving.noPayrollForDonation' | transloco" />
        }
      } @else {
        <pxa-list-spinner />
      }
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form,
    pxa-warning {
      margin-top: var(--orvo_sys_space_xl);
    }
    form {
      display: grid;
      gap: 20px;
    }
    h3,
    p {
      margin: 0;
    }
    h3 {
      font: var(--orvo_sys_type_heading);
    }
    .recurring {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--orvo_sys_space_s);
    }
    small {
      display: block;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class DonateModalComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);

  readonly campaignId = input.required<string>();

  private readonly detail = computed(() =>
    this.store.selectSignal(selectCampaignDetail({ campaignId: this.campaignId() }))(),
  );
  protected readonly campaign = computed(() => this.detail().value);
  /** A campaign that is there stays, whatever became of a newer answer. */
  protected readonly error = computed(() => (this.campaign() ? null : this.detail().error));
  protected readonly canEdit = toSignal(inject(GivingAccessService).canEditGiving(), { initialValue: false });
  /** Near its end a campaign may have no pay date left. */
  protected readonly canDonate = computed(
    () => this.canEdit() && !!this.campaign()?.companies.some((company) => company.possibleDeductionDates.length > 0),
  );

  protected readonly form = new FormGroup({ isRecurring: new FormControl(false, { nonNullable: true }) });
  protected readonly change = formChange();

  ngOnInit(): void {
    this.load();
  }

  protected load(): void {
    this.store.dispatch(givingActions.loadCampaignDetail({ payload: { campaignId: this.campaignId() } }));
  }

  protected onSubmit(): void {
    const campaign = this.campaign();
    if (this.form.invalid || !campaign) return;
    const { campaignId, allowRecurring } = campaign;
    const isRecurring = allowRecurring && this.form.controls.isRecurring.value;
    this.change.dispatch(AddNewDonation({ payload: { ...donationIn(this.form), campaignId, isRecurring } }));
  }

  protected showRecurringInfo(): void {
    void this.alerts.tell({
      header: 'mobile.giving.EnableRecurringDonation',
      message: 'mobile.giving.recurringDonationInfo',
    });
  }
}
