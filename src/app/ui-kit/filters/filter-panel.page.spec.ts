import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideStore } from '@ngrx/store';
import { Subject, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageStack } from '../../core/navigation/page-stack';
import { ModalController } from '../../core/overlays/modal-controller';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { Keyboard } from '../../platform';
import { ResponsiveService } from '../responsive/responsive.service';
import { FilterGroup, FilterType, FilterValue } from './filter-group';
import { FilterPanelComponent } from './filter-panel.component';

class Filters extends FilterGroup {
  save = vi.fn();
}
const option = (value: string): FilterValue => ({ value, label: { value } });

test('choices are saved when they are applied, also those whose option hasn’t come yet', async () => {
  const teams = new Subject<FilterValue[]>();
  const dataSource = {
    items: () => teams,
    loading: () => of(false),
    hasMore: () => of(false),
    error: () => of(null),
    loadMore: vi.fn(),
    refreshData: vi.fn(),
    searchFor: vi.fn(),
  };
  const group = new Filters({
    filters: [
      {
        name: 'year',
        label: { value: 'Year' },
        type: FilterType.SingleSelect,
        clearable: true,
        options: [option('2024')],
      },
      { name: 'team', label: { value: 'Team' }, type: FilterType.MultiSelect, clearable: true, dataSource },
    ],
    currentValues: { year: { fromObservable: of(['2024']) }, team: { fromObservable: of(['Night shift']) } },
  });
  const dismiss = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore({}),
      { provide: Keyboard, useValue: {} },
      { provide: ModalController, useValue: { dismiss } },
      { provide: NavigationService, useValue: {} },
      { provide: PageStack, useValue: {} },
      { provide: PXEmployeeService, useValue: {} },
      { provide: ResponsiveService, useValue: { isAtLeast: () => true } },
    ],
  });
  const fixture = TestBed.createComponent(FilterPanelComponent);
  const panel = fixture.nativeElement as HTMLElement;
  fixture.componentRef.setInput('group', group);
  fixture.componentRef.setInput('filterName', 'team');
  await fixture.whenStable();
  teams.next([option('Bakery'), option('Dairy')]);
  await fixture.whenStable();

  const field = panel.querySelector('ion-searchbar')!;
  field.value = ' Ba ';
  field.dispatchEvent(new CustomEvent('ionInput'));
  expect(dataSource.searchFor).toHaveBeenCalledExactlyOnceWith('Ba');

  const [bakery] = panel.querySelectorAll('ion-checkbox');
  bakery.dispatchEvent(new CustomEvent('ionChange'));
  await fixture.whenStable();
  expect(group.save).not.toHaveBeenCalled();
  panel.querySelector<HTMLElement>('[data-automation="apply-filters"]')!.click();
  expect(group.save).toHaveBeenCalledExactlyOnceWith({ team: ['Night shift', 'Bakery'] });
  expect(dismiss).toHaveBeenCalledOnce();
});
