import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, OnInit, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { ShownTexts } from '../../../core/text/shown-texts';
import { RequiredFlagsDirective } from '../../../ui-kit/flags/flag.directives';
import { NumberPipe } from '../../../ui-kit/pipes/number.pipes';
import { MoreActions } from '../../../ui-kit/popover/more-actions.service';
import { TimeOffFigureComponent } from '../../shared/off/time-off-figure.component';
import { TavroTimeOffLoads } from './tavro-time-off-lists';
import { TavroTimeOffForm } from './tavro-time-off-form.service';
import * as timeOff from './tavro-time-off.state';

/** How much is left of one kind of time off, and the way to ask for some. */
@Component({
  selector: 'tavro-time-off-display-header',
  imports: [IonButton, NgTemplateOutlet, NumberPipe, RequiredFlagsDirective, TimeOffFigureComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-time-off-figure
      daKey="tavro-time-off-plan-picker"
      [value]="balance()?.quantity | pxaNumber"
      [unit]="unit()"
      [name]="balance()?.payCodeDescription"
      [loading]="loading()"
      (choose)="selectPlan($event)"
    >
      @if (balance()) {
        <ion-button
          *pxaRequiredFlags="editFlag"
          expand="block"
          shape="round"
          class="lum-button-primary"
          data-automation="tavro-request-time-off-button"
          [disabled]="!isPtoRequestAllowed()"
          (click)="showRequestTimeOff()"
          >{{ 'pellix.RequestTimeOff' | transloco }}</ion-button
        >
        @if (error() && !settings().value) {
          <ng-container [ngTemplateOutlet]="failure" />
        } @else if (!isPtoRequestAllowed()) {
          <p>{{ 'mobile.core.noRequestPlans' | transloco }}</p>
        }
      } @else if (error()) {
        <ng-container [ngTemplateOutlet]="failure" />
      } @else {
        <p>{{ 'mobile.time.timeoff.noBalances' | transloco }}</p>
      }
    </pxa-time-off-figure>
    <ng-template #failure>
      <p>{{ 'mobile.time.timeoff.error.loadPlans' | transloco }}</p>
      <ion-button fill="clear" shape="round" color="secondary" (click)="loadSummary()">{{
        'mobile.common.tryAgain' | transloco
      }}</ion-button>
    </ng-template>
  `,
})
export class TavroTimeOffDisplayHeaderComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly loads = inject(TavroTimeOffLoads);
  private readonly form = inject(TavroTimeOffForm);
  private readonly more = inject(MoreActions);

  private readonly texts = inject(ShownTexts);

  protected readonly editFlag = flag.TAVRO_MYSELF_TIME_OFF_EDIT;
  private readonly balances = this.store.selectSignal(timeOff.selectTavroBalances);
  private readonly isLoaded = this.store.selectSignal(timeOff.selectTavroBalancesLoaded);
  protected readonly settings = this.store.selectSignal(timeOff.selectTavroScheduleSettings);
  private readonly balancesError = this.store.selectSignal(timeOff.selectTavroBalancesError);
  protected readonly balance = this.store.selectSignal(timeOff.selectTavroSelectedBalance);
  protected readonly error = computed(() => this.balancesError() ?? this.settings().error);
  protected readonly loading = computed(
    () => !this.error() && (!this.isLoaded() || (this.settings().value === null && this.settings().loading)),
  );
  protected readonly isPtoRequestAllowed = computed(() => {
    const settings = this.settings().value;
    return !!settings && settings.ptoRequestAllowed !== false;
  });
  /** Beside the figure stands the bare unit. */
  protected readonly unit = computed(() => {
    const key = this.balance()?.unitLbl;
    return key ? this.texts.translate(key, { value: '' }).trim().toLowerCase() : '';
  });

  ngOnInit(): void {
    this.loads.ensureBalances();
    const { value, loading } = this.settings();
    if (!value && !loading) this.store.dispatch(timeOff.LoadTavroCompanyScheduleSettings());
  }

  protected loadSummary(): void {
    this.loads.loadBalances();
    this.store.dispatch(timeOff.LoadTavroCompanyScheduleSettings());
  }

  protected selectPlan(event: Event): void {
    const plans = this.balances().map(({ payCodeId, payCodeDescription }) => ({
      label: { value: payCodeDescription },
      handler: () => this.store.dispatch(timeOff.SelectTavroPayCode({ payload: { payCodeId } })),
    }));
    void this.more.present(event, plans);
  }

  protected showRequestTimeOff(): void {
    this.form.open({ payCodeId: this.balance()?.payCodeId });
  }
}
