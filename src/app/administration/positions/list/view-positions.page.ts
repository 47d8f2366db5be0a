import {
  ChangeDetectionStrategy,
  Component,
  EnvironmentInjector,
  computed,
  effect,
  inject,
  runInInjectionContext,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { Poller } from '../../../core/http/poll';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { BsPaFeatureFlagsService, MAY_VIEW } from '../../shared/rights/bs-pa-feature-flags.service';
import { RightsFrameComponent } from '../../shared/rights/rights-frame.component';
import { StructureDataService, readImportStatus } from '../../shared/structure-data.service';
import {
  IMPORT_FINISHED,
  IMPORT_IN_PROGRESS,
  isStructureDeactivated,
  isStructureDraft,
} from '../../shared/structure-records';
import { StructureSharedService } from '../../shared/structure-shared.service';
import { ASCENDING } from '../../shared/tree-search-query';
import { PositionActions } from '../shared/position-actions.service';
import { PositionsQuery } from '../shared/position-records';
import { PositionsDataService } from '../shared/positions-data.service';
import { PositionFilterSelection, filtered } from './position-filter';
import { PositionsFilterDrawerComponent } from './positions-filter-drawer.component';
import { PositionsTableComponent } from './positions-table.component';

/** The positions of one job of a structure. */
@Component({
  selector: 'bs-pa-view-positions-page',
  imports: [
    BsPaErrorBannerComponent,
    PositionsFilterDrawerComponent,
    PositionsTableComponent,
    RightsFrameComponent,
    UiKitSharedModule,
  ],
  providers: [PositionActions],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <kelq-page pageTitle="vemp.positionStructure.positions.title" pageType="table" contentPadding>
      <bs-rights-frame [rights]="rights.rights()" [isAllowed]="rights.isOn(...mayView)" [retry]="loadRights">
        <ng-template>
          @if (employeeFailureMessage(); as message) {
            <orvo-banner type="important" inline isOpen role="alert">
              {{ message | transloco }}
              <orvo-button slot="right" emphasis="low" (click)="employeeFailureMessage.set(null)">{{
                'vemp.positionStructure.dismissLabel' | transloco
              }}</orvo-button>
            </orvo-banner>
          }
          <pxa-failure-board [loads]="loads()" />
          @if (structures.of('notification', structureId).value?.showNotification) {
            <bs-pa-error-banner
              isNotificationBanner
              [message]="
                isDraft()
                  ? 'vemp.positionStructure.notificationStatus.errorTextMessage'
                  : 'vemp.positionStructure.notificationStatus.errorTextMessageForPublished'
              "
            />
          }
          @if (actions.isInvalid()) {
            <bs-pa-error-banner
              id="invalid-position-warning"
              role="alert"
              typeOfBanner="warning"
              message="vemp.positionStructure.positions.invalidPosition"
              (refreshClickEvent)="reload()"
            />
          }
          @if (importStatus() === 'IMPORT_IN_PROGRESS') {
            <bs-pa-error-banner
              isNotificationBanner
              typeOfBanner="information"
              message="vemp.positionStructure.positions.importInProgress"
            />
          } @else if (importStatus() === 'IMPORT_FINISHED' && showImportBanner()) {
            <bs-pa-error-banner
              typeOfBanner="success"
              message="vemp.positionStructure.structuresTree.importFinished"
              (refreshClickEvent)="showImported()"
            />
          }
          @if (node().value; as job) {
            <h2>{{ job.name }}</h2>
            <button type="button" class="path" (click)="actions.openTree(structureId, query().structureNodeId)">
              {{ job.path }}
            </button>
          }
          <bs-pa-positions-table
            [query]="query()"
            [list]="list()"
            [structure]="structure().value"
            [canChange]="rights.canAddEditBSTree()"
            [selectionCount]="selectionCount()"
            (queryChange)="query.set($event)"
            (filterTapped)="drawer.open()"
          />
        </ng-template>
      </bs-rights-frame>
    </kelq-page>
    <!-- beside the page's content, which would lie over its header -->
    <bs-pa-positions-filter-drawer
      #drawer
      [enableEffectiveDateFeature]="shared.hasEffectiveDating()"
      (emitSelectedFilterValues)="filterBy($event)"
      (applyFilterSelectedCountEvent)="selectionCount.set($event)"
    />
  `,
  styles: `
    :is(orvo-banner, bs-pa-error-banner, pxa-failure-board) {
      display: block;
      margin-block-end: var(--orvo_sys_space_m);
    }
    .path {
      padding: 0;
      border: 0;
      background: none;
      color: var(--orvo_sys_color_action_enabled);
      font: var(--orvo_sys_type_small);
      text-align: start;
      text-decoration: underline;
      cursor: pointer;
    }
  `,
})
export class ViewPositionsPageComponent {
  private readonly data = inject(PositionsDataService);
  protected readonly shared = inject(StructureSharedService);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  protected readonly structures = inject(StructureDataService);
  protected readonly rights = inject(BsPaFeatureFlagsService);
  protected readonly actions = inject(PositionActions);

  private readonly router = inject(Router);
  private hasEntered = false;
  protected readonly mayView = MAY_VIEW;
  protected readonly structureId = this.params.get('structureId') ?? '';
  private readonly parentNode = this.params.get('parentStructureNodeId') ?? '';
  protected readonly query = signal<PositionsQuery>({
    structureId: this.structureId,
    structureNodeId: this.params.get('structureNodeId') ?? '',
    pageNumber: 1,
    perPageCount: 25,
    sortField: 'positionNumber',
    sortOrder: ASCENDING,
    searchValue: '',
    statusFilter: '',
  });
  /** Left by the page that has just assigned people. */
  protected readonly employeeFailureMessage = signal<string | null>(null);
  protected readonly showImportBanner = signal(true);
  protected readonly selectionCount = signal(0);

  protected readonly structure = this.structures.signal('structure', this.structureId);
  protected readonly isDraft = computed(() => !!this.structure().value && isStructureDraft(this.structure().value!));
  protected readonly node = this.data.signal('nodeSummary', this.query().structureNodeId);
  private readonly answer = computed(() => this.data.of('positions', this.query()));
  /** The rows of the question before stay until the next have come. */
  protected readonly list = signal(this.answer());
  protected readonly importStatus = computed(() => {
    const structure = this.structure().value;
    const status = this.structures.of('importStatus', this.structureId).value?.status;
    return status === IMPORT_FINISHED && structure && isStructureDeactivated(structure) ? undefined : status;
  });

  protected readonly loads = computed(() => [
    this.data.loadOf('nodeSummary', this.query().structureNodeId),
    { state: this.answer(), load: () => this.reload() },
    this.structures.loadOf('structure', this.structureId),
    this.structures.loadOf('notification', this.structureId),
    this.structures.loadOf('importStatus', this.structureId),
    this.structures.loadOf('tenant'),
    this.actions.asLoad(),
  ]);
  protected readonly loadRights = () => this.structures.load('rights');
  protected readonly reload = () => this.data.load('positions', this.query());

  constructor() {
    this.actions.workOn({ reload: this.reload, parentOf: () => this.parentNode });
    this.shared.want();
    this.data.load('nodeSummary', this.query().structureNodeId);
    this.structures.load('structure', this.structureId);
    this.structures.load('notification', this.structureId);
    this.followImport();
    // where the list is read depends on what the company has
    effect(() => {
      if (!this.shared.features()) return;
      this.query();
      untracked(this.reload);
    });
    effect(() => this.take());
    effect(() => {
      if (this.actions.isInvalid())
        setTimeout(() => document.getElementById('invalid-position-warning')?.scrollIntoView({ block: 'center' }));
    });
  }

  /** The page stays, as long as the answer has rows for it. */
  protected filterBy(selection: PositionFilterSelection): void {
    this.query.update((query) => filtered(query, selection, this.shared.hasEffectiveDating()));
  }

  /** Also when the user comes back to it: positions may have changed meanwhile. */
  ionViewWillEnter(): void {
    this.employeeFailureMessage.set(this.handedFailure());
    if (this.hasEntered && this.shared.features()) this.reload();
    this.hasEntered = true;
  }

  protected showImported(): void {
    this.showImportBanner.set(false);
    this.reload();
  }

  private take(): void {
    const [answer, query] = [this.answer(), this.query()];
    const { value, loading, error } = answer;
    untracked(() => {
      const before = this.list();
      this.list.set(value || error ? answer : { ...before, loading });
      if (!value || loading) return;
      const hasFilter = !!query.searchValue || !!query.statusFilter || !!query.fteStart || !!query.fteEnd;
      const hasDates = !!query.fromEffectiveDate || !!query.toEffectiveDate;
      if (value.list.length === 0 && value.totalCount > 0) this.query.set({ ...query, pageNumber: 1 });
      else if (value.totalCount === 0 && !hasFilter && !hasDates)
        this.actions.openTree(this.structureId, this.parentNode);
    });
  }

  private followImport(): void {
    const [id, injector] = [this.structureId, inject(EnvironmentInjector)];
    inject(Poller)
      .follow({
        read: () => runInInjectionContext(injector, () => readImportStatus(id)),
        until: ({ status }) => status !== IMPORT_IN_PROGRESS,
        limit: Infinity,
      })
      .pipe(takeUntilDestroyed())
      .subscribe((status) => this.structures.put('importStatus', [id], status));
  }

  /** Not after a reload, and not on the way back: it was told then. */
  private handedFailure(): string | null {
    const navigation = this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
    const isHanded = navigation?.trigger === 'imperative' && !!navigation.previousNavigation;
    const message: unknown = isHanded ? navigation.extras.state?.['employeeFailureMessage'] : null;
    return typeof message === 'string' ? message : null;
  }
}
