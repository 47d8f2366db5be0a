import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store, provideStore } from '@ngrx/store';
import { beforeEach, expect, test, vi } from 'vitest';
import { employeeActions } from '../../core/employee-data/people/employee.actions';
import { Employee, EmploymentStatus } from '../../core/employee-data/people/employee.model';
import { EMPLOYEE_DATA, employeeDataReducer } from '../../core/employee-data/employee-data.state';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageStack } from '../../core/navigation/page-stack';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { PageAction } from '../page-action/page-action';
import { MoreActions } from '../popover/more-actions.service';
import { ResponsiveService } from '../responsive/responsive.service';
import { AppBarComponent } from './app-bar.component';
import { NavHeaderComponent } from './nav-header.component';

const stack = { canGoBack: false, returnTo: vi.fn() };
const back = vi.fn();
const present = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  stack.canGoBack = false;
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore({ [EMPLOYEE_DATA]: employeeDataReducer }),
      { provide: NavigationService, useValue: { back } },
      { provide: PageStack, useValue: stack },
      { provide: MoreActions, useValue: { present, prepare: vi.fn() } },
      { provide: PXEmployeeService, useValue: {} },
      { provide: ResponsiveService, useValue: { isAtLeast: () => true } },
    ],
  });
});

async function open(inputs: Record<string, unknown>, place = document.body, header: Type<unknown> = AppBarComponent) {
  const fixture = TestBed.createComponent(header);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  place.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const bar = fixture.nativeElement as HTMLElement;
  return { fixture, bar, button: (name: string) => bar.querySelector<HTMLElement>(`[data-automation="${name}"]`) };
}

const ann = {
  id: '7|C1',
  fullName: 'Ann Lee',
  initials: 'AL',
  photoUrl: 'blob:ann',
  employmentStatus: EmploymentStatus.TERMINATED,
} as Employee;

test('whose page it is shows as soon as the record is there', async () => {
  const { fixture, bar } = await open({ pageTitle: 'Employment', employeeId: ann.id });
  expect(bar.querySelector('pxa-person-avatar')).toBeNull();
  TestBed.inject(Store).dispatch(employeeActions.addEmployees({ payload: { employees: [ann] } }));
  await fixture.whenStable();
  expect(bar.querySelector('pxa-person-avatar')).not.toBeNull();
  expect(bar.querySelector('.lines')!.textContent).toContain('Ann Lee');
  expect(bar.querySelector('.terminated')).not.toBeNull();
});

test('every primary action is a button, the others wait behind one', async () => {
  const handler = vi.fn();
  const review: PageAction = { daKey: 'review', label: { value: 'Review' }, isPrimary: true, handler };
  const print: PageAction = { icon: 'print', description: { value: 'Print' }, isPrimary: true };
  const remove: PageAction = { label: { value: 'Delete' } };
  const { button } = await open({ actions: [review, remove, print] });
  button('review')!.click();
  expect(handler).toHaveBeenCalledOnce();
  expect(button('print')).not.toBeNull();
  button('app-bar-more')!.click();
  expect(present).toHaveBeenCalledExactlyOnceWith(expect.anything(), [remove]);
});

test('buttons without room beside the title come back with it, also if it came before they had moved', async () => {
  let resized = () => undefined as void;
  const observer = { observe: vi.fn(), disconnect: vi.fn() };
  vi.stubGlobal('ResizeObserver', function (call: () => void) {
    resized = call;
    return observer;
  });
  const review: PageAction = { label: { value: 'Approve' }, isPrimary: true };
  const { fixture, bar } = await open({ pageTitle: 'Request', actions: [review] });
  const hasOwnRow = () => bar.querySelector('.own-row') !== null;
  let width = 160;
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(80);
  vi.spyOn(Element.prototype, 'clientWidth', 'get').mockImplementation(function (this: Element) {
    return this.matches('ion-toolbar') || hasOwnRow() ? width : Math.max(0, width - 200);
  });
  resized();
  await fixture.whenStable();
  expect(hasOwnRow()).toBe(true);
  width = 480;
  resized();
  await fixture.whenStable();
  expect(hasOwnRow()).toBe(false);
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('a page that was opened by its address goes back to where it belongs', async () => {
  const { button } = await open({ defaultHref: '/person/7|C1' });
  button('app-bar-back')!.click();
  const [url] = stack.returnTo.mock.calls[0] as Parameters<PageStack['returnTo']>;
  expect(TestBed.inject(Router).serializeUrl(url)).toBe('/person/7%7CC1');

  stack.canGoBack = true;
  button('app-bar-back')!.click();
  expect(back).toHaveBeenCalledExactlyOnceWith();
});

test('in a modal the way out is to close it', async () => {
  const modal = document.createElement('ion-modal');
  document.body.append(modal);
  const { button } = await open({ defaultHref: '/home' }, modal);
  expect([button('app-bar-back'), button('app-bar-close')]).toEqual([null, expect.anything()]);
  modal.remove();
});

test('the navigation header has the same ways, and names what is only an icon', async () => {
  const print: PageAction = { daKey: 'print', icon: 'print', description: { value: 'Print' }, isPrimary: true };
  const inputs = { pageTitle: 'Shifts', defaultHref: '/home', actions: [print] };
  const { bar, button } = await open(inputs, document.body, NavHeaderComponent);
  expect(button('print')!.title).toBe('Print');
  const header = bar.querySelector('orvo-nav-header')!;
  expect([header.heading, header.showBackButton, header.showMenuButton]).toEqual(['Shifts', true, false]);
  for (const event of ['orvoNavBackButtonSelected', 'orvoNavCloseButtonSelected'])
    header.dispatchEvent(new CustomEvent(event));
  expect(stack.returnTo).toHaveBeenCalledTimes(2);
});
