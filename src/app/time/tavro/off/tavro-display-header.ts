import { ChangeDetectionStrategy, Component, OnInit, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { ModalController } from '../../../core/overlays/modal-controller';
import { OverlayOpener } from '../../../core/overlays/overlay-opener.service';
import { RequiredFlagsDirective } from '../../../ui-kit/flags/flag.directives';
import { NumberPipe } from '../../../ui-kit/pipes/number.pipes';
import { MoreActions } from '../../../ui-kit/popover/more-actions.service';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { OrvoProgressCircular } from '../../../../ds/orvo-progress-circular';
import { TavroTimeOffLoads } from './tavro-time-off-lists';
import * as timeOff from './tavro-time-off.state';
import { TAVRO_REQUEST_FORM } from './tavro-time-off.effects';

/** How much is left of one kind of time off, and the way to ask for some. */
@Component({
  selector: 'tavro-time-off-display-header',
  imports: [IonButton, NumberPipe, OrvoIcon, OrvoProgressCircular, RequiredFlagsDirective, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <orvo-progress-circular size="small" mode="indeterminate" />
    } @else if (balance(); as shown) {
      <button
        type="button"
        class="lum-hub-marquee"
        data-automation="tavro-time-off-plan-picker"
        (click)="selectPlan($event)"
      >
        <span class="figure"
          >{{ shown.quantity | pxaNumber }}
          <small>{{ unit() | transloco }}</small>
        </span>
        <span class="plan">{{ shown.payCodeDescription }} <orvo-icon name="caret-down" aria-hidden="true" /></span>
      </button>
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
      @if (!isPtoRequestAllowed()) {
        <p>{{ 'mobile.core.noRequestPlans' | transloco }}</p>
      }
    } @else if (error()) {
      <p class="error-label">{{ 'mobile.time.timeoff.error.loadPlans' | transloco }}</p>
      <ion-button fill="clear" shape="round" color="secondary" (click)="loadSummary()">{{
        'mobile.common.tryAgain' | transloco
      }}</ion-button>
    } @else {
      <p class="error-label">{{ 'mobile.time.timeoff.noBalances' | transloco }}</p>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_l) var(--orvo_sys_page_side);
      text-align: center;
    }
    button {
      display: grid;
      gap: var(--orvo_sys_space_xs);
      min-height: var(--orvo_sys_touch_target);
      border: 0;
      background: none;
      color: inherit;
      font: var(--orvo_sys_type_body);
      cursor: pointer;
    }
    .figure {
      font: var(--orvo_sys_type_figure);
      font-variant-numeric: tabular-nums;
    }
    small {
      font: var(--orvo_sys_type_body);
    }
    .plan {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--orvo_sys_space_xs);
    }
    ion-button {
      width: min(100%, 22rem);
    }
    p {
      margin: 0;
    }
  `,
})
export class TavroTimeOffDisplayHeaderComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly loads = inject(TavroTimeOffLoads);
  private readonly modals = inject(ModalController);
  private readonly overlays = inject(OverlayOpener);
  private readonly more = inject(MoreActions);

  protected readonly editFlag = flag.TAVRO_MYSELF_TIME_OFF_EDIT;
  private readonly balances = this.store.selectSignal(timeOff.selectTavroBalances);
  private readonly isLoaded = this.store.selectSignal(timeOff.selectTavroBalancesLoaded);
  private readonly settings = this.store.selectSignal(timeOff.selectTavroScheduleSettings);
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
  protected readonly unit = computed(() =>
    this.balance()?.unitLbl.includes('.day') ? 'mobile.time.days' : 'mobile.time.hours',
  );

  ngOnInit(): void {
    this.loads.ensureBalances();
    if (!this.settings().value) this.store.dispatch(timeOff.LoadTavroCompanyScheduleSettings());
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
    const payCodeId = this.balance()?.payCodeId;
    void this.overlays.open(async () => {
      const { TavroTimeOffRequestFormComponent } = await import('./tavro-request-form');
      return this.modals.create({
        id: TAVRO_REQUEST_FORM,
        component: TavroTimeOffRequestFormComponent,
        componentProps: { payCodeId },
        cssClass: 'lum-form',
      });
    });
  }
}
