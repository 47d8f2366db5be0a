import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, firstValueFrom, of } from 'rxjs';
import { Outcome } from '../../../core/changes/change';
import { CalendarDay } from '../../../core/dates/time-kinds';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { BsPaFeatureFlag } from '../../shared/rights/bs-pa-feature-flag';
import { BsPaFeatureFlagsService, MAY_VIEW } from '../../shared/rights/bs-pa-feature-flags.service';
import { RightsFrameComponent } from '../../shared/rights/rights-frame.component';
import { StructureDataService } from '../../shared/structure-data.service';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { PositionStatusCode } from '../shared/position-records';
import { PositionChecks, PositionsDataService } from '../shared/positions-data.service';
import { PositionFormComponent, PositionSave } from './position-form.component';
import { PositionSaves, assignmentFailure } from './position-saves.service';
import { DETAILS_REQUIRED_REASON, PositionValues, candidatesOf } from './position-values';
import { mayChangePosition } from '../shared/position-rights';

/** A position as of a day: to be changed, or only read. */
@Component({
  selector: 'bs-pa-edit-position-page',
  imports: [BsPaErrorBannerComponent, PositionFormComponent, RightsFrameComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page pageTitle="vemp.positionStructure.editPositionLabel" contentPadding>
      <bs-rights-frame [rights]="rights.rights()" [isAllowed]="rights.isOn(...mayView)" [retry]="loadRights">
        <ng-template>
          <pxa-failure-board [loads]="loads()" />
          @if (failure()) {
            <bs-pa-error-banner
              role="alert"
              message="vemp.positionStructure.structuresDataError.errorTextMessage"
              (refreshClickEvent)="tryAgain()"
            />
          }
          @if (position().value; as shown) {
            <bs-pa-positions-edit
              [structureId]="structureId"
              [parentStructureNodeId]="parentNode"
              [jobs]="jobs().value ?? []"
              [position]="shown"
              [candidates]="candidates()"
              [hasJobTypes]="hasJobTypes()"
              [isReadOnly]="!mayChange()"
              [isDateLocked]="isDateLocked"
              [findsVersion]="findsVersion"
              [canSave]="!isSaving() && !!candidates()"
              (updatePositionDataEvent)="day.set($event)"
              (savePayloadEmitter)="handlePostEditPayload($event)"
              (cancelled)="leave(null)"
            />
          } @else if (!position().error) {
            <pxa-list-spinner rows="6" wrapInCard />
          }
        </ng-template>
      </bs-rights-frame>
    </kelq-page>
  `,
})
export class EditPositionContainerComponent {
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly params = this.route.paramMap;
  private readonly data = inject(PositionsDataService);
  private readonly checks = inject(PositionChecks);
  private readonly structures = inject(StructureDataService);
  private readonly saves = inject(PositionSaves);
  private readonly shared = inject(StructureSharedService);
  protected readonly rights = inject(BsPaFeatureFlagsService);
  protected readonly mayChange = computed(() => mayChangePosition(this.rights));

  protected readonly mayView = MAY_VIEW;
  protected readonly structureId = this.params.get('structureId') ?? '';
  private readonly nodeId = this.params.get('structureNodeId') ?? '';
  private readonly positionId = this.params.get('positionId') ?? '';
  protected readonly parentNode = this.params.get('parentStructureNodeId') ?? '';
  protected readonly isDateLocked = this.route.queryParamMap.get('isDateLocked') === 'true';
  protected readonly day = signal<string | null>(this.route.queryParamMap.get('effectiveFromDate'));
  protected readonly isSaving = signal(false);
  protected readonly failure = signal<unknown>(null);
  private last?: PositionSave;

  protected readonly position = computed(() => this.data.of('position', this.positionId, this.day()));
  private readonly job = computed(() => this.position().value?.jobOrgUnitId);
  protected readonly jobs = this.data.signal('jobs', null);
  protected readonly hasJobTypes = computed(() => this.rights.isOn(BsPaFeatureFlag.canEnableJobTypeColumn));
  protected readonly candidates = computed(() => {
    const job = this.job();
    const eligible = job ? this.data.of('eligible', this.structureId, this.parentNode, job) : null;
    return eligible?.value && !eligible.loading ? candidatesOf(eligible.value, this.position().value?.employees) : null;
  });
  protected readonly loads = computed(() => {
    const job = this.job();
    return [
      this.data.loadOf('position', this.positionId, this.day()),
      this.data.loadOf('jobs', null),
      this.structures.loadOf('tenant'),
      this.structures.loadOf('locales'),
      ...(job ? [this.data.loadOf('eligible', this.structureId, this.parentNode, job)] : []),
    ];
  });
  protected readonly loadRights = () => this.structures.load('rights');

  constructor() {
    this.shared.want();
    this.data.load('jobs', null);
    // the service has two forms of a position, by what the company has
    effect(() => {
      if (!this.shared.features()) return;
      const day = this.day();
      untracked(() => this.data.load('position', this.positionId, day));
    });
    effect(() => {
      const job = this.job();
      if (job) untracked(() => this.data.load('eligible', this.structureId, this.parentNode, job));
    });
  }

  /** Without an answer the change is made as it would be without a question. */
  protected readonly findsVersion = (values: PositionValues, effectiveDate: CalendarDay): Promise<boolean> => {
    const payload = {
      fte: Number(values.fte),
      alternatePositionNumber: values.alternativePositionNumber,
      title: values.positionName,
      description: values.notes,
      effectiveDate,
      statusCode: values.assignEmployees.length > 0 ? undefined : values.positionStatus,
      reason: values.changeReason,
      reasonDescription: values.changeReason === DETAILS_REQUIRED_REASON ? values.changeDetails : '',
    };
    return firstValueFrom(this.checks.version(this.positionId, payload).pipe(catchError(() => of(false))), {
      defaultValue: false,
    });
  };

  protected async handlePostEditPayload(save: PositionSave): Promise<void> {
    this.last = save;
    this.isSaving.set(true);
    this.failure.set(null);
    await this.save(save).catch((error: unknown) => this.failure.set(error ?? true));
    this.isSaving.set(false);
  }

  protected tryAgain(): void {
    if (this.last) void this.handlePostEditPayload(this.last);
  }

  protected leave(failure: string | null): void {
    const { structureId, nodeId: jobStructureNodeId, parentNode: parentStructureNodeId } = this;
    this.saves.openList(
      { structureId, jobStructureNodeId, parentStructureNodeId, jobOrgUnitId: this.job() ?? '' },
      failure,
    );
  }

  /** Whoever leaves a position that is closed goes first. */
  private async save({ payload, employees, isPositionChanged, isEmployeesChanged }: PositionSave): Promise<void> {
    let failure: string | null = null;
    const update = async () => {
      if (isPositionChanged) answerOf(await firstValueFrom(this.saves.update(payload)));
    };
    const assign = async () => {
      if (!isEmployeesChanged) return;
      const result = answerOf(await firstValueFrom(this.saves.assign(this.positionId, employees)));
      failure = result && assignmentFailure(result, false);
    };
    const steps = payload.statusCode === PositionStatusCode.INACTIVE ? [assign, update] : [update, assign];
    for (const step of steps) await step();
    this.leave(failure);
  }
}

/** Null where nobody knows: the list shows what has become of it. */
function answerOf<Answer>(outcome: Outcome<Answer>): Answer | null {
  if (outcome.kind === 'saved') return outcome.answer;
  if (outcome.kind === 'unanswered') return null;
  throw 'error' in outcome ? outcome.error : new Error(outcome.kind);
}
