/*
 * Tests TextFiles behind a real TranslocoService, set up by provideTexts, with a fake server and
 * clock. Loading a language asks for its own file and for those of the opened areas; opening an
 * area asks for its file in the languages loaded so far. The tests lose or fail requests too, and
 * check both the texts and the notice on the page.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TranslocoService } from '@jsverse/transloco';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TextFiles } from './text-files';
import { provideTexts } from './text.providers';

let server: HttpTestingController;
let texts: TranslocoService;
/**
 * Answers the one open request for the file, with or without a query after its address; expectOne
 * throws if there is none or more than one. The text names its file, so a test can tell where it
 * came from.
 */
const arrive = (file: string, key: string) =>
  server
    .expectOne(({ url }) => url.split('?')[0] === `assets/localization/translations/${file}.json`)
    .flush({ [key]: `${key} of ${file}` });

beforeEach(() => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideTexts()] });
  server = TestBed.inject(HttpTestingController);
  texts = TestBed.inject(TranslocoService);
});
afterEach(() => void vi.useRealTimers());

test('the texts of an area are there when its routes are, and in every language that is chosen later', async () => {
  // Must precede open: with no language known yet, open would ask for nothing and settle at once.
  texts.load('en-US').subscribe();
  arrive('en-US', 'menu');
  const isThere = TestBed.inject(TextFiles).open('pay');
  // a second topic of the area waits for the same file
  expect(TestBed.inject(TextFiles).open('pay')).toBe(isThere);
  arrive('pay.en-US', 'net');
  await isThere;
  expect([texts.translate('menu'), texts.translate('net')]).toEqual(['menu of en-US', 'net of pay.en-US']);

  texts.load('fr-CA').subscribe();
  // forkJoin holds the language back until both files are in.
  arrive('fr-CA', 'menu');
  arrive('pay.fr-CA', 'net');
  expect(texts.translate('net', {}, 'fr-CA')).toBe('net of pay.fr-CA');
});

test('texts that did not come are asked for again with the next visit', async () => {
  texts.load('en-US').subscribe();
  arrive('en-US', 'menu');
  const failed = TestBed.inject(TextFiles).open('pay');
  const outcome = failed.then(
    () => 'there',
    () => 'absent',
  );
  // The first try and two repetitions; then the promise rejects.
  for (let attempt = 0; attempt < 3; attempt++) {
    server.expectOne(({ url }) => url.includes('pay.')).error(new ProgressEvent('error'));
    await vi.advanceTimersByTimeAsync(5_000);
  }
  expect(await outcome).toBe('absent');
  // The rejection removed the area from the map, so this call starts a new request instead of
  // returning the failed promise.
  const isThere = TestBed.inject(TextFiles).open('pay');
  arrive('pay.en-US', 'net');
  await isThere;
  expect(texts.translate('net')).toBe('net of pay.en-US');
});

const asked = () => server.match(() => true);
const notice = () => document.querySelector('[role=alert]')?.textContent;

test('a lost request for the app’s own texts is followed by another, before anybody has to be told', () => {
  texts.load('en-US').subscribe();
  expect(asked()).toHaveLength(1);
  vi.advanceTimersByTime(6_000);
  arrive('en-US', 'menu');
  expect(texts.translate('menu')).toBe('menu of en-US');
  vi.advanceTimersByTime(60_000);
  // The answer at 6 s cleared the notice's timer of 10 s, so a minute later there is still no
  // sentence.
  expect([asked(), notice()]).toEqual([[], undefined]);
});

test('without a connection one sentence says so, and the texts come as soon as there is one', () => {
  texts.load('fr-CA').subscribe();
  for (let seconds = 0; seconds < 600; seconds++) {
    asked().forEach((request) => request.error(new ProgressEvent('error')));
    vi.advanceTimersByTime(1_000);
  }
  expect(notice()).toBe('L’application tarde à se charger. Vérifiez votre connexion.Recharger');
  // Leaves no request open, so that arrive finds just the one sent on coming online.
  asked().forEach((request) => request.error(new ProgressEvent('error')));
  window.dispatchEvent(new Event('online'));
  arrive('fr-CA', 'menu');
  expect([texts.translate('menu', {}, 'fr-CA'), notice()]).toEqual(['menu of fr-CA', undefined]);
});
