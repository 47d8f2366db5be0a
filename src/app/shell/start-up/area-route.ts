import { CanActivateChildFn, LoadChildren, Route, UrlSegment } from '@angular/router';
import { requiresAuth } from '../../auth/guards';
import { PageMetadata } from '../../core/pages/page-metadata';

const isAddressOf = ({ route }: PageMetadata, segments: readonly UrlSegment[]): boolean => {
  const parts = route.split('/');
  return (
    parts.length === segments.length && parts.every((part, i) => part.startsWith(':') || part === segments[i]?.path)
  );
};

/** The routes of an area, which are loaded when one of its pages is asked for and not before. */
export const areaRoute = (
  { pages, loadRoutes }: { readonly pages: readonly PageMetadata[]; readonly loadRoutes: LoadChildren },
  guard: CanActivateChildFn = requiresAuth,
): Route => ({
  matcher: (segments) => (pages.some((page) => isAddressOf(page, segments)) ? { consumed: [] } : null),
  // for each page of the area that is opened, also from another one of it
  canActivateChild: [guard],
  loadChildren: loadRoutes,
});
