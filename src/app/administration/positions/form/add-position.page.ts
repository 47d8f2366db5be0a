import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { BsPaFeatureFlag } from '../../shared/rights/bs-pa-feature-flag';
import { BsPaFeatureFlagsService } from '../../shared/rights/bs-pa-feature-flags.service';
import { RightsFrameComponent } from '../../shared/rights/rights-frame.component';
import { StructureDataService } from '../../shared/structure-data.service';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { BS_TREE_STRUCTURE } from '../../shared/page-ids';
import { PositionsDataService } from '../shared/positions-data.service';
import { PositionFormComponent, PositionSave } from './position-form.component';
import { CreatedPosition, PositionSaves, assignmentFailure } from './position-saves.service';
import { candidatesOf } from './position-values';

const JOB_STATUS_FILTER = 'ACTIVE';

/** A new position below a node of the tree. */
@Component({
  selector: 'bs-pa-add-position-page',
  imports: [BsPaErrorBannerComponent, PositionFormComponent, RightsFrameComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page pageTitle="vemp.positionStructure.addPositiionLabel" contentPadding>
      <bs-rights-frame [rights]="rights.rights()" [isAllowed]="rights.canAddEditBSTree()" [retry]="loadRights">
        <ng-template>
          <pxa-failure-board [loads]="loads()" />
          @if (failure()) {
            <bs-pa-error-banner
              role="alert"
              message="vemp.positionStructure.structuresDataError.errorTextMessage"
              (refreshClickEvent)="tryAgain()"
            />
          }
          @if (shared.features() && node().value) {
            <p>{{ node().value?.path }}</p>
            <bs-pa-positions-add
              [structureId]="structureId"
              [parentStructureNodeId]="nodeId"
              [jobs]="jobs().value ?? []"
              [candidates]="candidates()"
              [hasJobTypes]="hasJobTypes()"
              [canSave]="!isSaving() && !created()"
              (emitJobChangedEvent)="job.set($event)"
              (savePayloadEmitter)="savePayloadHandler($event)"
              (cancelled)="handleCancelClickedEvent()"
            />
          } @else if (!node().error) {
            <pxa-list-spinner rows="6" wrapInCard />
          }
        </ng-template>
      </bs-rights-frame>
    </kelq-page>
  `,
  styles: `
    p {
      max-width: var(--orvo_sys_width_form);
      margin: 0 auto var(--orvo_sys_space_l);
    }
  `,
})
export class AddPositionContainerComponent {
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  private readonly data = inject(PositionsDataService);
  private readonly structures = inject(StructureDataService);
  private readonly saves = inject(PositionSaves);
  private readonly navigation = inject(NavigationService);
  protected readonly shared = inject(StructureSharedService);
  protected readonly rights = inject(BsPaFeatureFlagsService);

  protected readonly structureId = this.params.get('structureId') ?? '';
  protected readonly nodeId = this.params.get('structureNodeId') ?? '';
  protected readonly job = signal('');
  protected readonly isSaving = signal(false);
  protected readonly failure = signal<unknown>(null);
  /** It exists: from now on only its people can be assigned again. */
  protected readonly created = signal<CreatedPosition | null>(null);
  /** A job's node is made once, however often the position is refused. */
  private readonly jobNodes = new Map<string, string>();
  private last?: PositionSave;

  protected readonly node = this.data.signal('nodeSummary', this.nodeId);
  protected readonly jobs = this.data.signal('jobs', JOB_STATUS_FILTER);
  protected readonly hasJobTypes = computed(() => this.rights.isOn(BsPaFeatureFlag.canEnableJobTypeColumn));
  protected readonly candidates = computed(() => {
    const eligible = this.job() ? this.data.of('eligible', this.structureId, this.nodeId, this.job()) : null;
    return eligible?.value && !eligible.loading ? candidatesOf(eligible.value) : null;
  });
  protected readonly loads = computed(() => [
    this.data.loadOf('nodeSummary', this.nodeId),
    this.data.loadOf('jobs', JOB_STATUS_FILTER),
    this.structures.loadOf('tenant'),
    this.structures.loadOf('locales'),
    ...(this.job() ? [this.data.loadOf('eligible', this.structureId, this.nodeId, this.job())] : []),
  ]);
  protected readonly loadRights = () => this.structures.load('rights');

  constructor() {
    this.shared.want();
    this.data.load('nodeSummary', this.nodeId);
    this.data.load('jobs', JOB_STATUS_FILTER);
    effect(() => {
      const job = this.job();
      if (job) untracked(() => this.data.load('eligible', this.structureId, this.nodeId, job));
    });
  }

  protected async savePayloadHandler(save: PositionSave): Promise<void> {
    this.last = save;
    this.isSaving.set(true);
    this.failure.set(null);
    await this.save(save).catch((error: unknown) => this.failure.set(error ?? true));
    this.isSaving.set(false);
  }

  protected tryAgain(): void {
    if (this.last) void this.savePayloadHandler(this.last);
  }

  protected handleCancelClickedEvent(): void {
    this.navigation.forward(BS_TREE_STRUCTURE, {
      params: { structureId: this.structureId },
      queryParams: { node: this.nodeId },
    });
  }

  /** Job node, position, people: each step that is through isn't made again. */
  private async save({ payload, employees }: PositionSave): Promise<void> {
    if (!this.created()) {
      const jobStructureNodeId = await this.jobNodeFor(payload);
      if (jobStructureNodeId === null) return;
      const made = await firstValueFrom(
        this.saves.create({ ...payload, ...(jobStructureNodeId && { jobStructureNodeId }) }),
      );
      if (made.kind === 'refused') throw made.error;
      // nobody knows whether it exists: the list tells
      if (made.kind === 'unanswered') return this.leaveFor(payload.jobOrgUnitId, jobStructureNodeId);
      if (made.kind !== 'saved') return;
      this.created.set(made.answer);
    }
    const created = this.created()!;
    let failure: string | null = null;
    if (employees.length > 0) {
      const assigned = await firstValueFrom(this.saves.assign(created.positionId, employees));
      if (assigned.kind === 'refused') throw assigned.error;
      if (assigned.kind === 'offline') return;
      if (assigned.kind === 'saved') failure = assignmentFailure(assigned.answer, true);
    }
    this.saves.openList({ ...created, structureId: this.structureId }, failure);
  }

  /** Absent where the service makes it by itself; null when it is known no better than before. */
  private async jobNodeFor(payload: PositionSave['payload']): Promise<string | undefined | null> {
    if (!this.rights.isOn(BsPaFeatureFlag.canCreateJobNode)) return undefined;
    const known = this.jobNodes.get(payload.jobOrgUnitId);
    if (known) return known;
    const made = await firstValueFrom(this.saves.createJobNode(payload));
    if (made.kind === 'refused' || made.kind === 'unanswered') throw made.error;
    if (made.kind !== 'saved') return null;
    this.jobNodes.set(payload.jobOrgUnitId, made.answer.id);
    return made.answer.id;
  }

  private leaveFor(jobOrgUnitId: string, jobStructureNodeId: string | undefined): void {
    if (!jobStructureNodeId) return this.handleCancelClickedEvent();
    const { structureId, nodeId: parentStructureNodeId } = this;
    this.saves.openList({ structureId, jobStructureNodeId, jobOrgUnitId, parentStructureNodeId }, null);
  }
}
