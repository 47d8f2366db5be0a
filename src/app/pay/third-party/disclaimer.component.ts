import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Whose figures these are. */
@Component({
  selector: 'pxa-pay-disclaimer',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-icon name="information-circle-outline" aria-hidden="true" />
    <span>{{ 'pellix.paydetailsdisclaimer' | transloco }}</span>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--orvo_sys_space_s);
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    orvo-icon {
      flex: none;
      font-size: 1.25rem;
    }
  `,
})
export class DisclaimerComponent {}
