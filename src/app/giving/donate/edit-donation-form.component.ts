/*
 * Shows a scheduled donation for editing and emits either the changed choice or the wish to stop
 * it; acting on that is left to the parent, whose submitting input blocks both outputs meanwhile.
 * The donation, its campaign and the donations already taken arrive separately, so the derived
 * values allow for any of them to be absent. The form appears once there is a donation together
 * with either its campaign or a "not found" failure. Another failure offers a retry, and until
 * then a spinner shows.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { failureKind } from '../../core/errors/failure-kind';
import { AlertsService } from '../../core/overlays/alerts.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CampaignDetail, Donation, DonationChoice } from '../giving.records';
import { DonationCoreFormComponent, donationIn } from './donation-core-form.component';

/** Changes a scheduled donation, or stops it. */
@Component({
  selector: 'pxa-edit-donation-form',
  imports: [DonationCoreFormComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="'mobile.giving.editDonation' | transloco"
      [saving]="submitting()"
      [hideSubmitButton]="!donation() || companies().length === 0"
    >
      @let edited = donation();
      @if (edited && (campaignDetail() || campaignIsGone())) {
        <form nestedForm [formGroup]="form" (ngSubmit)="onSubmit()">
          <header>
            <h2>{{ campaignName() }}</h2>
            @if (isRecurring()) {
              <p class="wide">{{ 'mobile.giving.recurringDonationTag' | transloco }}</p>
            }
          </header>
          @if (companies().length > 0) {
            <pxa-donation-core-form
              [companies]="companies()"
              [defaultCompanyId]="edited.companyId"
              [defaultDonationDate]="edited.donationDate"
              [defaultAmount]="edited.amount"
              [maxAmount]="campaignDetail()?.maxAmount"
              [payDateSelectorDisabled]="payDateSelectorDisabled()"
              [amountSubtext]="'mobile.giving.amountMustBeGreaterThan0' | transloco"
              [companySubtext]="'mobile.giving.companySelectInfo' | transloco"
              [donationDateSubtext]="donationDateSubtext()"
              [donationDateLabelKey]="dateFieldLableKey()"
            />
          } @else if (campaignDetail()) {
            <pxa-warning [label]="'mobile.giving.noPayrollForDonation' | transloco" />
          }
          <ion-button
            fill="outline"
            shape="round"
            color="danger"
            type="button"
            [disabled]="submitting()"
            (click)="presentStopDonationDialog()"
            >{{ 'mobile.giving.stopDonation' | transloco }}</ion-button
          >
          @if (isRecurring()) {
            <pxa-warning class="narrow" [label]="'mobile.giving.recurringDonationWarning' | transloco" />
          }
        </form>
      } @else if (error()) {
        <pxa-list-placeholder showRetry [error]="error()" (retry)="retry.emit()">{{
          'mobile.common.communicationHiccup' | transloco
        }}</pxa-list-placeholder>
      } @else {
        <pxa-list-spinner />
      }
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    h2,
    p {
      margin: 0;
    }
    h2 {
      font: var(--orvo_sys_type_title);
      overflow-wrap: anywhere;
    }
    p {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    ion-button {
      justify-self: center;
      text-transform: uppercase;
    }
    @media (min-width: 768px) {
      .narrow {
        display: none;
      }
    }
    @media (max-width: 767.98px) {
      .wide {
        display: none;
      }
    }
  `,
})
export class EditDonationFormComponent {
  private readonly alerts = inject(AlertsService);
  private readonly texts = inject(ShownTexts);

  readonly campaignDetail = input<CampaignDetail | null>();
  readonly donation = input<Donation | null>();
  readonly processedDonations = input<readonly Donation[] | null>();
  readonly processingDonations = input<readonly Donation[] | null>();
  /** Why the campaign didn't come. */
  readonly error = input<unknown>();
  readonly submitting = input(false);
  readonly submitted = output<DonationChoice>();
  readonly stopDonation = output();
  readonly retry = output();

  /**
   * Declared without controls, because the core form adds its group at run time; donationIn later
   * finds the choice there.
   */
  protected readonly form = new FormGroup({});
  /** What is still taken for it can be stopped all the same. */
  protected readonly campaignIsGone = computed(() => failureKind(this.error()) === 'not found');
  /**
   * The donation's own copy of the name serves while the campaign is missing, and for one that is
   * gone.
   */
  protected readonly campaignName = computed(() => this.campaignDetail()?.name ?? this.donation()?.campaignName ?? '');
  protected readonly isRecurring = computed(() => !!this.donation()?.isRecurring);
  /**
   * A recurring donation that has begun goes on from pay to pay: its next date isn't the user's to choose. One that
   * leaves out a pay day is still to begin: what was taken was another one, stopped since.
   */
  protected readonly payDateSelectorDisabled = computed(() => {
    // Lists that haven't come count as empty, so the pay date can start out selectable and become
    // locked once a recurring donation turns up in them.
    const taken = [...(this.processedDonations() ?? []), ...(this.processingDonations() ?? [])];
    const { companyId, donationDate = '' } = this.donation() ?? {};
    const payroll = this.campaignDetail()?.companies.find((company) => company.companyId === companyId);
    // Days are compared as text, which follows the calendar because the year stands first. With
    // the 14th and 28th on offer, a donation dated the 28th skips the 14th and so is still to
    // begin; one dated the 14th skips nothing.
    const isToBegin = payroll?.possibleDeductionDates.some((day) => day < donationDate);
    // A company that isn't among the campaign's leaves isToBegin undefined, which counts as not
    // waiting to begin; the donations taken then decide alone.
    return this.isRecurring() && !isToBegin && taken.some((donation) => donation.isRecurring);
  });
  protected readonly dateFieldLableKey = computed(() => {
    // This has to be asked first: a locked date implies a recurring donation, which the next line
    // would label as having its first pay date ahead.
    if (this.payDateSelectorDisabled()) return 'mobile.giving.nextPayDate';
    return this.isRecurring() ? 'mobile.giving.firstPayDate' : 'mobile.giving.payDate';
  });
  protected readonly donationDateSubtext = computed(() =>
    this.payDateSelectorDisabled() ? this.texts.translate('mobile.giving.recurringDonationHasBegun') : null,
  );
  /** The donation's own date stays a choice, also when no new donation could start on it any more. */
  protected readonly companies = computed(() => {
    const { companyId, donationDate } = this.donation() ?? {};
    return (this.campaignDetail()?.companies ?? []).map((company) => {
      const days = company.possibleDeductionDates;
      // Other companies, and a list that already has the date, are passed on as the same objects.
      if (company.companyId !== companyId || !donationDate || days.includes(donationDate)) return company;
      // Without this day the core form wouldn't find its default date and would fill in the first
      // day on offer, so saving without a change would move the donation. The list is copied
      // before sorting, since sort works in place and the campaign's list isn't this component's
      // to alter. With the 14th and 28th on offer, a donation on the 1st yields 1st, 14th, 28th.
      return { ...company, possibleDeductionDates: [...days, donationDate].sort() };
    });
  });

  protected onSubmit(): void {
    // Validity is checked before reading, because donationIn rounds the amount and must not meet
    // an empty one. A submit during a running change is dropped.
    if (this.form.valid && !this.submitting()) this.submitted.emit(donationIn(this.form));
  }

  protected async presentStopDonationDialog(): Promise<void> {
    // The dialog's wording depends on whether the donation recurs, as stopping then ends more than
    // one payment.
    const isSure = await this.alerts.ask(
      {
        header: 'mobile.giving.stopDonationQuestion',
        message: this.isRecurring() ? 'mobile.giving.stopRecurringDonationInfo' : 'mobile.giving.stopDonationInfo',
        values: { campaign: this.campaignName() },
      },
      { cancel: 'mobile.giving.keepDonation', confirm: 'mobile.giving.stopDonation' },
    );
    // Asked after the dialog closes, because a change may have begun while it was open.
    if (isSure && !this.submitting()) this.stopDonation.emit();
  }
}
