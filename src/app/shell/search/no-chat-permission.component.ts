import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ModalController } from '../../core/overlays/modal-controller';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { OrvoIllustrativeMessage } from '../../../ds/orvo-illustrative-message';

/** Says who can't be chatted with. */
@Component({
  selector: 'pxa-no-chat-permission',
  imports: [OrvoButton, OrvoIcon, OrvoIllustrativeMessage, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-illustrative-message orientation="vertical">
      <orvo-icon slot="illustration" name="chatbubble-ellipses-outline" aria-hidden="true" />
      <p>{{ 'mobile.search.noChatPermissionMessage' | transloco: { name: noChatPermissionName() } }}</p>
      <orvo-button slot="action" (click)="closeNoChatPermissionModal()">{{
        'mobile.common.close' | transloco
      }}</orvo-button>
    </orvo-illustrative-message>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--orvo_sys_space_xl);
      text-align: center;
    }
    orvo-icon {
      font-size: 4rem;
    }
  `,
})
export class NoChatPermissionComponent {
  private readonly modals = inject(ModalController);
  readonly noChatPermissionName = input.required<string>();

  protected closeNoChatPermissionModal(): void {
    void this.modals.dismiss();
  }
}
