import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { afterEach, expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { TableCellDirective } from './table-cell.directive';
import { TableComponent } from './table.component';
import { TablePage, TableRow, TableSort, sortAfterTap } from './table.model';

interface Unit {
  readonly name: string;
  readonly people: number;
}

@Component({
  selector: 'pxa-units',
  imports: [TableCellDirective, TableComponent],
  template: `
    <pxa-table
      label="Units"
      emptyText="none"
      [columns]="columns"
      [rows]="rows()"
      [sort]="sort()"
      [page]="{ page: 2, rowsPerPage: 10 }"
      [total]="40"
      (headerTapped)="tapped($event)"
      (pageChanged)="turned($event)"
      (rowToggled)="toggled($event.id)"
    >
      <b *pxaCell="'people' of rows(); let unit">{{ unit.people.toFixed(1) }}</b>
    </pxa-table>
  `,
})
class UnitsPage {
  readonly columns = [
    { key: 'name', label: 'name', text: ({ name }: Unit) => name, isSortable: true },
    { key: 'people', label: 'people', isNumber: true },
    { key: 'lead', label: 'lead', text: ({ people }: Unit) => (people > 1 ? 'Ruth' : '') },
  ];
  readonly rows = signal<readonly TableRow<Unit>[]>([
    { id: '1', value: { name: 'Stores', people: 3 }, isOpen: true },
    { id: '1-1', level: 1, note: null },
    { id: '2', value: { name: 'Office', people: 1 } },
  ]);
  readonly sort = signal<TableSort | null>({ key: 'name', isDescending: false });
  readonly tapped = vi.fn<(key: string) => void>();
  readonly turned = vi.fn<(page: TablePage) => void>();
  readonly toggled = vi.fn<(id: string) => void>();
}

afterEach(() => void vi.unstubAllGlobals());

async function open() {
  TestBed.configureTestingModule({ providers: [provideStore(), provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(UnitsPage);
  await fixture.whenStable();
  return { page: fixture.componentInstance, element: fixture.nativeElement as HTMLElement, fixture };
}

test('shows the rows that it is given, and tells which one is to open', async () => {
  const { page, element } = await open();
  const rows = [...element.querySelectorAll('tbody tr')].map((row) => row.textContent?.replace(/\s+/g, ' ').trim());
  expect([rows[0], rows[2]]).toEqual(['Stores 3.0 Ruth', 'Office 1.0']);
  expect(element.querySelector('[data-row="1-1"] pxa-list-spinner')).not.toBeNull();
  const toggles = element.querySelectorAll<HTMLElement>('[aria-expanded]');
  expect([...toggles].map((toggle) => toggle.ariaLabel ?? toggle.getAttribute('aria-label'))).toEqual(['Stores']);
  toggles[0].click();
  expect(page.toggled).toHaveBeenCalledWith('1');
});

test('a tapped header shows what holds until the page has decided', async () => {
  const { page, element, fixture } = await open();
  const header = element.querySelector<HTMLOrvoThElement>('orvo-th[data-column=name]')!;
  // as the element does
  header.sortDirection = 'desc';
  header.dispatchEvent(new CustomEvent('orvoDataTableSortChanged', { bubbles: true }));
  expect([header.sortDirection, page.tapped.mock.calls]).toEqual(['asc', [['name']]]);
  page.sort.update((sort) => sortAfterTap(sort, 'name'));
  await fixture.whenStable();
  expect(header.sortDirection).toBe('desc');
});

test('turns a page when the user does, not when the paginator follows the page', async () => {
  const { page, element } = await open();
  const turn = (currentPage: number) =>
    element
      .querySelector('orvo-paginator')!
      .dispatchEvent(new CustomEvent('orvoPageChanged', { detail: { pageInfo: { currentPage, rowsPerPage: 10 } } }));
  turn(2);
  turn(3);
  expect(page.turned.mock.calls).toEqual([[{ page: 3, rowsPerPage: 10 }]]);
});

test('is a list on a phone: below each title stands what there is to say', async () => {
  class NarrowScreen {
    constructor(private readonly tell: (entries: readonly object[]) => void) {}
    observe(): void {
      this.tell([{ contentRect: { width: 360 } }]);
    }
    disconnect(): void {}
  }
  vi.stubGlobal('ResizeObserver', NarrowScreen);
  const { element } = await open();
  const textsOf = (selector: string) =>
    [...element.querySelectorAll(selector)].map((one) => one.textContent?.replace(/\s+/g, ' ').trim());
  expect(textsOf('li .title')).toEqual(['Stores', 'Office']);
  expect(textsOf('li .texts > [rowLine]:not([hidden])')).toEqual(['people3.0', 'lead Ruth', 'people1.0']);
});
