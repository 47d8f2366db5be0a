import { RouterNavigated } from './navigation.actions';

/** What the router reports when a page has come on the screen. */
export const pageShown = (
  component: string,
  params: Readonly<Record<string, string>> = {},
  queryParams: Readonly<Record<string, string>> = {},
) =>
  RouterNavigated({
    payload: {
      routerState: {
        url: '/',
        params,
        queryParams,
        componentTree: [{ component, params }],
        navigatingFromOverlay: false,
        navigatingToOverlay: false,
      },
      event: { id: 1, url: '/' },
    },
  });
