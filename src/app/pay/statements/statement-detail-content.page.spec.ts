/*
 * Renders a statement with one earning and two time-off lines, and tells by the text of each value
 * list whether its amounts came out as money or as hours.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideMockStore } from '@ngrx/store/testing';
import { expect, test } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { payDetails, payStatement, statementView } from './pay-statements.fixtures';
import { PayAmountType, StatementViewType, TimeOffLine } from './pay-statements.model';
import { StatementDetailContentComponent } from './statement-detail-content.component';

test('only time off is counted in hours, unless the server says that it is money', async () => {
  const earnings = [{ name: 'Regular pay', amount: 3600, type: 'REGULAR' }];
  // Vacation has no type, which the cast lets pass; it has to fall back to hours.
  const timeOff = [
    { name: 'Wellness credit', amount: 62.5, type: PayAmountType.Currency },
    { name: 'Vacation', amount: 49 } as TimeOffLine,
  ];
  TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideKeysAsTexts(), provideMockStore()] });
  const fixture = TestBed.createComponent(StatementDetailContentComponent);
  // Both inputs are required, so they are set before the first rendering reads them.
  fixture.componentRef.setInput('viewType', StatementViewType.CURRENT);
  const details = payDetails({ current: statementView({ earnings, timeOff }) });
  fixture.componentRef.setInput('payStatement', payStatement({ details }));
  await fixture.whenStable();
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll('pxa-value-rows')];
  // Texts are shown as their keys, so an hours row contains `totalHours`. The 3600 of earnings
  // gives one dollar sign; 62.5 and 49 give a dollar sign, then `totalHours`.
  expect(rows.map((list) => list.textContent.match(/\$|totalHours/g))).toEqual([['$'], ['$', 'totalHours']]);
});
