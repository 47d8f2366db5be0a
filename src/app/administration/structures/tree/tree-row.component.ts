/*
 * Draws one node as a list item and reports clicks on it, keeping no state of its own: what it
 * shows follows from its inputs, and what a click does is left to the parent through the outputs.
 * The level goes to the styles as `--level`, from 0, and into a text that describes the toggle,
 * from 1. While the row is busy, a progress circle stands where the menu button would be.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../../ds/orvo-icon';
import { OrvoProgressCircular } from '../../../../ds/orvo-progress-circular';
import { BusinessStructureNode, MASTER_COMPANY, iconOf } from './structure-node';

/** A node of the tree: open or closed, its name, how many people it has, and what can be done with it. */
@Component({
  // a row of a list
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'li[bsTreeRow]',
  imports: [OrvoIcon, OrvoProgressCircular, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[id]': 'node().id',
    '[style.--level]': 'node().level',
    '[class.marked]': 'isMarked()',
    '[attr.aria-busy]': 'isBusy() || null',
  },
  template: `
    @if (node().hasChildren || node().isLoadingNode) {
      <button
        type="button"
        class="toggle"
        [attr.aria-expanded]="node().isExpanded"
        [attr.aria-label]="
          (node().isExpanded
            ? 'vemp.positionStructure.structuresTree.close'
            : 'vemp.positionStructure.structuresTree.open'
          ) | transloco: { name: node().name }
        "
        [attr.aria-describedby]="levelId()"
        [disabled]="node().isLoadingNode"
        (click)="toggled.emit()"
      >
        <orvo-icon [name]="node().isExpanded ? 'chevron-down' : 'chevron-forward'" />
      </button>
    } @else {
      <span class="toggle"></span>
    }
    <orvo-icon class="kind" aria-hidden="true" [name]="icon()" />
    <div class="texts" [class.affected]="change() === 'affected'" [class.invalid]="change() === 'invalid'">
      @if (isLink()) {
        <button type="button" class="name" (click)="opened.emit()">{{ node().name }}</button>
      } @else {
        <span class="name">{{ node().name }}</span>
      }
      <span class="spoken" [id]="levelId()">{{
        'vemp.positionStructure.structuresTree.level' | transloco: { level: node().level + 1 }
      }}</span>
      <small>{{ node().type }}</small>
      <small>{{
        'vemp.positionStructure.structuresTree.counts'
          | transloco
            : {
                people: node().cummulativeEmployeeCount,
                positions: node().cummulativePositionCount,
                open: node().cummulativeOpenPositionCount,
              }
      }}</small>
      @if (change()) {
        <small class="warning">{{ 'vemp.positionStructure.structuresTree.outOfSyncWarning' | transloco }}</small>
      }
    </div>
    @if (isBusy()) {
      <span class="menu"><orvo-progress-circular size="small" indeterminate /></span>
    } @else if (hasMenu()) {
      <button
        type="button"
        class="menu"
        aria-haspopup="menu"
        [attr.aria-label]="'vemp.positionStructure.structuresTree.more' | transloco: { name: node().name }"
        (click)="menuOpened.emit($event)"
      >
        <orvo-icon name="ellipsis-vertical" />
      </button>
    }
  `,
  styleUrl: './tree-row.component.css',
})
export class StructureTreeRowComponent {
  /**
   * With `OnPush` the row is drawn anew when it is given another object, so a node must be
   * replaced and not altered in place, as `withChildren` and `asLoading` do.
   */
  readonly node = input.required<BusinessStructureNode>();
  /**
   * `booleanAttribute` lets the bare attribute in a template count as true.
   */
  readonly isMarked = input(false, { transform: booleanAttribute });
  /** It waits for the server. */
  readonly isBusy = input(false, { transform: booleanAttribute });
  /**
   * Without it `change` stays null, and neither the colouring classes nor the warning appear.
   */
  readonly isDraft = input(false, { transform: booleanAttribute });
  /** Its name leads to its positions. */
  readonly isLink = input(false, { transform: booleanAttribute });
  /**
   * Has no effect while `isBusy` is set, for the template asks for that first.
   */
  readonly hasMenu = input(false, { transform: booleanAttribute });
  /**
   * Comes from the arrow button, which is there for nodes that have children or are loading. It is
   * disabled during loading, so a second click can't ask for the same children again.
   */
  readonly toggled = output();
  /**
   * Emitted by the name, which is a button just when `isLink` is set and plain text otherwise.
   */
  readonly opened = output();
  /**
   * Hands on the click event, which `NodeActions.open` takes along with the node.
   */
  readonly menuOpened = output<Event>();

  /**
   * Ties the toggle to the text that tells its level, through `aria-describedby`. It is built from
   * the node's id, which is also the id of the list item, so the suffix keeps the two apart: `N1`
   * and `N1-level`.
   */
  protected readonly levelId = computed(() => `${this.node().id}-level`);
  protected readonly icon = computed(() => iconOf(this.node()));
  /** What a draft differs in from the tree that was made. */
  protected readonly change = computed(() => {
    const { affectedNodeInfo, typeCode } = this.node();
    // A difference is told for drafts alone, and not for the master company even if the server
    // sends one. The template shows the same warning for both results; they differ in the class on
    // the texts.
    if (!affectedNodeInfo || !this.isDraft() || typeCode === MASTER_COMPANY) return null;
    return affectedNodeInfo.isInvalid ? 'invalid' : 'affected';
  });
}
