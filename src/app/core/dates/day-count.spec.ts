import { expect, test } from 'vitest';
import { countDaysBetween } from './day-count';

// 4 March 2024 is a Monday; the clocks change on Sunday, 10 March
test.each([
  ['Monday to Friday of one week', '2024-03-04', '2024-03-08', 5, 5],
  ['Monday to Friday two weeks later', '2024-03-04', '2024-03-22', 15, 19],
  ['a Saturday alone', '2024-03-09', '2024-03-09', 0, 1],
  ['Saturday to Sunday', '2024-03-09', '2024-03-10', 0, 2],
  ['Saturday to Wednesday', '2024-03-09', '2024-03-13', 3, 5],
  ['Sunday to Monday over a new year', '2023-12-31', '2024-01-01', 1, 2],
])('%s', (_name, start, end, working, all) => {
  const [from, to] = [new Date(`${start}T23:30:00`), new Date(`${end}T00:10:00`)];
  expect([countDaysBetween(from, to), countDaysBetween(from, to, true)]).toEqual([working, all]);
});
