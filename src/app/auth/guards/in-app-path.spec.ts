/*
 * Checks which values from an address lead to a place in the app, and which lead nowhere, first
 * with inAppPath alone and then with redirectFrom and a router.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { inAppPath } from './in-app-path';
import { redirectFrom } from './start-up.guards';

// A "/" after the first character marks an address whose parts stay encoded, so
// "feedback/Work%2Flife" is kept. "pay%2Fstatements" has none and is decoded, once only: "%252F"
// becomes "%2F".
test.each([
  ['pay%2Fstatements', '/pay/statements'],
  ['/pay?x=1', '/pay?x=1'],
  ['feedback/Work%2Flife%20100%25', '/feedback/Work%2Flife%20100%25'],
  ['feedback%2FWork%252Flife%2520100%2525', '/feedback/Work%2Flife%20100%25'],
  ['a/%5Celsewhere.example', null],
  ['%E0%A4%A', null],
  ['//elsewhere.example/pay', null],
  ['%2F%2Felsewhere.example', null],
  ['/\\elsewhere.example', null],
  ['https://elsewhere.example', null],
  ['javascript:alert(1)', null],
  ['java%0Ascript:alert(1)', null],
  ['', null],
])('"%s" leads to %s', (value, path) => {
  expect(inAppPath(value)).toBe(path);
});

test.each([
  ['/', null],
  ['loading', null],
  ['index.html?x=1', null],
  // no address to the router
  ['feedback/(x', null],
  ['feedback/topics/Giving%20100%25', '/feedback/topics/Giving%20100%25'],
])('the start page leads by "%s" on to %s', (value, address) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  expect(redirectFrom(value, TestBed.inject(Router))?.toString() ?? null).toBe(address);
});
