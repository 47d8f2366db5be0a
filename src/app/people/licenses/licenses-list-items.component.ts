import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { License } from './licenses.model';

/** What needs care about a license: it has expired, or soon will. */
@Component({
  selector: 'pxa-license-warnings',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (license().isExpired) {
      <orvo-icon
        role="img"
        name="warning"
        color="important"
        data-automation="licenses-cert-item-expired"
        [attr.aria-label]="'mobile.people.licenses.licenseIsExpired' | transloco"
      />
    }
    @if (license().isExpiring) {
      <orvo-icon
        role="img"
        name="warning-outline"
        color="warning"
        data-automation="licenses-cert-item-expiring"
        [attr.aria-label]="'mobile.people.licenses.licenseIsExpiring' | transloco"
      />
    }
  `,
  styles: `
    :host {
      font-size: 1.25rem;
    }
  `,
})
export class LicenseWarningsComponent {
  readonly license = input.required<License>();
}

/** One row for each license, which opens it. */
@Component({
  selector: 'pxa-licenses-list-items',
  imports: [LicenseWarningsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul pxaRows>
      @for (license of shown(); track license.id) {
        <li>
          <button
            pxaRow
            type="button"
            data-automation="licenses-cert-item"
            [class.selected]="showSelected() && license.id === selectedItem()"
            [attr.aria-current]="showSelected() && license.id === selectedItem() ? 'true' : null"
            (click)="licenseSelected.emit(license.id)"
          >
            <span data-automation="licenses-cert-item-label-license-code">{{ license.licenseCode?.description }}</span>
            <pxa-license-warnings rowValue [license]="license" />
            @if (license.provider?.description; as provider) {
              <span rowLine data-automation="licenses-cert-item-label-provider">{{ provider }}</span>
            }
            @if (license.renewal) {
              <span rowLine data-automation="licenses-cert-item-label-renewal">
                @if (license.isExpired) {
                  {{ 'mobile.people.licenses.expiredOn' | transloco: { day: license.renewal | pxaDate } }}
                } @else {
                  {{
                    'mobile.people.licenses.expiresIn'
                      | transloco: { duration: license.renewal | pxaDurationFormat: 'expiration' }
                  }}
                }
              </span>
            }
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    .selected {
      background: color-mix(in srgb, var(--orvo_sys_color_brand_onLight) 10%, transparent);
    }
  `,
})
export class LicensesListItemsComponent {
  readonly licenses = input.required<readonly License[]>();
  readonly selectedItem = input<string | null>();
  readonly showSelected = input(false);
  /** 0: all of them. */
  readonly numberOfItems = input(0);
  readonly licenseSelected = output<string>();

  protected readonly shown = computed(() =>
    this.numberOfItems() > 0 ? this.licenses().slice(0, this.numberOfItems()) : this.licenses(),
  );
}
