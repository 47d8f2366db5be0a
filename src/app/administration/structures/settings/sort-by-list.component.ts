import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, model, signal } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { OrgTypeRule } from '../../shared/structure-records';
import { addRules, canMove, isCompanyLevel, isJob, moveRule, removeRules } from './sort-by-order';

/**
 * Which kinds of unit make the levels of a tree, and in which order: mark some, then move them by the buttons between the
 * lists. A double click does it at once.
 */
@Component({
  selector: 'bs-sort-by-list',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <section>
      <header>
        <h3>{{ 'vemp.positionStructure.settingsPage.availableItems' | transloco }}</h3>
        @if (enabledSortByAddAll()) {
          <orvo-button emphasis="low" [disabled]="isLocked() || available().length === 0" (click)="add(available())">{{
            'ChkSortByAddAll' | transloco
          }}</orvo-button>
        }
      </header>
      <ion-card>
        <ul>
          @for (rule of available(); track rule.orgTypeId; let at = $index) {
            <li>
              <button
                type="button"
                [id]="'Unselected-' + at"
                [disabled]="isLocked()"
                [attr.aria-pressed]="markedLeft().includes(rule)"
                (click)="toggleLeft(rule)"
                (dblclick)="add([rule])"
              >
                {{ rule.orgTypeTitle }}
              </button>
            </li>
          }
        </ul>
      </ion-card>
    </section>
    <div class="moves">
      @for (move of moves(); track move.icon) {
        <orvo-button
          iconOnly
          emphasis="mid"
          [disabled]="isLocked() || !move.isPossible"
          [attr.aria-label]="move.label | transloco"
          (click)="move.run()"
        >
          <orvo-icon slot="icon-only" [name]="move.icon" />
        </orvo-button>
      }
    </div>
    <section>
      <header>
        <h3>{{ 'vemp.positionStructure.settingsPage.sortedItems' | transloco }}</h3>
        @if (enabledSortByRemoveAll()) {
          <orvo-button emphasis="low" [disabled]="isLocked()" (click)="removeAll()">{{
            'ChkSortByRemoveAll' | transloco
          }}</orvo-button>
        }
      </header>
      <ion-card>
        @if (chosen().length > 0) {
          <ol>
            @for (rule of shown(); track rule.orgTypeId) {
              <li>
                <button
                  type="button"
                  [disabled]="isLocked() || isFixed(rule)"
                  [attr.aria-pressed]="markedRight().includes(rule)"
                  (click)="toggleRight(rule)"
                  (dblclick)="remove([rule])"
                >
                  {{ rule.orgTypeTitle }}
                </button>
              </li>
            }
          </ol>
        } @else {
          <p>{{ 'checkoptions.SortBy-listbox-required' | transloco }}</p>
        }
      </ion-card>
    </section>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--orvo_sys_space_m);
      container-type: inline-size;
    }
    ion-card {
      margin: 0;
    }
    header {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      min-height: 2.75rem;
    }
    h3 {
      margin: 0;
      font: var(--orvo_sys_type_row);
    }
    ul,
    ol {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li + li {
      border-top: 1px solid var(--orvo_sys_color_divider);
    }
    li > button {
      width: 100%;
      min-height: 2.75rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
      cursor: pointer;
    }
    li > button[aria-pressed='true'] {
      background: var(--orvo_sys_color_brand_soft);
      box-shadow: inset 3px 0 0 var(--orvo_sys_color_brand_onLight);
      font-weight: 600;
      /* to be seen where the system takes the colours away */
      outline: 2px solid transparent;
      outline-offset: -2px;
    }
    li > button:disabled {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      cursor: default;
    }
    p {
      margin: 0;
      padding: var(--orvo_sys_space_l);
    }
    .moves {
      display: flex;
      justify-content: center;
      gap: var(--orvo_sys_space_s);
    }
  `,
})
export class SortByListComponent {
  /** Every kind that may be chosen. */
  readonly sortFields = input.required<readonly OrgTypeRule[]>();
  /** From the root down, jobs last. */
  readonly chosen = model.required<readonly OrgTypeRule[]>();
  readonly isLocked = input(false, { transform: booleanAttribute });
  readonly enabledSortByAddAll = input(false, { transform: booleanAttribute });
  readonly enabledSortByRemoveAll = input(false, { transform: booleanAttribute });

  protected readonly markedLeft = signal<readonly OrgTypeRule[]>([]);
  protected readonly markedRight = signal<readonly OrgTypeRule[]>([]);
  protected readonly isFixed = isCompanyLevel;

  protected readonly available = computed(() => {
    const chosen = new Set(this.chosen().map(({ orgTypeId }) => orgTypeId));
    return this.sortFields().filter((rule) => !chosen.has(rule.orgTypeId) && !isJob(rule));
  });
  protected readonly shown = computed(() => this.chosen().filter((rule) => !isJob(rule)));

  protected readonly moves = computed(() => {
    const [chosen, left, right] = [this.chosen(), this.markedLeft(), this.markedRight()];
    const move = (step: -1 | 1) => ({ isPossible: canMove(chosen, right, step), run: () => this.move(step) });
    return [
      {
        icon: 'add',
        label: 'vemp.positionStructure.settingsPage.add',
        isPossible: left.length > 0,
        run: () => this.add(left),
      },
      {
        icon: 'remove',
        label: 'vemp.positionStructure.settingsPage.remove',
        isPossible: right.length > 0,
        run: () => this.remove(right),
      },
      { icon: 'arrow-up', label: 'vemp.positionStructure.settingsPage.up', ...move(-1) },
      { icon: 'arrow-down', label: 'vemp.positionStructure.settingsPage.down', ...move(1) },
    ];
  });

  protected toggleLeft(rule: OrgTypeRule): void {
    this.markedLeft.update((marked) => toggled(marked, rule));
  }
  protected toggleRight(rule: OrgTypeRule): void {
    this.markedRight.update((marked) => toggled(marked, rule));
  }
  protected add(rules: readonly OrgTypeRule[]): void {
    this.change((chosen) => addRules(chosen, rules));
  }
  protected remove(rules: readonly OrgTypeRule[]): void {
    this.change((chosen) => removeRules(chosen, rules));
  }
  protected removeAll(): void {
    this.remove(this.chosen().filter((rule) => !isCompanyLevel(rule) && !isJob(rule)));
  }

  /** The moved level stays marked, so that it can go on. */
  private move(step: -1 | 1): void {
    this.chosen.update((chosen) => moveRule(chosen, this.markedRight(), step));
  }

  private change(to: (chosen: readonly OrgTypeRule[]) => readonly OrgTypeRule[]): void {
    if (this.isLocked()) return;
    this.chosen.update(to);
    this.markedLeft.set([]);
    this.markedRight.set([]);
  }
}

const toggled = <T>(marked: readonly T[], one: T): readonly T[] =>
  marked.includes(one) ? marked.filter((other) => other !== one) : [...marked, one];
