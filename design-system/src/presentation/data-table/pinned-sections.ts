type Place = 'headers' | 'footers';

interface Pinned {
  live: HTMLElement;
  /** Keeps the section's room in the table. */
  placeholder: HTMLElement;
}

const cellsOf = (section: Element) => [...section.children].flatMap((row) => [...row.children]) as HTMLElement[];

/**
 * Keeps the head of a long table at the top of the page and its foot at the bottom while the table scrolls past. The page's
 * own section moves there, with its controls; a copy keeps its room.
 */
export class PinnedSections {
  private readonly pinned: Partial<Record<Place, Pinned>> = {};

  constructor(
    private readonly host: HTMLElement,
    private readonly wrapper: HTMLElement,
  ) {}

  private get stickyToPage(): boolean {
    return !!this.pinned.headers || !!this.pinned.footers;
  }

  /** Pins or unpins at most one section. */
  evaluate(stickyHeaders: boolean, stickyFooters: boolean): void {
    // measuring a long table costs its whole layout
    if (!stickyHeaders && !stickyFooters && !this.stickyToPage) return;
    const table = this.host.querySelector('table');
    const header = this.pinned.headers?.placeholder ?? table?.tHead;
    if (!table || !header) {
      this.releaseAll();
      return;
    }
    const box = table.getBoundingClientRect();
    const head = header.getBoundingClientRect();
    const footer = this.pinned.footers?.placeholder ?? table.tFoot;
    const footHeight = footer?.getBoundingClientRect().height ?? 0;
    const top = this.offset('headers-top');
    const bottom = innerHeight - this.offset('footers-bottom');
    const lastTop = top + head.height - box.height; // from here on the table has passed the pinned head
    const roomForBoth = innerHeight - head.height - footHeight;

    if (stickyHeaders && !this.pinned.headers && head.top <= top && head.top > lastTop) this.pin('headers', table);
    else if (stickyFooters && footer && !this.pinned.footers && box.top < roomForBoth && box.bottom > bottom) {
      this.pin('footers', table);
    } else if (this.pinned.headers && (!stickyHeaders || head.top > top || box.top <= lastTop)) this.release('headers');
    else if (this.pinned.footers && (!stickyFooters || box.bottom <= bottom || box.top >= roomForBoth)) {
      this.release('footers');
    }
  }

  resize(): void {
    if (!this.stickyToPage) return;
    const width = `${this.wrapper.clientWidth}px`;
    for (const { live, placeholder } of Object.values(this.pinned)) {
      const widths = cellsOf(placeholder).map((cell) => cell.getBoundingClientRect().width);
      live.style.width = width;
      for (const [place, cell] of cellsOf(live).entries()) cell.style.minWidth = `${widths[place] ?? 0}px`;
      this.align(live);
    }
  }

  releaseAll(): void {
    this.release('headers');
    this.release('footers');
  }

  /** What scrolls sideways takes the others with it. */
  readonly followScroll = ({ target }: Event): void => {
    const parts: Element[] = [this.wrapper, ...Object.values(this.pinned).map(({ live }) => live)];
    if (!parts.includes(target as Element)) return;
    const { scrollLeft } = target as Element;
    for (const part of parts) if (part.scrollLeft !== scrollLeft) part.scrollLeft = scrollLeft;
  };

  private offset(name: string): number {
    return parseInt(this.host.style.getPropertyValue(`--orvo-data-table-fixed-${name}`), 10) || 0;
  }

  private pin(place: Place, table: HTMLTableElement): void {
    const live = place === 'headers' ? table.tHead! : table.tFoot!;
    const placeholder = live.cloneNode(true) as HTMLElement;
    placeholder.setAttribute('aria-hidden', 'true');
    placeholder.inert = true;
    for (const copy of [placeholder, ...placeholder.querySelectorAll('[id]')]) copy.removeAttribute('id');
    if (place === 'headers') table.prepend(placeholder);
    else table.append(placeholder);
    // a copied element draws itself a moment later: until then its cell would be narrower
    const widths = cellsOf(live).map((cell) => cell.getBoundingClientRect().width);
    for (const [at, cell] of cellsOf(placeholder).entries()) cell.style.minWidth = `${widths[at]}px`;
    placeholder.style.height = `${live.getBoundingClientRect().height}px`;

    live.classList.add(`orvo-fixed-${place}`);
    this.pinned[place] = { live, placeholder };
    this.host.classList.add('orvo-page-sticky');
    live.addEventListener('scroll', this.followScroll, { passive: true });
    this.resize();
    live.scrollLeft = this.wrapper.scrollLeft;
  }

  private release(place: Place): void {
    const pinned = this.pinned[place];
    if (!pinned) return;
    const { live, placeholder } = pinned;
    delete this.pinned[place];
    placeholder.remove();
    live.removeEventListener('scroll', this.followScroll);
    live.classList.remove(`orvo-fixed-${place}`);
    for (const property of ['width', 'left', 'top', 'bottom']) live.style.removeProperty(property);
    for (const cell of cellsOf(live)) cell.style.removeProperty('min-width');
  }

  /** A page that contains its layout, as those of the app do, is what "fixed" counts from, not the window. */
  private align(live: HTMLElement): void {
    const isHead = live === this.pinned.headers?.live;
    Object.assign(live.style, { left: '0px', top: isHead ? '0px' : 'auto', bottom: isHead ? 'auto' : '0px' });
    const box = live.getBoundingClientRect();
    live.style.left = `${this.wrapper.getBoundingClientRect().left - box.left}px`;
    if (isHead) live.style.top = `${this.offset('headers-top') - box.top}px`;
    else live.style.bottom = `${box.bottom - (innerHeight - this.offset('footers-bottom'))}px`;
  }
}
