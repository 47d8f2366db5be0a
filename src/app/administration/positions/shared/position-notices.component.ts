import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { followEach } from '../../shared/follow-work';
import { ImportPositionsApiService } from '../../shared/import-positions-api.service';
import { StructureDataService } from '../../shared/structure-data.service';
import {
  IMPORT_FINISHED,
  IMPORT_IN_PROGRESS,
  StructureRecord,
  isStructureDeactivated,
} from '../../shared/structure-records';
import { StructureNoticeComponent } from '../../shared/structure-notice.component';
import { PositionActions } from './position-actions.service';

/** What stands above a list of positions: changes of their structure, imports, and rows that are no longer true. */
@Component({
  selector: 'bs-pa-position-notices',
  imports: [BsPaErrorBannerComponent, StructureNoticeComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <bs-pa-structure-notice [structure]="structure()" />
    @if (actions.isInvalid()) {
      <bs-pa-error-banner
        id="invalid-position-warning"
        role="alert"
        typeOfBanner="warning"
        message="vemp.positionStructure.positions.invalidPosition"
        (refreshClickEvent)="refreshed.emit()"
      />
    }
    @if (importStatus() === inProgress) {
      <bs-pa-error-banner
        isNotificationBanner
        typeOfBanner="information"
        message="vemp.positionStructure.positions.importInProgress"
      />
    } @else if (importStatus() === finished && showImportBanner() && !isDeactivated()) {
      <bs-pa-error-banner
        typeOfBanner="success"
        message="vemp.positionStructure.structuresTree.importFinished"
        (refreshClickEvent)="showImported()"
      />
    }
  `,
  styles: `
    bs-pa-error-banner {
      margin-block-end: var(--orvo_sys_space_m);
    }
  `,
})
export class PositionNoticesComponent {
  protected readonly data = inject(StructureDataService);
  protected readonly actions = inject(PositionActions);

  readonly structure = input.required<StructureRecord>();
  /** The rows are to be asked for anew. */
  readonly refreshed = output();

  protected readonly inProgress = IMPORT_IN_PROGRESS;
  protected readonly finished = IMPORT_FINISHED;
  private readonly structureId = computed(() => this.structure().id);
  protected readonly isDeactivated = computed(() => isStructureDeactivated(this.structure()));
  protected readonly importStatus = computed(() => this.data.of('importStatus', this.structureId()).value?.status);
  protected readonly showImportBanner = linkedSignal({ source: this.structureId, computation: () => true });

  constructor() {
    const imports = inject(ImportPositionsApiService);
    followEach(
      () => [this.structureId()],
      (id) => imports.follow(id).subscribe(),
    );
    effect(() => {
      if (this.actions.isInvalid())
        setTimeout(() => document.getElementById('invalid-position-warning')?.scrollIntoView({ block: 'center' }));
    });
  }

  protected showImported(): void {
    this.showImportBanner.set(false);
    this.refreshed.emit();
  }
}
