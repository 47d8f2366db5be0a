import { ActivatedRouteSnapshot, Params, RouterStateSnapshot } from '@angular/router';
import { SPLIT_OUTLET } from './detail-pane';
import { ComponentNode, RouterState } from './navigation.model';
import { presentParams } from './page-stack';

interface ShownRoute {
  readonly path: string;
  readonly url: string;
  readonly params: Params;
  readonly hasPage: boolean;
  readonly isOverlay: boolean;
}

/** The path of a route as the route tables declare it, parents included: "person/:id". */
export function configuredPath(route: ActivatedRouteSnapshot): string {
  return route.pathFromRoot
    .map(({ routeConfig }) => routeConfig?.path)
    .filter((path) => !!path)
    .join('/');
}

function shownRoutes(route: ActivatedRouteSnapshot): ShownRoute[] {
  const path = configuredPath(route);
  const segments = route.pathFromRoot.flatMap(({ url }) => url);
  const params = Object.assign({}, ...route.pathFromRoot.map((parent) => parent.params)) as Params;
  const isOverlay = route.data['overlay'] === true;
  const shown = { path, url: segments.join('/'), params, hasPage: !!route.component, isOverlay };
  // the main pane comes first, whatever order the router keeps its outlets in
  const children = [...route.children].sort(
    (a, b) => Number(a.outlet === SPLIT_OUTLET) - Number(b.outlet === SPLIT_OUTLET),
  );
  return [shown, ...children.flatMap(shownRoutes)];
}

/** What the screen shows, read from the router. `pageIdOf` names the page behind a configured path. */
export function routerStateOf(
  snapshot: RouterStateSnapshot,
  pageIdOf: (path: string) => string | undefined,
  before: RouterState,
): RouterState {
  const { root } = snapshot;
  const split = root.children.find(({ outlet }) => outlet === SPLIT_OUTLET);
  const main = root.children.find((child) => child !== split);
  const mainRoutes = main ? shownRoutes(main) : [];
  const splitRoutes = split ? shownRoutes(split) : [];
  const routes = [...mainRoutes, ...splitRoutes];
  const componentTree = routes.flatMap(({ hasPage, path, params }): ComponentNode[] => {
    const component = hasPage ? pageIdOf(path) : undefined;
    return component === undefined ? [] : [{ component, params }];
  });
  return {
    url: snapshot.url,
    params: mainRoutes.at(-1)?.params ?? {},
    queryParams: presentParams(root.queryParams),
    componentTree,
    primaryRoute: mainRoutes.at(-1)?.url,
    splitViewRoute: splitRoutes.at(-1)?.url,
    navigatingFromOverlay: before.navigatingToOverlay,
    navigatingToOverlay: routes.some(({ isOverlay }) => isOverlay),
  };
}
