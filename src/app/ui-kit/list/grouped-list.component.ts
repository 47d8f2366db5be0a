import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  Directive,
  TemplateRef,
  computed,
  contentChild,
  inject,
  input,
} from '@angular/core';
import { groupBy } from '../../core/lists/group-by';

/** The header of each group: `<pxa-section-heading *pxaGroupHeader="let label" [label]="label" />`. */
@Directive({ selector: '[pxaGroupHeader]' })
export class GroupHeaderDirective {
  readonly template = inject<TemplateRef<{ $implicit: string }>>(TemplateRef);
  static ngTemplateContextGuard(_: GroupHeaderDirective, _context: unknown): _context is { $implicit: string } {
    return true;
  }
}

interface ItemContext<T> {
  readonly $implicit: T;
  readonly index: number;
}

/** Each item of a group: `<my-card *pxaGroupItem="let item; of: plans()" />`; `of` only gives the item its type. */
@Directive({ selector: '[pxaGroupItem]' })
export class GroupItemDirective<T> {
  readonly template = inject<TemplateRef<ItemContext<T>>>(TemplateRef);
  readonly pxaGroupItemOf = input<readonly T[] | null>();
  static ngTemplateContextGuard<T>(_: GroupItemDirective<T>, _context: unknown): _context is ItemContext<T> {
    return true;
  }
}

/** Items below the headers of their groups. */
@Component({
  selector: 'pxa-grouped-list',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (group of groups(); track group[0]) {
      @if (header(); as shown) {
        <ng-container [ngTemplateOutlet]="shown.template" [ngTemplateOutletContext]="{ $implicit: group[0] }" />
      }
      @for (item of group[1]; track $index) {
        @if (itemTemplate(); as shown) {
          <ng-container
            [ngTemplateOutlet]="shown.template"
            [ngTemplateOutletContext]="{ $implicit: item, index: $index }"
          />
        }
      }
    }
  `,
})
export class GroupedListComponent<T> {
  readonly list = input<readonly T[] | null>();
  readonly groupFilter = input.required<(item: T) => string>();
  protected readonly header = contentChild(GroupHeaderDirective);
  protected readonly itemTemplate = contentChild<GroupItemDirective<T>>(GroupItemDirective);
  protected readonly groups = computed(() => groupBy(this.list() ?? [], this.groupFilter()));
}
