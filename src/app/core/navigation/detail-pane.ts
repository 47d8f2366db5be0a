import { InjectionToken } from '@angular/core';
import { ActivatedRouteSnapshot, PRIMARY_OUTLET, UrlSegmentGroup, UrlTree } from '@angular/router';

/** The outlet of the detail pane that a split view shows beside the main page. */
export const SPLIT_OUTLET = 'split';

/** Whether the screen shows a detail beside the page that it belongs to. */
export const HAS_ROOM_FOR_DETAIL = new InjectionToken<() => boolean>('HAS_ROOM_FOR_DETAIL', {
  factory: () => () => false,
});

export const isInDetailPane = ({ pathFromRoot }: ActivatedRouteSnapshot): boolean =>
  pathFromRoot.some(({ outlet }) => outlet === SPLIT_OUTLET);

/** "/person/7(split:person/7/job)?q=a" → "/person/7": the page that the way back and the page stack know. */
export const mainPathOf = (url: UrlTree | string): string => url.toString().split(/[?#]|\(split:/)[0] || '/';

/** The same place without its detail pane. */
export const withoutDetail = ({ root, queryParams, fragment }: UrlTree): UrlTree => {
  const { [SPLIT_OUTLET]: _detail, ...children } = root.children;
  return new UrlTree(new UrlSegmentGroup(root.segments, children), queryParams, fragment);
};

/** Both pages share one query: what the detail asks for is laid over what is there. */
export function besideMainPage({ root, queryParams }: UrlTree, detail: UrlTree): UrlTree {
  const children = { ...root.children, [SPLIT_OUTLET]: detail.root.children[PRIMARY_OUTLET] };
  return new UrlTree(new UrlSegmentGroup([], children), { ...queryParams, ...detail.queryParams });
}
