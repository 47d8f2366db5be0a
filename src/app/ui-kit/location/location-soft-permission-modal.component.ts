import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { EnableLocation } from '../../core/location/geolocation.store';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { SheetComponent } from '../sheet/sheet.component';

/** Says in the app's own words what the place is needed for, before the system asks. */
@Component({
  selector: 'pxa-location-soft-permission-modal',
  imports: [IonButton, OrvoIcon, SheetComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet padded [sheetTitle]="'mobile.location.permissions.title' | transloco" (closed)="dismiss()">
      <section>
        <orvo-icon name="location-outline" aria-hidden="true" />
        <h2>{{ 'mobile.location.permissions.softPermissionTitle' | transloco }}</h2>
        <p>
          {{ 'mobile.location.permissions.requiredForFeature' | transloco: { feature: forFeatureToken() | transloco } }}
          {{ 'mobile.location.permissions.usageDetails' | transloco }}
        </p>
        <ion-button expand="block" shape="round" data-automation="share-location" (click)="enableLocation()">{{
          'mobile.location.permissions.action.shareLocation' | transloco
        }}</ion-button>
        <ion-button expand="block" fill="clear" shape="round" data-automation="not-now" (click)="dismiss()">{{
          'pellix.NotNow' | transloco
        }}</ion-button>
        <p class="later">{{ 'mobile.location.permissions.manageDescription' | transloco }}</p>
      </section>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    section {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_m);
      text-align: center;
    }
    orvo-icon {
      align-self: center;
      font-size: 4rem;
    }
    h2,
    p {
      margin: 0;
    }
    .later {
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class LocationSoftPermissionModal {
  private readonly store = inject(Store);
  private readonly modals = inject(ModalController);

  /** The key of the feature's name. */
  readonly forFeatureToken = input.required<string>();

  protected enableLocation(): void {
    this.store.dispatch(EnableLocation());
    this.dismiss();
  }
  protected dismiss(): void {
    void this.modals.dismiss();
  }
}
