import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { followEach, followImports } from '../../shared/follow-work';
import { handedOver } from '../../shared/handed-over';
import { BsPaFeatureFlagsService, MAY_VIEW } from '../../shared/rights/bs-pa-feature-flags.service';
import { RightsFrameComponent } from '../../shared/rights/rights-frame.component';
import { StructureDataService } from '../../shared/structure-data.service';
import { StructureGeneration, isInMaking } from '../../shared/structure-generation.service';
import { StructureRecord, isStructureDeactivated } from '../../shared/structure-records';
import { StructureChanges } from '../structure-changes.service';
import { BS_ADD_TREE, NEW_STRUCTURE } from '../structures.pages';
import { TreeListCardComponent } from './tree-list-card.component';

/** What a page that leads here may have done: it stands in the navigation's state. */
export interface ListMessage {
  readonly done: 'published';
}
const MESSAGES = {
  published: 'vemp.positionStructure.structuresTree.publishSuccessMessage',
  removed: 'vemp.positionStructure.cardListPage.deleteSuccessMessage',
  deactivated: 'vemp.positionStructure.cardListPage.deactivateSuccessMessage',
} as const;

/** The company's structures, those in use first. */
@Component({
  selector: 'bs-pa-tree-list-page',
  imports: [BsPaErrorBannerComponent, RightsFrameComponent, TreeListCardComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kelq-page contentPadding forceHideBackButton [pageTitle]="'vemp.positionStructure' | transloco">
      <bs-rights-frame [rights]="flags.rights()" [isAllowed]="flags.isOn(...mayView)" [retry]="loadRights">
        <ng-template>
          <div class="list">
            @if (done(); as key) {
              <orvo-banner inline surfaceLight type="success" role="status">
                {{ messages[key] | transloco }}
                <orvo-button slot="right" emphasis="low" (click)="done.set(null)">{{
                  'vemp.positionStructure.dismissLabel' | transloco
                }}</orvo-button>
              </orvo-banner>
            }
            @if (structures().error || counts().error) {
              <bs-pa-error-banner
                message="vemp.positionStructure.structuresDataError.errorTextMessage"
                (refreshClickEvent)="refresh()"
              />
            }
            @if (flags.canAddEditBSTree()) {
              <orvo-button emphasis="high" data-automation="add-structure" (click)="addStructure()">{{
                'vemp.positionStructure.cardListPage.addStructure' | transloco
              }}</orvo-button>
            }
            @if (structures().value) {
              @for (structure of current(); track structure.id) {
                <bs-pa-tree-list-card
                  [canAddEditBSTree]="flags.canAddEditBSTree()"
                  [cardData]="structure"
                  [structurePositionDetails]="countsOf(structure)"
                  [importStatus]="importStatusOf(structure)"
                  (deactivateTreeEvent)="deactivate($event)"
                  (deleteTreeEvent)="remove($event)"
                />
              } @empty {
                <p class="none">{{ 'vemp.positionStructure.cardListPage.none' | transloco }}</p>
              }
              @if (former().length > 0) {
                <pxa-section-heading [label]="'vemp.positionStructure.cardListPage.deactivated' | transloco" />
                @for (structure of former(); track structure.id) {
                  <bs-pa-tree-list-card [cardData]="structure" [structurePositionDetails]="countsOf(structure)" />
                }
              }
            } @else if (!structures().error) {
              <pxa-list-spinner rows="6" wrapInCard />
            }
          </div>
        </ng-template>
      </bs-rights-frame>
    </kelq-page>
  `,
  styles: `
    .list {
      display: flex;
      flex-direction: column;
      gap: var(--orvo_sys_space_m);
      max-width: 46rem;
      margin-inline: auto;
    }
    .list > orvo-button {
      align-self: flex-end;
    }
    /* it brings the side that the page has already */
    pxa-section-heading {
      margin-inline: calc(-1 * var(--orvo_sys_page_side));
    }
    .none {
      margin: var(--orvo_sys_space_xl) 0;
      text-align: center;
    }
  `,
})
export class TreeListPageComponent {
  private readonly data = inject(StructureDataService);
  private readonly changes = inject(StructureChanges);
  private readonly alerts = inject(AlertsService);
  private readonly navigation = inject(NavigationService);
  private readonly generation = inject(StructureGeneration);
  private readonly handed = handedOver<ListMessage>();
  protected readonly flags = inject(BsPaFeatureFlagsService);
  protected readonly mayView = MAY_VIEW;
  protected readonly messages = MESSAGES;

  protected readonly structures = this.data.signal('structures');
  protected readonly counts = this.data.signal('counts');
  protected readonly current = computed(() =>
    (this.structures().value ?? []).filter((structure) => !isStructureDeactivated(structure)),
  );
  protected readonly former = computed(() => (this.structures().value ?? []).filter(isStructureDeactivated));
  protected readonly done = signal<keyof typeof MESSAGES | null>(null);
  private readonly isShown = signal(false);

  constructor() {
    this.data.want('rights');
    this.data.want('context');
    followImports(this.isShown, () => this.current().map(({ id }) => id));
    effect(() => {
      const current = this.current();
      untracked(() => current.forEach(({ id }) => this.data.load('importStatus', id)));
    });
    const inMaking = () => this.current().filter(isInMaking);
    const ended = () => this.load();
    followEach(
      () => (this.isShown() ? inMaking().map(({ id }) => id) : []),
      (id) => this.generation.follow(id).subscribe({ complete: ended, error: ended }),
    );
  }

  ionViewWillEnter(): void {
    this.load();
    this.done.set(this.handed().done ?? null);
    this.isShown.set(true);
  }
  ionViewWillLeave(): void {
    this.isShown.set(false);
  }

  protected readonly loadRights = (): void => this.data.load('rights');

  protected countsOf({ id }: StructureRecord) {
    return this.counts().value?.find(({ structureId }) => structureId === id);
  }
  protected importStatusOf({ id }: StructureRecord): string | undefined {
    return this.data.of('importStatus', id).value?.status;
  }

  private load(): void {
    this.data.load('structures');
    this.data.load('counts');
  }

  protected refresh(): void {
    if (this.structures().error) this.data.load('structures');
    if (this.counts().error) this.data.load('counts');
  }

  protected addStructure(): void {
    this.navigation.forward(BS_ADD_TREE, { params: { id: NEW_STRUCTURE } });
  }

  protected async deactivate(structure: StructureRecord): Promise<void> {
    if (!(await this.ask('deactivateConfirm', 'cardListPage.deactivateStructure', structure))) return;
    this.changes.deactivate(structure).subscribe(({ kind }) => {
      if (kind === 'saved') this.done.set('deactivated');
    });
  }

  protected async remove(structure: StructureRecord): Promise<void> {
    if (!(await this.ask('deleteConfirm', 'removeLabel', structure))) return;
    this.changes.remove(structure).subscribe(({ kind }) => {
      if (kind === 'saved') this.done.set('removed');
    });
  }

  private ask(question: 'deactivateConfirm' | 'deleteConfirm', answer: string, { title }: StructureRecord) {
    const questions = {
      deactivateConfirm: 'vemp.positionStructure.cardListPage.deactivateConfirm',
      deleteConfirm: 'vemp.positionStructure.cardListPage.deleteConfirm',
    };
    return this.alerts.ask(
      { message: questions[question], values: { title } },
      {
        cancel: 'pellix.Cancel',
        confirm: `vemp.positionStructure.${answer}`,
        isDestructive: question === 'deleteConfirm',
      },
    );
  }
}
