import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { MoreActions } from '../../../ui-kit/popover/more-actions.service';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaContextDatePipe } from '../../shared/bs-pa-context-date.pipe';
import {
  IMPORT_IN_PROGRESS,
  StructureCounts,
  StructureRecord,
  StructureStatus,
  isStructureDraft,
} from '../../shared/structure-records';
import { StructureStatusComponent } from '../structure-status.component';
import { BS_TREE_STRUCTURE } from '../../shared/page-ids';

/** One structure, and what can be done with it. */
@Component({
  selector: 'bs-pa-tree-list-card',
  imports: [BsPaContextDatePipe, IonCard, StructureStatusComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-card>
      <header>
        <div class="what">
          <div>
            <h2>
              <button type="button" (click)="viewTree()">{{ cardData().title }}</button>
            </h2>
            <p>{{ cardData().updatedOn | bsPaContextDate }}</p>
          </div>
          <bs-structure-status [status]="cardData().status" />
        </div>
        <orvo-button
          iconOnly
          emphasis="low"
          data-automation="structure-menu"
          [attr.aria-label]="'vemp.positionStructure.structuresTree.more' | transloco: { name: cardData().title }"
          (click)="more.present($event, actions())"
        >
          <orvo-icon slot="icon-only" name="ellipsis-vertical" />
        </orvo-button>
      </header>
      @if (structurePositionDetails(); as counts) {
        <dl>
          <div>
            <dt>{{ 'vemp.positionStructure.IncumbentsLabel' | transloco }}</dt>
            <dd>{{ counts.incumbents }}</dd>
          </div>
          <div>
            <dt>{{ 'vemp.positionStructure.cardListPage.openPositions' | transloco }}</dt>
            <dd>{{ counts.openPositions }}</dd>
          </div>
        </dl>
      }
    </ion-card>
  `,
  styles: `
    ion-card {
      margin: 0;
    }
    header,
    .what {
      display: flex;
      align-items: flex-start;
      gap: var(--orvo_sys_space_s);
    }
    header {
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l) 0;
    }
    /* on a narrow screen the status stands below the title, the menu never */
    .what {
      flex: 1;
      flex-wrap: wrap;
      min-width: 0;
    }
    .what > div {
      flex: 1 1 10rem;
      min-width: 0;
    }
    h2 {
      margin: 0;
      font: var(--orvo_sys_type_row);
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    h2 > button {
      min-height: 2.75rem;
      padding: 0;
      border: 0;
      background: none;
      color: var(--orvo_sys_color_brand_onLight);
      font: inherit;
      font-weight: 600;
      text-align: start;
      cursor: pointer;
    }
    p,
    dt {
      margin: 0;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    dl {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--orvo_sys_space_l);
      margin: 0;
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
    }
    dd {
      margin: 0;
      font: var(--orvo_sys_type_row);
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class TreeListCardComponent {
  private readonly navigation = inject(NavigationService);
  protected readonly more = inject(MoreActions);

  readonly cardData = input.required<StructureRecord>();
  readonly structurePositionDetails = input<StructureCounts>();
  readonly canAddEditBSTree = input(false, { transform: booleanAttribute });
  readonly importStatus = input<string>();
  readonly deactivateTreeEvent = output<StructureRecord>();
  readonly deleteTreeEvent = output<StructureRecord>();

  protected readonly actions = computed((): readonly PageAction[] => {
    const [structure, mayChange] = [this.cardData(), this.canAddEditBSTree()];
    const isPublished = structure.status === StructureStatus.PUBLISHED;
    return [
      { label: { translationKey: 'vemp.positionStructure.cardListPage.view' }, handler: () => this.viewTree() },
      ...(isPublished && mayChange && this.importStatus() !== IMPORT_IN_PROGRESS
        ? [
            {
              label: { translationKey: 'vemp.positionStructure.cardListPage.deactivateStructure' },
              handler: () => this.deactivateTreeEvent.emit(structure),
            },
          ]
        : []),
      ...(isStructureDraft(structure) && mayChange
        ? [
            {
              label: { translationKey: 'vemp.positionStructure.removeLabel' },
              isDestructive: true,
              handler: () => this.deleteTreeEvent.emit(structure),
            },
          ]
        : []),
    ];
  });

  protected viewTree(): void {
    this.navigation.forward(BS_TREE_STRUCTURE, { params: { structureId: this.cardData().id } });
  }
}
