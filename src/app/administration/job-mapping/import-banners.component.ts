import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../core/navigation/navigation.service';
import { OrvoBanner } from '../../../ds/orvo-banner';
import { OrvoButton } from '../../../ds/orvo-button';
import { ImportJobMappingService } from './import-job-mapping.service';
import { JobDownloads } from './job-downloads.service';
import { JobMappingData } from './job-mapping-data.service';
import { MAPPED_JOBS_PAGE } from './job-mapping.pages';
import { AcknowledgeImport } from './job-mapping.state';

/** What became of the latest import. A result stays until the administrator has put it away. */
@Component({
  selector: 'bss-import-banners',
  imports: [OrvoBanner, OrvoButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (latest(); as latest) {
      @if (latest.importStatus === 'inProgress') {
        <orvo-banner type="information" inline surfaceLight>{{
          (isOnList() ? 'vemp.job.import.inProcessStatusBanner' : 'vemp.job.import.inProcessBanner') | transloco
        }}</orvo-banner>
      } @else if (!latest.acknowledged) {
        <orvo-banner inline surfaceLight [type]="hasFailed() ? 'important' : 'success'">
          @if (latest.importStatus === 'error') {
            {{ 'vemp.job.import.errorBanner' | transloco }}
          } @else if (hasFailed()) {
            {{ 'vemp.common.importFailureBannerHadErrors' | transloco: { errorCounter: latest.mappings.failed } }}
          } @else {
            {{ (isOnList() ? 'vemp.common.successImportBanner' : 'vemp.job.import.successBanner') | transloco }}
          }
          @if (isOnList() && hasFailed()) {
            <orvo-button slot="right" emphasis="low" (click)="download(latest.id)">{{
              'vemp.common.importFailureBannerDownloadButton' | transloco
            }}</orvo-button>
          }
          @if (isOnList() || hasFailed()) {
            <orvo-button slot="right" emphasis="low" (click)="dismiss(latest.id)">{{
              'vemp.businessStructure.importPage.dismiss' | transloco
            }}</orvo-button>
          } @else {
            <orvo-button slot="right" emphasis="low" (click)="openList(latest.id)">{{
              'vemp.job.import.viewRelationshipsButton' | transloco
            }}</orvo-button>
          }
        </orvo-banner>
      }
    }
  `,
  styles: `
    orvo-banner {
      display: block;
      margin-block-end: var(--orvo_sys_space_l);
    }
  `,
})
export class ImportBannersComponent {
  private readonly data = inject(JobMappingData);
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly imports = inject(ImportJobMappingService);
  private readonly downloads = inject(JobDownloads);
  private readonly state = this.data.signal('latestImport');

  readonly isOnList = input(false);
  protected readonly latest = computed(() => this.state().value?.summary ?? null);
  protected readonly hasFailed = computed(
    () => this.latest()?.importStatus === 'error' || (this.latest()?.mappings.failed ?? 0) > 0,
  );

  protected dismiss(importId: string): void {
    this.store.dispatch(AcknowledgeImport({ payload: { importId } }));
  }
  protected openList(importId: string): void {
    this.dismiss(importId);
    this.navigation.forward(MAPPED_JOBS_PAGE);
  }
  protected download(importId: string): void {
    void this.downloads.save(this.imports.downloadImportResults(importId), 'csv');
  }
}
