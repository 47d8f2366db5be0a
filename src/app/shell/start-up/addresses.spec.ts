/*
 * Checks how addresses are read: deep links, the matcher that decides whether an area is loaded,
 * and the routes of all pages against each other.
 */
import { Route, UrlMatcher, UrlSegment, UrlSegmentGroup } from '@angular/router';
import { expect, it } from 'vitest';
import { AUTH_PAGES } from '../../auth/auth.pages';
import { pageGroups } from '../../core/pages/app-area';
import { areaRoute, isAddressOf } from './area-route';
import { areas } from './areas';
import { parseDeepLink } from './device/deep-link-address';

it.each([
  ['com.orvo.halvo.varlen://oauth-callback?code=a%2Bb&state=1#x', 'oauth-callback', { code: 'a+b', state: '1' }],
  ['com.orvo.halvo.varlen://oauth-callback/', 'oauth-callback', {}],
  ['https://app.orvo.example/people/7?tab=pay', 'people/7', { tab: 'pay' }],
  ['https://app.orvo.example', '', {}],
  ['javascript:alert(1)', '', {}],
  ['', '', {}],
])('reads the link %s', (url, path, queryParams) => {
  // The fragment and a trailing slash are dropped, %2B is decoded to a plus, and a link of a
  // foreign scheme gives an empty path.
  expect(parseDeepLink(url)).toEqual({ path, queryParams });
});

it.each([
  ['pay', true],
  ['pay/taxes', false],
  ['person/7/pay', true],
  ['person/7', false],
  ['payroll', false],
  ['', false],
])('loads the area of the pay pages for "%s": %s', (address, isLoaded) => {
  const pages = [
    { id: 'PayHubPage', route: 'pay' },
    { id: 'PersonPayPage', route: 'person/:id/pay' },
  ];
  const { matcher } = areaRoute({ pages, loadRoutes: () => Promise.resolve([]) }) as Route & { matcher: UrlMatcher };
  // Splitting '' would give one empty segment instead of none.
  const segments = address === '' ? [] : address.split('/').map((path) => new UrlSegment(path, {}));
  // A match consumes nothing, which leaves the whole address to the area's child routes.
  expect(matcher(segments, new UrlSegmentGroup(segments, {}), {})).toEqual(isLoaded ? { consumed: [] } : null);
});

it('gives every page an id and an address of its own, which no page before it takes', () => {
  const pages = [AUTH_PAGES, ...areas.flatMap(pageGroups).map((group) => group.pages)].flat();
  // Turns 'person/:id/pay' into person/any-id/pay.
  const example = (route: string) => route.split('/').map((path) => new UrlSegment(path.replace(/^:/, 'any-'), {}));
  // find() returns the first page with the same id or a route that takes the example; if that
  // isn't the page itself, an earlier one hides it.
  const hidden = pages.filter(
    (page) => pages.find((other) => other.id === page.id || isAddressOf(other, example(page.route))) !== page,
  );
  expect(hidden.map(({ id, route }) => `${id} at ${route}`)).toEqual([]);
});
