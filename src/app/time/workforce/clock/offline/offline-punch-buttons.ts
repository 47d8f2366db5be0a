import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { OrvoIcon } from '../../../../../ds/orvo-icon';
import { OfflinePunchService } from './offline-punch.service';
import { getUnsyncedOfflinePunches, isOfflinePunchBlocked } from './offline-punch.state';

/** Stands beside the notice that there is no connection. */
@Component({
  selector: 'pxa-offline-punch-launch-button',
  imports: [IonButton, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (providerId(); as id) {
      <ion-button
        color="light"
        fill="outline"
        shape="round"
        size="small"
        (click)="service.presentOfflinePunchModal(id)"
      >
        <orvo-icon slot="start" name="time" size="s" aria-hidden="true" />
        {{ 'mobile.time.offlinePunch' | transloco }}
      </ion-button>
    }
  `,
  styles: `
    ion-button {
      min-height: var(--orvo_sys_touch_target);
      margin: 0;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentcolor;
      margin-inline-end: var(--orvo_sys_space_xs);
    }
  `,
})
export class OfflinePunchLaunchButton {
  protected readonly service = inject(OfflinePunchService);
  private readonly providerIds = toSignal(this.service.providerIds$);
  protected readonly providerId = computed(() => this.providerIds()?.[0]);
}

/** On the clock: how many punches the device still keeps. */
@Component({
  selector: 'pxa-offline-punch-button',
  imports: [IonButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (providerId() && punches(); as kept) {
      <ion-button fill="clear" size="small" data-automation="view-offline-punches" (click)="open()"
        >{{ 'mobile.time.offlinePunch.viewOfflinePunch' | transloco }} ({{ kept.length }})</ion-button
      >
    }
  `,
  styles: `
    :host {
      display: block;
      text-align: center;
    }
    ion-button {
      min-height: var(--orvo_sys_touch_target);
    }
  `,
})
export class OfflinePunchButton {
  private readonly store = inject(Store);
  private readonly service = inject(OfflinePunchService);
  private readonly providerIds = toSignal(this.service.providerIds$);
  private readonly isBlocked = this.store.selectSignal(isOfflinePunchBlocked);
  protected readonly providerId = computed(() => this.providerIds()?.[0]);
  protected readonly punches = this.store.selectSignal(getUnsyncedOfflinePunches);

  protected open(): void {
    const id = this.providerId();
    if (id && !this.isBlocked()) this.service.presentOfflinePunchModal(id);
  }
}
