import { Injectable } from '@angular/core';

/** What lies over a page, or is one, and may hold text that isn't saved. */
export interface PageCover {
  /** Whether leaving the page would lose something. */
  holdsText(): boolean;
  /** Asks where something would be lost; it closes when the user agrees. */
  mayGo(): Promise<boolean>;
}

/** The open ones. Whoever opens them registers them here, for the way back leads through the page beneath. */
@Injectable({ providedIn: 'root' })
export class PageCovers {
  private readonly covers = new Set<PageCover>();
  /** Set by what is open beside the page, a menu or its filters: the browser's way back closes it, and the page stays. */
  closeBeside?: () => void;

  add(cover: PageCover): void {
    this.covers.add(cover);
  }
  remove(cover: PageCover): void {
    this.covers.delete(cover);
  }
  has(cover: PageCover): boolean {
    return this.covers.has(cover);
  }

  /** Whoever the text belongs to isn't signed in any more: nobody is asked about it. */
  letGo(): void {
    this.covers.clear();
  }

  get holdText(): boolean {
    return [...this.covers].some((cover) => cover.holdsText());
  }

  /** The uppermost is asked first. */
  async mayGo(): Promise<boolean> {
    for (const cover of [...this.covers].reverse()) if (cover.holdsText() && !(await cover.mayGo())) return false;
    return true;
  }
}
