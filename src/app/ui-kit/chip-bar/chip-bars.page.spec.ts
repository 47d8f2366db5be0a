import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { FilterGroup, FilterType } from '../filters/filter-group';
import { FiltersService } from '../filters/filters.service';
import { Chip, ChipBarComponent } from './chip-bar.component';
import { FilterBarComponent } from './filter-bar.component';

const shown = (bar: HTMLElement) => [...bar.querySelectorAll('orvo-chip')].map((chip) => chip.textContent);

/** As the chip does it: it takes itself away unless it is told not to. */
function dismiss(bar: HTMLElement, index: number): void {
  const chip = bar.querySelectorAll('orvo-chip')[index];
  if (chip.dispatchEvent(new CustomEvent('orvoOnDismiss', { cancelable: true }))) chip.remove();
}

test('chips that share a value go together, and are back with the next list that holds them', async () => {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(ChipBarComponent);
  const bar = fixture.nativeElement as HTMLElement;
  const [ann, ben, anna]: Chip[] = [
    { value: 1, label: { value: 'Ann' } },
    { value: 2, label: { value: 'Ben' } },
    { value: 1, label: { value: 'Anna' } },
  ];
  const removed = vi.fn();
  fixture.componentInstance.chipRemoved.subscribe(removed);
  fixture.componentRef.setInput('chips', [ann, ben, anna]);
  await fixture.whenStable();

  dismiss(bar, 2);
  await fixture.whenStable();
  expect(shown(bar)).toEqual(['Ben']);
  expect(removed).toHaveBeenCalledExactlyOnceWith(anna);

  // the page keeps the chip, and says so at once
  removed.mockImplementation(() => fixture.componentRef.setInput('chips', [ben, ann]));
  dismiss(bar, 0);
  await fixture.whenStable();
  expect(shown(bar)).toEqual(['Ben', 'Ann']);
});

test('a chip of the filter bar leads to its filter, and goes when the filter lets go of its value', async () => {
  const policies = new BehaviorSubject<readonly unknown[]>(['sick', 'vacation']);
  class Policies extends FilterGroup {
    save = vi.fn();
  }
  const options = [
    { value: 'vacation', label: { value: 'Vacation' } },
    { value: 'sick', label: { value: 'Sick leave' } },
  ];
  const group = new Policies({
    filters: [{ name: 'policy', label: {}, type: FilterType.MultiSelect, clearable: true, options }],
    currentValues: { policy: { fromObservable: policies } },
  });
  const show = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideKeysAsTexts(), { provide: FiltersService, useValue: { show } }],
  });
  const fixture = TestBed.createComponent(FilterBarComponent);
  const bar = fixture.nativeElement as HTMLElement;
  fixture.componentRef.setInput('filterGroup', group);
  await fixture.whenStable();
  expect(shown(bar)).toEqual(['Sick leave', 'Vacation']);

  bar.querySelector('orvo-label')!.click();
  expect(show).toHaveBeenCalledExactlyOnceWith(group, 'policy');

  dismiss(bar, 0);
  await fixture.whenStable();
  expect(group.save).toHaveBeenCalledExactlyOnceWith({ policy: ['vacation'] });
  expect(shown(bar)).toEqual(['Sick leave', 'Vacation']);
  policies.next(['vacation']);
  await fixture.whenStable();
  expect(shown(bar)).toEqual(['Vacation']);
});
