import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';

/** Each page has its own count, the same at every start; every eighth was never opened. */
function viewsOf(pageId: string): number {
  const sum = [...pageId].reduce((total, letter, place) => total + letter.charCodeAt(0) * (place + 1), 0);
  return sum % 8 === 0 ? 0 : sum % 4_000;
}

const visitors = { '-30': { android: 412, ios: 655 }, '-365': { android: 1_204, ios: 1_873 } } as const;

/** What the analytics service has counted of the app itself. */
export const appUsage: Area = {
  routes: () => [
    onGateway('GET /api/v1/analytics/usage', ({ query }) => {
      const [scope, pageId, days] = ['scope', 'pageId', 'days'].map((name) => query.get(name));
      if (scope === 'total') return { results: [{ count: 3_077 }] };
      if (days !== '-30' && days !== '-365') throw problem(400, 'days is -30 or -365');
      if (scope === 'platform') {
        const { android, ios } = visitors[days];
        return { results: [{ ios }, { android }] };
      }
      if (scope !== 'page' || !/^[\w-]{27}$/.test(pageId ?? '')) throw problem(400, 'No such scope or page');
      const count = viewsOf(pageId!);
      return { results: count ? [{ pageId, count }] : [] };
    }),
  ],
};
