import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { TimeoutError } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { ListPlaceholderComponent } from './list-placeholder.component';

const status = (code: number) => new HttpErrorResponse({ status: code });

test.each([
  ['a request that was never answered', status(0), 'offline', true],
  ['a request that took too long', new TimeoutError(), 'offline', true],
  ['a server that failed', status(500), 'ourSide', true],
  ['an answer that can’t be read', new Error('The answer holds no list.'), 'ourSide', true],
  ['a right that is missing', status(403), 'noRight', false],
  ['something that is gone', { isProblemDetail: true, status: 404 }, 'notFound', false],
])('%s says whose fault it is, and offers what helps', async (_, error, cause, canRetry) => {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(ListPlaceholderComponent);
  const retry = vi.fn();
  fixture.componentInstance.retry.subscribe(retry);
  fixture.componentRef.setInput('error', error);
  fixture.componentRef.setInput('showRetry', true);
  await fixture.whenStable();
  const placeholder = fixture.nativeElement as HTMLElement;
  const texts = [...placeholder.querySelectorAll('p')].map((line) => line.textContent.trim());
  expect([placeholder.getAttribute('role'), ...texts]).toEqual([
    'alert',
    'mobile.error.landingErrorMessage',
    `mobile.error.cause.${cause}`,
  ]);
  placeholder.querySelector<HTMLElement>('[data-automation="list-placeholder-retry"]')?.click();
  expect(retry).toHaveBeenCalledTimes(canRetry ? 1 : 0);
});

test('an action that isn’t possible now can’t be tapped', async () => {
  TestBed.configureTestingModule({ providers: [provideKeysAsTexts()] });
  const fixture = TestBed.createComponent(ListPlaceholderComponent);
  fixture.componentRef.setInput('kind', 'empty');
  fixture.componentRef.setInput('actions', [{ label: { value: 'Create' }, daKey: 'create', disabled: true }]);
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector<HTMLIonButtonElement>('[data-automation=create]');
  expect(button?.disabled).toBe(true);
});
