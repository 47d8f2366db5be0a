import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { HttpErrorResponse } from '@angular/common/http';
import { defer } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { ShownTexts } from '../../../core/text/shown-texts';
import { runsInNativeShell } from '../../../platform/provide-platform';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ImportBannersComponent } from '../import-banners.component';
import { ImportJobMappingService } from '../import-job-mapping.service';
import { JobDownloads } from '../job-downloads.service';
import { JobMappingData } from '../job-mapping-data.service';
import { ConfigurationData, JobMappingImportSummary, JobRelationshipType } from '../job-mapping.model';
import { FollowImport } from '../job-mapping.state';
import { isCsv, uploadTime } from './upload-time';

const LIMIT = 2_000_000;
const INSTRUCTIONS: Readonly<Record<JobRelationshipType, string>> = {
  [JobRelationshipType.OneToOne]: 'assets/Orvo_import_Jobs_Relationships_Instructions_1_to_1.pdf',
  [JobRelationshipType.ManyToOne]: 'assets/Orvo_import_Jobs_Relationships_Instructions_Many_to_1.pdf',
};

interface UploadRefusal {
  readonly errors?: readonly { readonly modelState?: Readonly<Record<string, unknown>> }[];
}
/** Of an import that has just begun: until the server tells more, the one before it says nothing of this file. */
const BEGUN: JobMappingImportSummary = {
  id: '',
  importStatus: 'inProgress',
  acknowledged: false,
  mappings: { failed: 0 },
  uploadedByName: '',
  createdDate: '',
};
const told = ({ id, uploadedByName: name, createdDate, mappings, importStatus }: JobMappingImportSummary) => ({
  id,
  name,
  isRefused: importStatus === 'error',
  failed: mappings.failed,
  ...uploadTime(createdDate),
});
type AddError = (key: string, error: { readonly message: string; readonly allowRetry?: boolean }) => void;

/** Takes a file with job relationships, and tells what became of the last one. */
@Component({
  selector: 'bss-import-view',
  imports: [ImportBannersComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <bss-import-banners />
    <div class="files">
      <orvo-button emphasis="low" parentIcon="download" [disabled]="isDownloading()" (click)="downloadTemplate()">{{
        'vemp.job.import.template' | transloco
      }}</orvo-button>
      <a
        [href]="instructions()"
        [attr.download]="('vemp.job.import.instructions' | transloco) + '.pdf'"
        (click)="handOver($event)"
        >{{ 'vemp.job.import.instructions' | transloco }}</a
      >
    </div>
    <orvo-upload
      #importFileUpload
      accept=".csv"
      [maxNumberOfFiles]="1"
      [maxFileSize]="limit"
      [disabled]="isImporting() || isSending()"
      [check]="validateFile"
    />
    @if (lastFile(); as file) {
      <p class="last">
        {{ 'vemp.job.import.fileDate' | transloco }} {{ file.day }} {{ 'vemp.job.import.fileTime' | transloco }}
        {{ file.time }} {{ 'vemp.job.import.fileBy' | transloco }} {{ file.name }}.
        @if (file.failed > 0) {
          <orvo-button emphasis="low" size="small" (click)="downloadLatestImportResults(file.id)">{{
            'vemp.job.import.downloadImportErrors' | transloco
          }}</orvo-button>
        } @else {
          {{ 'vemp.job.import.completed' | transloco }}
        }
      </p>
    }
    @if (earlierFiles().length > 0) {
      <pxa-section-heading [label]="'vemp.job.import.earlierFiles' | transloco" />
      <ul pxaRows>
        @for (file of earlierFiles(); track file.id) {
          <li>
            <div pxaRow>
              {{ 'vemp.job.import.earlierFile' | transloco: file }}
              <span rowLine>{{ file.name }}</span>
              @if (file.isRefused) {
                <span rowLine>{{ 'vemp.job.import.errorBanner' | transloco }}</span>
              } @else if (file.failed > 0) {
                <span rowLine>{{ 'vemp.job.import.failedJobs' | transloco: file }}</span>
              }
            </div>
          </li>
        }
      </ul>
    }
  `,
  styles: `
    .files {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
      margin-block-end: var(--orvo_sys_space_l);
    }
    ul {
      margin-inline: 0;
    }
    .last {
      margin-block-start: var(--orvo_sys_space_s);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class ImportViewComponent {
  private readonly data = inject(JobMappingData);
  private readonly changes = inject(Changes);
  private readonly alerts = inject(AlertsService);
  private readonly texts = inject(ShownTexts);
  private readonly imports = inject(ImportJobMappingService);
  private readonly downloads = inject(JobDownloads);
  private readonly upload = viewChild.required<unknown, ElementRef<HTMLOrvoUploadElement>>('importFileUpload', {
    read: ElementRef,
  });
  private readonly earlier = this.data.signal('earlierImports');
  private readonly latest = this.data.signal('latestImport');

  readonly configuration = input.required<ConfigurationData>();
  protected readonly limit = LIMIT;
  protected readonly isImporting = this.data.isImporting;
  protected readonly isSending = signal(false);
  protected readonly isDownloading = signal(false);
  protected readonly instructions = computed(
    () => INSTRUCTIONS[this.configuration().configuration?.jobRelationshipValue ?? JobRelationshipType.OneToOne],
  );
  protected readonly lastFile = computed(() => {
    const summary = this.latest().value?.summary;
    return summary?.importStatus === 'completed' ? told(summary) : null;
  });
  protected readonly earlierFiles = computed(() => (this.earlier().value ?? []).map(told));

  /**
   * The element never sends a file by itself: the user confirms it first. Of several none is asked about, until all
   * others are taken off the list.
   */
  protected readonly validateFile = async (file: File, addError: AddError): Promise<boolean> => {
    if (!isCsv(file)) {
      const message = this.texts.translate('vemp.job.import.fileTypeError');
      addError('custom-error', { message, allowRetry: false });
    } else if (file.size <= LIMIT && (await this.upload().nativeElement.getFiles()).length === 1) {
      void this.confirm(file);
    }
    return false;
  };

  protected async downloadTemplate(): Promise<void> {
    this.isDownloading.set(true);
    await this.downloads.save(this.imports.downloadTemplate(), 'zip', { separator: ' - ' });
    this.isDownloading.set(false);
  }
  /** The app of a phone has no downloads: the file would take its place, with no way back. */
  protected handOver(event: Event): void {
    if (!runsInNativeShell()) return;
    event.preventDefault();
    const file$ = defer(async () => (await fetch(this.instructions())).blob());
    void this.downloads.save(file$, 'pdf', { title: 'vemp.job.import.instructions' });
  }
  protected downloadLatestImportResults(importId: string): void {
    void this.downloads.save(this.imports.downloadImportResults(importId), 'csv');
  }

  private async confirm(file: File): Promise<void> {
    const isSure = await this.alerts.ask(
      { message: 'vemp.job.import.confirmImportModal', values: { fileName: file.name } },
      { cancel: 'pellix.Cancel', confirm: 'pellix.Confirm' },
    );
    if (isSure) this.send(file);
    else await this.resetFile();
  }

  private send(file: File): void {
    this.isSending.set(true);
    this.changes
      .run('Job mapping: import', file, {
        send: () => this.imports.uploadJobMappingsFile(file),
        saved: 'vemp.job.import.accepted',
        refused: (error) => this.reasonOf(error),
        lookAt: 'vemp.job.import.header',
        loadAnew: (became) => {
          if (became === 'saved') this.data.put('latestImport', [], { summary: BEGUN });
          this.data.load('earlierImports');
          return [FollowImport()];
        },
      })
      .subscribe((outcome) => {
        this.isSending.set(false);
        if (outcome.kind !== 'refused') return void this.resetFile();
        const message = this.texts.translate(this.reasonOf(outcome.error));
        void this.upload().nativeElement.addErrorToFile(file, '', { message, allowRetry: false });
      });
  }

  /** Of several errors the last one counts. */
  private reasonOf(error: unknown): string {
    const refusal = error instanceof HttpErrorResponse ? (error.error as UploadRefusal | null) : null;
    return 'File Template' in (refusal?.errors?.at(-1)?.modelState ?? {})
      ? 'vemp.job.import.templateErrorsInFile'
      : 'vemp.job.import.errorBanner';
  }

  private async resetFile(): Promise<void> {
    const upload = this.upload().nativeElement;
    await upload.clearFiles();
    await upload.deleteFiles();
  }
}
