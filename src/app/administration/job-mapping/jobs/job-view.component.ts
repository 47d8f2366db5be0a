import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { TableColumn, TablePage, plainRows, sortAfterTap } from '../../../ui-kit/table/table.model';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { pageRows, totalOf } from '../../shared/page-cache';
import { ImportBannersComponent } from '../import-banners.component';
import { JobDownloads } from '../job-downloads.service';
import { JobMappingData } from '../job-mapping-data.service';
import { JobType, JobTypeCode, JobsQueryInfo, MappedJob, SecurityRight } from '../job-mapping.model';
import { FIRST_JOBS } from '../job-mapping.effects';
import { JOB_RELATIONSHIP_IMPORT_PAGE, MAP_JOB_PAGE } from '../job-mapping.pages';
import { jobs, selectJobs } from '../job-mapping.state';
import { JobApiService } from '../jobs-api';
import { jobSort, shownSort } from './job-sort';

/** The jobs of one product, page by page. */
@Component({
  selector: 'bss-job-view',
  imports: [ImportBannersComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <bss-import-banners [isOnList]="true" />
    <orvo-tab-bar (orvoTabSelected)="showType($event)">
      @for (type of types; track type.code) {
        <orvo-tab
          [identifier]="type.code"
          [label]="type.label | transloco"
          [isActive]="query().jobTypeCode === type.code"
        />
      }
    </orvo-tab-bar>
    <div class="tools">
      <pxa-search-bar [filterEnabled]="false" [query]="query().searchValue" (inputChanged)="search($event)" />
      @if (can().export) {
        <orvo-button
          emphasis="low"
          parentIcon="download"
          [attr.title]="'pellix.ExportCSV' | transloco"
          [disabled]="isExporting()"
          (click)="downloadJobMappingsReport()"
          >{{ 'pellix.ExportCSV' | transloco }}</orvo-button
        >
      }
      @if (can().import) {
        <orvo-button
          emphasis="low"
          [attr.title]="'vemp.job.importJobsButtonDescription' | transloco"
          (click)="openImportPage()"
          >{{ 'vemp.job.importJobsButton' | transloco }}</orvo-button
        >
      }
    </div>
    @if (state().error) {
      <orvo-banner type="important" inline surfaceLight role="alert">
        {{ 'vemp.common.error.jobsBannerServerError' | transloco }}
        <orvo-button slot="right" emphasis="low" (click)="show({})">{{
          'vemp.common.error.jobsBannerTryAgain' | transloco
        }}</orvo-button>
      </orvo-banner>
    } @else {
      <pxa-table
        [label]="'vemp.job.jobRelationships' | transloco"
        [columns]="columns()"
        [rows]="rows()"
        [loading]="state().loading"
        [emptyText]="
          query().searchValue ? 'vemp.common.warning.searchHasNoResults' : 'vemp.common.warning.dataTableNoJobs'
        "
        [sort]="sort()"
        [page]="page()"
        [total]="total()"
        [actionsOf]="can().map && isHalvo() ? actionsOf : undefined"
        (headerTapped)="sortBy($event)"
        (pageChanged)="turnTo($event)"
      >
        <ng-container *pxaCell="'jobMappings' of rows(); let job">
          @if (job.mappedJobs.length > 0) {
            <orvo-chip [isDismissible]="false" [nonActionable]="!can().map" (click)="chooseJobMapping(job)">{{
              job.mappedJobs[0]?.displayValue || ('vemp.job.notSpecified' | transloco)
            }}</orvo-chip>
          } @else if (can().map) {
            <orvo-button emphasis="low" size="small" (click)="chooseJobMapping(job)">{{
              'vemp.job.notSynced' | transloco
            }}</orvo-button>
          } @else {
            {{ 'vemp.job.notSynced' | transloco }}
          }
        </ng-container>
        <pxa-status
          *pxaCell="'hasMappedJobs' of rows(); let job"
          [status]="job.mappedJobs.length > 0 ? 'approved' : 'pending'"
          [label]="(job.mappedJobs.length > 0 ? 'vemp.job.isMapped' : 'vemp.job.isNotMapped') | transloco"
        />
      </pxa-table>
    }
  `,
  styles: `
    .tools {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      margin-block: var(--orvo_sys_space_s);
    }
    /* its words stand in line with what is above */
    .tools > orvo-button:first-of-type {
      margin-inline-start: -0.75rem;
    }
    /* its field begins where the table does */
    pxa-search-bar {
      flex: 1 1 20rem;
      margin-inline: calc(-1 * var(--orvo_sys_page_side));
    }
  `,
})
export class JobViewComponent {
  private readonly data = inject(JobMappingData);
  private readonly store = inject(Store);
  private readonly texts = inject(TranslocoService);
  private readonly navigation = inject(NavigationService);
  private readonly downloads = inject(JobDownloads);
  private readonly api = inject(JobApiService);
  private readonly rights = this.data.signal('rights');
  private readonly configuration = this.data.signal('configuration');
  private readonly isImporting = this.data.isImporting;

  protected readonly types = [
    { code: JobType.HALVO, label: 'vemp.job.halvoJobs' },
    { code: JobType.QARN, label: 'vemp.job.unmappedQarnJobs' },
  ];
  protected readonly state = this.store.selectSignal(selectJobs);
  protected readonly query = computed(() => this.state().query ?? FIRST_JOBS);
  protected readonly page = computed((): TablePage => ({
    page: this.query().pageNumber,
    rowsPerPage: this.query().perPageCount,
  }));
  protected readonly total = computed(() => totalOf(this.state()));
  protected readonly rows = computed(() => plainRows(pageRows(this.state()) ?? [], ({ jobId }) => jobId));
  protected readonly sort = computed(() => shownSort(this.query()));
  protected readonly isHalvo = computed(() => this.query().jobTypeCode === JobType.HALVO);
  protected readonly can = computed(() => {
    const rights = this.rights().value ?? [];
    return {
      map:
        rights.includes(SecurityRight.canEditMapping) && !this.configuration().value?.configuration?.autoMappingValue,
      export: rights.includes(SecurityRight.canAccessExportMappings),
      import: [SecurityRight.canViewConfiguration, SecurityRight.canEditConfiguration].every((one) =>
        rights.includes(one),
      ),
    };
  });
  protected readonly columns = computed((): readonly TableColumn<MappedJob>[] => {
    const name: TableColumn<MappedJob> = {
      key: 'displayValue',
      label: this.isHalvo() ? 'vemp.job.halvoJob' : 'vemp.job.OrvoMeridaneJob',
      text: ({ displayValue }) => displayValue || this.texts.translate('vemp.job.notSpecified'),
      isSortable: true,
    };
    if (!this.isHalvo()) return [name];
    return [
      name,
      { key: 'jobMappings', label: 'vemp.job.syncedQARNColumnName', isSortable: true },
      { key: 'hasMappedJobs', label: 'vemp.job.statusColumnName', isSortable: true, onPhone: 'end' },
    ];
  });
  protected readonly isExporting = signal(false);

  protected readonly actionsOf = (job: MappedJob): readonly PageAction[] =>
    job.displayValue
      ? [
          {
            label: { translationKey: 'vemp.job.mapJobMenuOverFlow' },
            icon: 'sync-outline',
            disabled: this.isImporting(),
            handler: () => this.chooseJobMapping(job),
          },
        ]
      : [];

  protected show(changes: Partial<JobsQueryInfo>): void {
    this.store.dispatch(jobs.show({ payload: { ...this.query(), ...changes } }));
  }
  protected showType(event: Event): void {
    const { identifier } = (event as CustomEvent<{ readonly identifier: JobTypeCode }>).detail;
    if (identifier === this.query().jobTypeCode) return;
    this.show({ ...FIRST_JOBS, jobTypeCode: identifier });
    // a mapping moves jobs from one tab to the other
    if (!this.state().loading) this.store.dispatch(jobs.invalidate());
  }
  protected search(event: Event): void {
    this.show({ searchValue: (event.target as HTMLInputElement).value ?? '', pageNumber: 1 });
  }
  protected sortBy(key: string): void {
    this.show({ ...jobSort(sortAfterTap(this.sort(), key)), pageNumber: 1 });
  }
  protected turnTo({ page, rowsPerPage }: TablePage): void {
    this.show({ pageNumber: page, perPageCount: rowsPerPage });
  }

  /** Not while an import is changing the mappings, and not for a job that nobody has named. */
  protected chooseJobMapping({ jobId, displayValue }: MappedJob): void {
    if (!this.can().map || !displayValue || this.isImporting()) return;
    const candidateJobTypeId = JobType.idFromCode(JobType.QARN);
    this.navigation.forward(MAP_JOB_PAGE, { params: { jobId, candidateJobTypeId } });
  }
  protected openImportPage(): void {
    this.navigation.forward(JOB_RELATIONSHIP_IMPORT_PAGE);
  }
  protected async downloadJobMappingsReport(): Promise<void> {
    this.isExporting.set(true);
    await this.downloads.save(this.api.exportMappings(), 'csv');
    this.isExporting.set(false);
  }
}
