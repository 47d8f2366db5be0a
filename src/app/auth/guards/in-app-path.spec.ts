import { expect, test } from 'vitest';
import { inAppPath } from './in-app-path';

test.each([
  ['pay%2Fstatements', '/pay/statements'],
  ['/pay?x=1', '/pay?x=1'],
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
