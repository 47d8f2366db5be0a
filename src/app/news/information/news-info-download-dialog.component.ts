import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { NewsInformationService } from './news-information.service';

/** A file is on its way. It covers nothing that the user reads, and can be given up. */
@Component({
  selector: 'news-info-download-dialog',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { slot: 'fixed', role: 'status' },
  template: `
    @if (download(); as file) {
      <orvo-progress-linear
        indeterminate
        [header]="'mobile.common.downloading' | transloco"
        [status]="file.fileName"
        (orvoCancel)="news.cancelDownload(file.key.contentId)"
      />
    }
  `,
  styles: `
    :host {
      inset: auto 0 var(--orvo_sys_space_l);
      z-index: 10;
      display: flex;
      justify-content: center;
      padding-inline: var(--orvo_sys_page_side);
    }
    orvo-progress-linear {
      width: min(100%, 30rem);
      padding: var(--orvo_sys_space_l);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_mid);
    }
  `,
})
export class NewsInfoDownloadDialogComponent {
  protected readonly news = inject(NewsInformationService);
  protected readonly download = computed(() => {
    const file = this.news.openedFile();
    return file?.error ? null : file;
  });
}
