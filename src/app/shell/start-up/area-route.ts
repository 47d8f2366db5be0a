import { inject } from '@angular/core';
import { CanActivateChildFn, Route, UrlSegment } from '@angular/router';
import { requiresAuth, whereConfigured } from '../../auth/guards';
import { PageGroup } from '../../core/pages/app-area';
import { PageMetadata } from '../../core/pages/page-metadata';
import { TextFiles } from '../../core/text/text-files';

export const isAddressOf = ({ route }: PageMetadata, segments: readonly UrlSegment[]): boolean => {
  const parts = route.split('/');
  return (
    parts.length === segments.length && parts.every((part, i) => part.startsWith(':') || part === segments[i]?.path)
  );
};

/** The routes of pages, which are loaded when one of them is asked for and not before. */
export const areaRoute = (
  { pages, loadRoutes, texts, openWith }: PageGroup,
  guard: CanActivateChildFn = openWith ? whereConfigured(openWith) : requiresAuth,
): Route => ({
  matcher: (segments) => (pages.some((page) => isAddressOf(page, segments)) ? { consumed: [] } : null),
  // for each of the pages that is opened, also from another one of them
  canActivateChild: [guard],
  loadChildren: async () => {
    const textsAreThere = texts && inject(TextFiles).open(texts);
    const [routes] = await Promise.all([loadRoutes(), textsAreThere]);
    return routes;
  },
});
