import { Injectable, inject } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { LoggerService } from '../logging/logger.service';
import { PagesService } from '../pages/pages.service';
import { withoutDetail } from './detail-pane';
import { NavigationOptions } from './navigation.model';
import { presentParams } from './page-stack';

/** The address of a page: its route with the parameters filled in. */
@Injectable({ providedIn: 'root' })
export class PageAddress {
  private readonly router = inject(Router);
  private readonly pages = inject(PagesService);
  private readonly logger = inject(LoggerService);

  /** Nothing for an unknown page, and for one whose route lacks a parameter: half an address opens the wrong page. */
  of(pageId: string, { params = {}, queryParams = {}, queryParamsHandling }: NavigationOptions = {}): UrlTree | null {
    const segments = this.pages
      .getRoute(pageId)
      ?.split('/')
      .map((segment) => (segment.startsWith(':') ? String(params[segment.slice(1)] ?? '') : segment));
    if (!segments || (segments.length > 1 && segments.some((segment) => ['', '.', '..'].includes(segment)))) {
      this.logger.error(`PageAddress: no address for page "${pageId}"`, { context: { params: Object.keys(params) } });
      return null;
    }
    const url = this.router.createUrlTree(['/', ...segments], {
      queryParams: queryParamsHandling ? { ...queryParams } : presentParams(queryParams),
      queryParamsHandling,
    });
    return withoutDetail(url);
  }
}
