import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';

/** Offers a newer form than the one that the current elections were made on. A tap anywhere takes it. */
@Component({
  selector: 'pxa-try-new-form-banner',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(click)': 'clicked.emit()' },
  template: `
    <orvo-icon name="information-circle-outline" [iconAriaLabel]="'mobile.common.informationIcon' | transloco" />
    <div>
      <ng-content />
      <orvo-button emphasis="low" isOutdented type="button" data-automation="try-new-form-button">{{
        'mobile.pay.modelMyPay.tryNewForm' | transloco
      }}</orvo-button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--orvo_sys_space_m);
      padding: var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_info_soft);
      cursor: pointer;
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_info_text);
      flex: none;
      font-size: 1.5rem;
    }
  `,
})
export class TryNewFormBannerComponent {
  readonly clicked = output();
}
