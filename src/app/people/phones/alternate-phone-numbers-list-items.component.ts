import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { PhoneNumber } from '../../core/ids/phone-number';
import { PhoneLabelPipe } from '../../ui-kit/pipes/text.pipes';
import { RowComponent } from '../../ui-kit/rows/row.component';
import { RowsComponent } from '../../ui-kit/rows/rows.component';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { AlternatePhoneNumberModalService } from './alternate-phone-number-modal.service';

@Component({
  selector: 'pxa-alternate-phone-numbers-list-items',
  imports: [IonButton, OrvoIcon, PhoneLabelPipe, RowComponent, RowsComponent, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (phone of shown(); track $index) {
        <li>
          <div class="row">
            <div pxaRow>
              {{ phone.number }}
              @if (phone.extension) {
                {{ 'mobile.people.extension' | transloco: { extension: phone.extension } }}
              }
              <span rowLine>{{ phone.type | pxaPhoneLabel }}</span>
              @if (phone.private) {
                <span rowLine>{{ 'pellix.Private' | transloco }}</span>
              }
            </div>
            @if (canEditAltPhoneNumber()) {
              <ion-button
                fill="clear"
                shape="round"
                [attr.aria-label]="
                  'mobile.people.alternatePhoneNumbers.editNumber' | transloco: { number: phone.number }
                "
                (click)="modals.editAlternatePhoneNumber(eeid(), phone, phone.type)"
              >
                <orvo-icon slot="icon-only" name="create-outline" aria-hidden="true" />
              </ion-button>
            }
            @if (canDeleteAltPhoneNumber()) {
              <ion-button
                color="danger"
                fill="clear"
                shape="round"
                [attr.aria-label]="
                  'mobile.people.alternatePhoneNumbers.deleteNumber' | transloco: { number: phone.number }
                "
                (click)="modals.openDeleteAltPhoneNumberAlertModal(eeid(), phone, phone.type)"
              >
                <orvo-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
              </ion-button>
            }
          </div>
        </li>
      }
    </ul>
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
    }
    .row > div {
      flex: 1;
      min-width: 0;
    }
    ion-button {
      min-width: var(--orvo_sys_touch_target);
      min-height: var(--orvo_sys_touch_target);
      margin: 0;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
    ion-button:last-child {
      margin-inline-end: var(--orvo_sys_space_s);
    }
  `,
})
export class AlternatePhoneNumbersListItemsComponent {
  protected readonly modals = inject(AlternatePhoneNumberModalService);

  /** The complete id. */
  readonly eeid = input.required<string>();
  readonly altPhoneNumbers = input.required<readonly PhoneNumber[]>();
  /** All without it. */
  readonly numberOfItems = input<number>();
  readonly canEditAltPhoneNumber = input(false);
  readonly canDeleteAltPhoneNumber = input(false);

  protected readonly shown = computed(() => this.altPhoneNumbers().slice(0, this.numberOfItems()));
}
