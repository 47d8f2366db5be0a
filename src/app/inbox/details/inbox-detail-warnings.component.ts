import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MessageDialogService } from '../../ui-kit/dialogs/message-dialog.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** What should be known before a request is approved. */
@Component({
  selector: 'pxa-inbox-detail-warnings',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading [label]="'mobile.inbox.warnings' | transloco" />
    <ul pxaRows>
      @for (warning of warnings(); track $index) {
        <li>
          <button pxaRow type="button" aria-haspopup="dialog" (click)="open(warning)">
            <orvo-icon rowIcon name="warning-outline" aria-hidden="true" />
            {{ warning.name }} <span rowLine class="description">{{ warning.description }}</span>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_warning_text);
    }
    .description {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class InboxDetailWarningsComponent {
  private readonly dialog = inject(MessageDialogService);
  readonly warnings = input<readonly { readonly name: string; readonly description: string }[]>([]);

  protected open({ name, description }: { readonly name: string; readonly description: string }): void {
    void this.dialog.show(description, name);
  }
}
