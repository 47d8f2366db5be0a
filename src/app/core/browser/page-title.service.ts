import { Injectable, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { NavigationEnd, Router } from '@angular/router';
import { TranslocoService } from '@jsverse/transloco';
import { Observable, Subscription, filter, map, of } from 'rxjs';

const BRANDING = ' | Orvo Halvo';

/** The title of the document: the first thing that a screen reader says of a page, and the name of a browser tab. */
@Injectable({ providedIn: 'root' })
export class PageTitleService {
  private readonly title = inject(Title);
  private readonly texts = inject(TranslocoService);
  private readonly router = inject(Router);
  /** By path: the query may change. A page says its title once, and must have it again when the user comes back to it. */
  private readonly titles = new Map<string, Observable<string>>();
  private readonly headings = new Map<string, Observable<string>>();
  private shown?: Subscription;

  constructor() {
    this.router.events.pipe(filter((event) => event instanceof NavigationEnd)).subscribe(() => {
      const known = this.titles.get(this.path()) ?? this.headings.get(this.path());
      if (known) this.show(known);
    });
  }

  /** Waits for the texts when they are still loading, and follows a change of language. */
  setTitleByKey(key: string, params?: Record<string, unknown>): void {
    this.keep(this.texts.selectTranslate<string>(key, params).pipe(map((text) => text + BRANDING)));
  }

  setTitle(text: string): void {
    this.setTitleNoBranding(text + BRANDING);
  }

  setTitleNoBranding(text: string): void {
    this.keep(of(text));
  }

  /** What the page's header says. It is the title of a page that says none itself. */
  setHeading(text: string): void {
    const title = of(text + BRANDING);
    this.headings.set(this.path(), title);
    if (!this.titles.has(this.path())) this.show(title);
  }

  clearTitle(): void {
    this.setTitleNoBranding('');
  }

  private path(): string {
    return this.router.url.split('?')[0];
  }

  private keep(title: Observable<string>): void {
    this.titles.set(this.path(), title);
    this.show(title);
  }

  private show(title: Observable<string>): void {
    this.shown?.unsubscribe();
    this.shown = title.subscribe((text) => this.title.setTitle(text));
  }
}
