import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { ActionItemRowComponent } from './action-item-row.component';
import { ActionItem } from './action-item.model';
import { ActionItemsService } from './action-items.service';
import { TimeDisplayService } from '../performance/time-display.service';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('who ticks an item off and then edits it doesn’t open it again', () => {
  const markComplete = (item: ActionItem) =>
    of({ kind: 'saved', answer: { ...item, completedAt: '2024-03-18T16:00:00Z' } });
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      { provide: ActionItemsService, useValue: { markComplete } },
      { provide: TimeDisplayService, useValue: {} },
    ],
  });
  const row = TestBed.createComponent(ActionItemRowComponent);
  const item = { id: 'A1', title: 'Order jars', assignee: 'P1', subject: 'P2' };
  for (const [name, value] of Object.entries({ item, text: item.title, hasMenu: true })) {
    row.componentRef.setInput(name, value);
  }
  row.detectChanges();
  const given: ActionItem[] = [];
  row.componentInstance.menu.subscribe((one) => given.push(one));
  const element = row.nativeElement as HTMLElement;
  const ticked = new CustomEvent('orvoCheckboxChanged', { detail: { checked: true } });
  element.querySelector('orvo-checkbox')!.dispatchEvent(ticked);
  element.querySelector<HTMLElement>('ion-button')!.click();
  expect(given).toEqual([{ ...item, completedAt: '2024-03-18T16:00:00Z' }]);
});
