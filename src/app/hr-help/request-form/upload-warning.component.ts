import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** Why a form isn't sent yet. It stays in view: files are attached at the end of a form, and this stands at its top. */
@Component({
  selector: 'hrsd-upload-warning',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-banner type="warning" inline isOpen role="alert">{{ 'hrsd.upload.warning' | transloco }}</orvo-banner>
  `,
  styles: `
    :host {
      display: block;
      position: sticky;
      z-index: 2;
      top: 0;
      margin-bottom: var(--orvo_sys_space_l);
    }
  `,
})
export class UploadWarningComponent {}
