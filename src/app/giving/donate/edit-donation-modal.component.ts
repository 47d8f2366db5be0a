/*
 * Links the edit form to the store: it selects the campaign and the donations taken for one
 * donation, employee and year, and loads the campaign on opening and on retry. The form's two
 * outputs become functions that go through one subject, which waits for the employee's id, builds
 * the action with it and dispatches it. The saving state of that change flows back to the form.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Action, Store } from '@ngrx/store';
import { Subject, exhaustMap, filter, first, map } from 'rxjs';
import { formChange } from '../../core/changes/form-change';
import { GivingAccessService } from '../giving-access.service';
import { EditScheduledDonation, StopDonation, givingActions } from '../giving.actions';
import { Donation, DonationChoice } from '../giving.records';
import {
  selectCampaignDetail,
  getProcessedDonationsForCampaign,
  getProcessingDonationsForCampaign,
} from '../giving.state';
import { EditDonationFormComponent } from './edit-donation-form.component';

/** Gives the form what it shows, and sends what the user has decided. */
@Component({
  selector: 'pxa-edit-donation-modal',
  imports: [EditDonationFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-edit-donation-form
      [campaignDetail]="campaign().value"
      [error]="campaign().error"
      [donation]="donation()"
      [processedDonations]="processedDonations()"
      [processingDonations]="processingDonations()"
      [submitting]="change.isSaving()"
      (submitted)="onSubmit($event)"
      (stopDonation)="stopDonation()"
      (retry)="load()"
    />
  `,
  styles: `
    :host,
    pxa-edit-donation-form {
      display: contents;
    }
  `,
})
export class EditDonationModalComponent implements OnInit {
  private readonly store = inject(Store);

  readonly donation = input.required<Donation>();
  readonly employeeId = input.required<string>();
  readonly year = input.required<string>();

  private readonly place = computed(() => ({
    campaignId: this.donation().campaignId,
    employeeId: this.employeeId(),
    year: this.year(),
  }));
  /**
   * The inner call makes a signal for the present place and the outer call reads it at once, so
   * the result follows both the inputs and the store.
   */
  protected readonly campaign = computed(() => this.store.selectSignal(selectCampaignDetail(this.place()))());
  protected readonly processedDonations = computed(() =>
    this.store.selectSignal(getProcessedDonationsForCampaign(this.place()))(),
  );
  protected readonly processingDonations = computed(() =>
    this.store.selectSignal(getProcessingDonationsForCampaign(this.place()))(),
  );

  protected readonly change = formChange();
  /** What the user has decided, for an employee who may not be known yet. */
  private readonly decisions = new Subject<(employeeId: string) => Action>();

  constructor() {
    const employeeId$ = inject(GivingAccessService).getCurrentEmployeeId().pipe(filter(Boolean));
    // While an id is awaited, further decisions are dropped, including a stop after an edit.
    // Taking just the first id completes the inner stream, which lets the next decision through.
    // Closing the modal abandons one that is still waiting.
    this.decisions
      .pipe(
        // exhaustMap: a second tap means the same donation
        exhaustMap((decide) => employeeId$.pipe(first(), map(decide))),
        takeUntilDestroyed(),
      )
      .subscribe((action) => this.change.dispatch(action));
  }

  /**
   * Required inputs can't be read in the constructor yet, so loading waits until here.
   */
  ngOnInit(): void {
    this.load();
  }

  protected load(): void {
    const { campaignId } = this.donation();
    this.store.dispatch(givingActions.loadCampaignDetail({ payload: { campaignId } }));
  }

  protected onSubmit(values: DonationChoice): void {
    const { campaignId, donationId } = this.donation();
    // The employee's id comes from the access service, not from the input, which serves to select
    // from the store.
    this.decisions.next((employeeId) =>
      EditScheduledDonation({ payload: { ...values, donationId, campaignId, employeeId } }),
    );
  }

  protected stopDonation(): void {
    const { campaignId, donationId, donationDate } = this.donation();
    // Taken from the donation's own date, so it may differ from the year input that selects the
    // lists.
    const year = donationDate.slice(0, 4);
    this.decisions.next((eeId) => StopDonation({ payload: { eeId, campaignId, donationId, year } }));
  }
}
