/*
 * Drives TextFileLoader with a fake clock and a fake HTTP backend. Before each test the French
 * file is asked for; the tests then let requests get lost or fail and look at `texts` and at the
 * page.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TextFileLoader } from './text-file.loader';

let texts: object | undefined;
let http: HttpTestingController;

beforeEach(() => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  http = TestBed.inject(HttpTestingController);
  texts = undefined;
  TestBed.inject(TextFileLoader)
    .getTranslation('fr-CA')
    .subscribe((loaded) => (texts = loaded));
});
afterEach(() => void vi.useRealTimers());

/**
 * match also takes the requests off the open list, so a later call returns just the newer ones.
 */
const asked = () => http.match(() => true);
const notice = () => document.querySelector('[role=alert]')?.textContent;

test('a lost request is followed by another, before anybody has to be told', () => {
  expect(asked()).toHaveLength(1);
  // The first limit ends after 5 s and the pause takes 1 s, so the second request is open at 6 s.
  vi.advanceTimersByTime(6_000);
  asked()[0].flush({ hello: 'Bonjour' });
  expect(texts).toEqual({ hello: 'Bonjour' });
  vi.advanceTimersByTime(60_000);
  expect([asked(), notice()]).toEqual([[], undefined]);
});

test('without a connection a sentence says so, and the texts come as soon as there is one', () => {
  for (let seconds = 0; seconds < 600; seconds++) {
    asked().forEach((request) => request.error(new ProgressEvent('error')));
    vi.advanceTimersByTime(1_000);
  }
  expect(notice()).toBe('L’application tarde à se charger. Vérifiez votre connexion.Recharger');
  asked().forEach((request) => request.error(new ProgressEvent('error')));
  // Ends the pause at once: the next request is out without any time passing.
  window.dispatchEvent(new Event('online'));
  asked()[0].flush({});
  expect([texts, notice()]).toEqual([{}, undefined]);
});
