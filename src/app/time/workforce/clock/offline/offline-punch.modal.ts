import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { ModalController } from '../../../../core/overlays/modal-controller';
import { activeLanguage } from '../../../../core/text/active-language';
import type { RecentTransfer } from '../../../../embedded/plugin';
import { oneOf } from '../../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { OrvoProgressCircular } from '../../../../../ds/orvo-progress-circular';
import { PunchGuard } from '../../../shared/clock/punch-guard.service';
import {
  CreateOfflinePunch,
  OfflinePunchModalDismissed,
  OfflinePunchModalStarted,
  getCreateOfflinePunchError,
  getLastUserPunch,
  getUnsyncedOfflinePunches,
  isCreateOfflinePunchLoading,
  offlinePunchActions,
} from './offline-punch.state';
import { refusedPunches } from './refused-punches';

const NO_TRANSFER = 'orvo-no-value';

/** Where people punch while there is no connection, and see what the device still keeps. */
@Component({
  selector: 'pxa-offline-punch-modal',
  imports: [IonButton, OrvoProgressCircular, ReactiveFormsModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet padded [sheetTitle]="'mobile.time.offlinePunch' | transloco" (closed)="dismissModal()">
      <form novalidate [formGroup]="form" (ngSubmit)="doOfflinePunch()">
        @if (mruTransfers().length > 0) {
          <pxa-select
            formControlName="transfer"
            [label]="'mobile.time.transfer' | transloco"
            [config]="transferChoice()"
          />
        }
        @if (canCancelDeductions()) {
          <orvo-checkbox formControlName="cancelDeduct">{{
            'mobile.time.offlinePunch.cancelDeduction' | transloco
          }}</orvo-checkbox>
        }
        <ion-button
          expand="block"
          shape="round"
          size="large"
          type="button"
          data-automation="offline-punch"
          [disabled]="isLoading() || !guard.isFree()"
          (click)="doOfflinePunch()"
          >{{ 'mobile.punch.keyword.punch' | transloco }}</ion-button
        >
      </form>
      @if (error()) {
        <p class="error" role="alert">{{ 'mobile.time.offlinePunch.createError' | transloco }}</p>
      }
      @if (isLoading()) {
        <orvo-progress-circular size="small" />
      }
      <div class="kept" role="status">
        <p>
          <strong>{{ 'mobile.time.offlinePunch.unsyncedPunches' | transloco | pxaCaption }}</strong>
        </p>
        @if (unsynced() || !refused()) {
          <p data-automation="unsynced-punches">
            {{
              (unsynced() ? 'mobile.time.offlinePunch.waitingPunches' : 'mobile.time.offlinePunch.noUnsyncedPunches')
                | transloco: { count: unsynced() }
            }}
          </p>
        }
        @if (refused(); as punches) {
          <p>{{ 'mobile.time.offlinePunch.refusedPunches' | transloco: { punches } }}</p>
        }
        @if (lastPunch(); as text) {
          <p>
            <strong>{{ 'mobile.time.offlinePunch.lastPunch' | transloco | pxaCaption }} </strong>{{ text }}
          </p>
        }
      </div>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: var(--orvo_sys_space_l);
    }
    ion-button,
    p {
      margin: 0;
    }
    orvo-progress-circular {
      display: block;
      margin: var(--orvo_sys_space_m) auto 0;
    }
    .error {
      margin-top: var(--orvo_sys_space_m);
      color: var(--orvo_sys_color_important);
    }
    .kept {
      display: grid;
      gap: var(--orvo_sys_space_xs);
      margin-top: var(--orvo_sys_space_l);
      padding-top: var(--orvo_sys_space_l);
      border-top: 1px solid var(--orvo_sys_color_divider, currentcolor);
    }
  `,
})
export class OfflinePunchModal {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);

  readonly canCancelDeductions = input(false);
  readonly mruTransfers = input<readonly RecentTransfer[]>([]);

  protected readonly guard = inject(PunchGuard);
  protected readonly form = new FormGroup({
    transfer: new FormControl(NO_TRANSFER, { nonNullable: true }),
    cancelDeduct: new FormControl(false, { nonNullable: true }),
  });
  protected readonly transferChoice = computed(() =>
    oneOf('mobile.time.transfer', [
      { value: NO_TRANSFER, label: { translationKey: 'mobile.common.none' } },
      ...this.mruTransfers().map(({ transferString }) => ({
        value: transferString,
        label: { value: transferString },
      })),
    ]),
  );
  protected readonly isLoading = this.store.selectSignal(isCreateOfflinePunchLoading);
  protected readonly error = this.store.selectSignal(getCreateOfflinePunchError);
  protected readonly lastPunch = this.store.selectSignal(getLastUserPunch);
  private readonly punches = this.store.selectSignal(getUnsyncedOfflinePunches);
  protected readonly unsynced = computed(() => this.punches()?.filter(({ isRefused }) => !isRefused).length ?? 0);
  private readonly language = activeLanguage();
  protected readonly refused = computed(() => refusedPunches(this.punches() ?? [], this.language()));

  constructor() {
    this.store.dispatch(OfflinePunchModalStarted());
    // the deduction that one punch has cancelled isn't that of the next
    inject(Actions)
      .pipe(ofType(offlinePunchActions.createSuccess), takeUntilDestroyed())
      .subscribe(() => this.form.reset());
  }

  dismissModal(): void {
    this.store.dispatch(OfflinePunchModalDismissed());
    void this.modals.dismiss();
  }

  doOfflinePunch(): void {
    if (this.isLoading() || !this.guard.isFree()) return;
    const { transfer, cancelDeduct } = this.form.getRawValue();
    const hasTransfer = this.mruTransfers().length > 0 && transfer !== NO_TRANSFER;
    this.store.dispatch(
      CreateOfflinePunch({
        payload: {
          cancelDeduct: this.canCancelDeductions() ? cancelDeduct : undefined,
          transfer: hasTransfer ? transfer : undefined,
        },
      }),
    );
  }
}
