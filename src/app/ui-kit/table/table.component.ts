import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  contentChildren,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoCheckboxIcon } from '../../../ds/orvo-checkbox-icon';
import { OrvoDataTable } from '../../../ds/orvo-data-table';
import { OrvoPaginator } from '../../../ds/orvo-paginator';
import { OrvoTh } from '../../../ds/orvo-th';
import { ListPlaceholderComponent } from '../list/list-placeholder.component';
import { ListSpinnerComponent } from '../list/list-spinner.component';
import { PageAction } from '../page-action/page-action';
import { MoreActions } from '../popover/more-actions.service';
import { RowComponent } from '../rows/row.component';
import { RowsComponent } from '../rows/rows.component';
import { TableCellDirective } from './table-cell.directive';
import { NoteRow, TableColumn, TablePage, TableRow, TableSort, ValueRow } from './table.model';

/** Narrower, it is a list. */
const ROOM_FOR_COLUMNS = 576;
/** With more of them a table may have to be pushed sideways: then its first column stays, and a status at its end. */
const FEW_COLUMNS = 4;
/** So many rows are drawn at once; the others follow while the first are being read. */
const DRAWN_AT_ONCE = 50;

type PageChanged = CustomEvent<{ readonly pageInfo: { readonly currentPage: number; readonly rowsPerPage: number } }>;

/**
 * Rows and columns of a server; a list on phones. It asks for nothing and keeps nothing: the page gives the rows that are
 * to be seen and hears what the user wants. ARCHITECTURE.md has its recipe.
 */
@Component({
  selector: 'pxa-table',
  imports: [
    IonButton,
    ListPlaceholderComponent,
    ListSpinnerComponent,
    NgTemplateOutlet,
    OrvoCheckboxIcon,
    OrvoDataTable,
    OrvoPaginator,
    OrvoTh,
    RowComponent,
    RowsComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './table.component.html',
  styleUrl: './table.component.css',
  // after the table has set its headers itself
  host: { '(orvoDataTableSortChanged)': 'tapHeader($event)' },
})
export class TableComponent<T> {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly more = inject(MoreActions);

  readonly columns = input.required<readonly TableColumn<T>[]>();
  readonly rows = input.required<readonly TableRow<T>[]>();
  /** What it is a table of. */
  readonly label = input.required<string>();
  readonly loading = input(false, { transform: booleanAttribute });
  readonly error = input<unknown>();
  /** The key of the text that says what will appear here, or why nothing was found. */
  readonly emptyText = input.required<string>();
  readonly sort = input<TableSort | null>(null);
  /** With it, and with the number of all rows, they come page by page. */
  readonly page = input<TablePage>();
  readonly total = input<number | null>(null);
  /** Whether the user chooses how many rows a page has. */
  readonly hasRowCount = input(true);
  /** What the menu at the end of a row offers. */
  readonly actionsOf = input<(value: T) => readonly PageAction[]>();
  /** The ids of the rows that the user has chosen. Without it there is nothing to choose. */
  readonly chosen = model<ReadonlySet<string>>();
  readonly canChoose = input<(value: T) => boolean>(() => true);

  /** The key of the column whose header was tapped. What that asks for is up to the page: `sortAfterTap` is the usual. */
  readonly headerTapped = output<string>();
  readonly pageChanged = output<TablePage>();
  /** Somebody opens or closes it. */
  readonly rowToggled = output<ValueRow<T>>();
  readonly retry = output();

  private readonly paginator = viewChild(OrvoPaginator);
  private readonly parentMark = viewChild<unknown, ElementRef<HTMLOrvoThElement>>('parent', { read: ElementRef });
  private readonly cells = contentChildren(TableCellDirective<T>);
  protected readonly looks = computed(() => new Map(this.cells().map((cell) => [cell.pxaCell(), cell.template])));
  /** Not known before it has been measured: then nothing is drawn twice. */
  protected readonly isList = signal(typeof ResizeObserver === 'undefined' ? false : undefined);

  private readonly drawn = linkedSignal<number, number>({
    source: () => this.rows().length,
    computation: (count, before) => Math.min(count, Math.max(DRAWN_AT_ONCE, (before?.value ?? 0) + DRAWN_AT_ONCE)),
  });
  protected readonly shown = computed(() => this.rows().slice(0, this.drawn()));

  protected readonly title = computed(() => this.columns()[0]);
  protected readonly hasManyColumns = computed(() => this.columns().length > FEW_COLUMNS);
  private readonly others = computed(() => this.columns().slice(1));
  protected readonly lines = computed(() => {
    const chosen = this.others().filter(({ onPhone }) => onPhone === 'line');
    const free = this.others().filter(({ onPhone }) => !onPhone);
    return this.others().filter((column) => [...chosen, ...free.slice(0, 2 - chosen.length)].includes(column));
  });
  protected readonly ends = computed(() => this.others().filter(({ onPhone }) => onPhone === 'end'));
  protected readonly sortable = computed(() => this.columns().filter(({ isSortable }) => isSortable));
  protected readonly columnCount = computed(
    () => this.columns().length + Number(!!this.chosen()) + Number(!!this.actionsOf()),
  );
  private readonly choosable = computed(() =>
    this.rows().filter((row): row is ValueRow<T> => !this.isNote(row) && this.canChoose()(row.value)),
  );

  constructor() {
    if (typeof ResizeObserver !== 'undefined') {
      const observer = new ResizeObserver(([entry]) => {
        // a page that is covered has no width
        const width = entry?.contentRect.width;
        if (width) this.isList.set(width < ROOM_FOR_COLUMNS);
      });
      observer.observe(this.host);
      inject(DestroyRef).onDestroy(() => observer.disconnect());
    }
    afterRenderEffect((onCleanup) => {
      if (this.drawn() >= this.rows().length) return;
      const next = setTimeout(() => this.drawn.update((count) => count + DRAWN_AT_ONCE));
      onCleanup(() => clearTimeout(next));
    });
    // where the page has gone back to the first one by itself, the paginator follows
    effect(() => {
      const page = this.page()?.page;
      if (page) void this.paginator()?.el.setPage?.(page);
    });
    afterRenderEffect(() => {
      const chosen = this.chosen();
      const parent = this.parentMark()?.nativeElement;
      if (!chosen || !parent) return;
      const count = this.choosable().filter(({ id }) => chosen.has(id)).length;
      void parent.setParentCheckbox?.(count === 0 ? false : count === this.choosable().length || 'mixed');
    });
  }

  protected isNote(row: TableRow<T>): row is NoteRow {
    return 'note' in row;
  }

  protected nameOf(value: T): string {
    return this.title()?.text?.(value) ?? '';
  }

  protected directionOf(key: string): 'none' | 'asc' | 'desc' {
    const sort = this.sort();
    if (sort?.key !== key) return 'none';
    return sort.isDescending ? 'desc' : 'asc';
  }

  protected stickyOf(column: TableColumn<T>): 'left' | 'right' | false {
    if (!this.hasManyColumns()) return false;
    if (column === this.title()) return 'left';
    return column === this.columns().at(-1) && column.onPhone === 'end' ? 'right' : false;
  }

  protected tapHeader({ target }: Event): void {
    const headers = [...this.host.querySelectorAll<HTMLOrvoThElement>('orvo-th[data-column]')];
    // the elements have turned already: until the page has decided they show what holds
    for (const header of headers) header.sortDirection = this.directionOf(header.dataset['column']!);
    const key = (target as HTMLElement).dataset['column'];
    if (key) this.headerTapped.emit(key);
  }

  /** A list has no headers. */
  protected chooseSort(event: Event): void {
    const icons = { none: undefined, asc: 'arrow-up-outline', desc: 'arrow-down-outline' };
    const actions = this.sortable().map(({ key, label }) => ({
      label: { translationKey: label },
      icon: icons[this.directionOf(key)],
      handler: () => this.headerTapped.emit(key),
    }));
    void this.more.showActionsPopover(actions, event);
  }

  protected openMenu(event: Event, value: T): void {
    void this.more.showActionsPopover(this.actionsOf()?.(value) ?? [], event);
  }

  protected turnPage(event: Event): void {
    const { currentPage: page, rowsPerPage } = (event as PageChanged).detail.pageInfo;
    const now = untracked(this.page);
    if (now && (page !== now.page || rowsPerPage !== now.rowsPerPage)) this.pageChanged.emit({ page, rowsPerPage });
  }

  protected choose(event: Event, { id }: ValueRow<T>): void {
    const { checked } = (event as CustomEvent<{ readonly checked: boolean }>).detail;
    this.chosen.update((chosen) => new Set([...(chosen ?? [])].filter((one) => one !== id).concat(checked ? id : [])));
  }

  protected chooseAll(event: Event): void {
    const { checked } = (event as CustomEvent<{ readonly checked: boolean | 'mixed' }>).detail;
    const all = this.choosable().map(({ id }) => id);
    this.chosen.update((chosen) => {
      const others = [...(chosen ?? [])].filter((id) => !all.includes(id));
      return new Set(checked === true ? [...others, ...all] : others);
    });
  }
}
