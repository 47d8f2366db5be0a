/*
 * Shows a document's pages in a scrolling list with thumbnails in a drawer, and lets elements be
 * laid over a page. Scrolling and goToPage both end in the debounced settle step, which fixes the
 * current page, turns snapping on again and emits the page. While a chosen page is being scrolled
 * to, the pages passed on the way are not reported. Elements are placed in an SVG layer over the
 * page's image, whose viewBox holds the page's own units, so their places stay valid at any zoom.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { placeAfterKey, setTabStop } from '../../foundation/roving-focus';
import { showMarkup } from '../../foundation/safe-markup';
import { debounce } from '../../foundation/timing';
import { text } from '../../foundation/translation';
import { type DocumentPage, type DropOnPage, pageInView, type PlacedElement } from './document-page';

const svg = 'http://www.w3.org/2000/svg';

/** The pages of a document below each other, and small pictures of them at the side. */
@Component({ tag: 'orvo-document-viewer-display', styleUrl: 'document-viewer-display.css', scoped: true })
export class OrvoDocumentViewerDisplay {
  @Element() host!: HTMLOrvoDocumentViewerDisplayElement;

  @Prop() pages: DocumentPage[] = [];
  /** In percent */
  @Prop() zoomLevels: number[] = [100];
  /** Scrolling stops at the beginning of a page. */
  @Prop() snap?: boolean;
  @Prop() isFullViewport?: boolean;
  /** Place of the page in view. */
  @Prop({ mutable: true }) currentPage = 0;
  /** Place among the zoom levels. */
  @Prop({ mutable: true }) currentZoom = 0;

  @Event() orvoCurrentPageChanged!: EventEmitter<{ current: number }>;
  @Event() orvoDropOnPage!: EventEmitter<DropOnPage>;
  @Event() orvoElementAddedToPage!: EventEmitter<PlacedElement>;
  @Event() orvoElementRemovedFromPage!: EventEmitter<PlacedElement>;

  /** Not while the pages move by themselves. */
  @State() snapping = true;

  /**
   * Goes into the ids of the pages, which keeps them apart when several viewers stand in one
   * document.
   */
  private readonly displayId = uniqueId('pages');
  private list?: HTMLElement;
  private drawer?: HTMLOrvoDrawerElement;
  /** The page that scrolling leads to. */
  private chosenPage?: number;
  /**
   * Set by changeZoom and used up by the next render, so that other renders leave the scroll
   * position alone.
   */
  private keepInPlace = false;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /** Who enlarges a page goes on reading there. */
  componentDidRender() {
    if (!this.keepInPlace) return;
    this.keepInPlace = false;
    // Only after the render do the pages have their new heights, so the scroll position can't be
    // set earlier.
    const page = this.pageElements.at(this.currentPage);
    if (page && this.list) this.list.scrollTop = this.topOf(page);
  }

  private get pageElements(): HTMLElement[] {
    // Only direct children count: a caption may hold a list of its own, whose items would shift
    // the page indexes.
    return Array.from(this.list?.querySelectorAll<HTMLElement>(':scope > li') ?? []);
  }

  private topOf(page: HTMLElement): number {
    // A page at 900 in a list at 100 begins at 800 in the scrolled content. This holds while both
    // offsets count from the same ancestor, that is, while the list is not itself the offset
    // parent of its pages.
    return page.offsetTop - (this.list?.offsetTop ?? 0);
  }

  @Method()
  async goToPage(index: number): Promise<void> {
    const page = this.pageElements[index] as HTMLElement | undefined;
    if (!page || !this.list) return;
    // The choice has to stand before scrolling begins, or followScrolling would report the pages
    // in between. Snapping is off meanwhile so that it doesn't interfere with the movement.
    this.chosenPage = index;
    this.snapping = false;
    // Called here as well as on scroll events: if the page is already in place, no scroll event
    // comes, and the choice would otherwise never be cleared.
    this.settle();
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches;
    this.list.scrollTo({ top: this.topOf(page), behavior: still ? 'auto' : 'smooth' });
  }

  /**
   * Ends both a jump and scrolling by hand. After the latter no page is chosen and the current one
   * is emitted again, so listeners can hear of the same page twice.
   */
  private readonly settle = debounce(() => {
    this.currentPage = this.chosenPage ?? this.currentPage;
    this.chosenPage = undefined;
    this.snapping = true;
    this.orvoCurrentPageChanged.emit({ current: this.currentPage });
  }, 100);

  private readonly followScrolling = () => {
    const { list, pageElements } = this;
    if (!list) return;
    if (this.chosenPage === undefined) {
      // With the list scrolled to 1000 and 600 high, a page counts as in view when it begins from
      // 1000 up to, but not including, 1300. Pages lower than 300 narrow that range to their
      // height.
      const boxes = pageElements.map((page) => ({ top: this.topOf(page), height: page.offsetHeight }));
      const found = pageInView(boxes, { top: list.scrollTop, height: list.clientHeight }, this.currentPage);
      if (found !== this.currentPage) {
        this.currentPage = found;
        this.orvoCurrentPageChanged.emit({ current: found });
      }
      // A short last page may never get near the top, so the end of the list selects it. Rounding
      // up allows for fractions: 1199.5 + 600 gives 1800 and reaches a scrollHeight of 1800. This
      // change is not emitted here but by settle.
      const atEnd = Math.ceil(list.scrollTop + list.clientHeight) >= list.scrollHeight;
      if (atEnd) this.currentPage = Math.max(0, pageElements.length - 1);
    }
    this.settle();
  };

  @Method()
  async changeZoom(level: number): Promise<void> {
    this.keepInPlace = true;
    // The level is a place in zoomLevels, not a percentage.
    this.currentZoom = level;
  }

  @Method()
  async toggleSidebar(): Promise<void> {
    await this.drawer?.triggerDrawer();
  }

  private layerOf(index: number): SVGSVGElement | null | undefined {
    return this.pageElements.at(index)?.querySelector('svg');
  }

  /** Places are in the page's own units; without a size the element may take the whole page. */
  @Method()
  async addElementToPage(
    element: Element,
    index = 0,
    x = 0,
    y = 0,
    width: number | string = '100%',
    height: number | string = '100%',
  ): Promise<void> {
    // The range is checked first because at() takes -1 as the last page.
    const layer = index >= 0 && index < this.pages.length ? this.layerOf(index) : undefined;
    if (!layer) return;
    // HTML is drawn inside an SVG only within a foreignObject, and that has to be created in the
    // SVG namespace; createElement would give an unknown HTML element.
    const box = document.createElementNS(svg, 'foreignObject');
    for (const [name, value] of Object.entries({ x, y, width, height })) box.setAttribute(name, String(value));
    box.append(element);
    // SVG paints later siblings on top, so an element added now lies below those already on the
    // page.
    layer.prepend(box);
    this.orvoElementAddedToPage.emit({ el: element, pageIndex: index, pageNumber: index + 1, x, y });
  }

  @Method()
  async removeElement(element: Element): Promise<void> {
    // An element outside this viewer is ignored, even if it stands in a foreignObject elsewhere.
    const box = this.host.contains(element) ? element.closest('foreignObject') : null;
    // contains(null) is false, so a missing box gives -1 and the method ends below without an
    // event.
    const pageIndex = this.pageElements.findIndex((page) => page.contains(box));
    if (!box || pageIndex < 0) return;
    // The place is read back from the attributes that addElementToPage wrote. Removing the box
    // takes the element out of the document with it.
    const [x, y] = ['x', 'y'].map((name) => Number(box.getAttribute(name)));
    box.remove();
    this.orvoElementRemovedFromPage.emit({ el: element, pageIndex, pageNumber: pageIndex + 1, x, y });
  }

  private layerAt(event: DragEvent): SVGSVGElement | null {
    return (event.target as Element).closest<SVGSVGElement>('.orvo-document-viewer-display-page-layer');
  }

  private readonly allowDrop = (event: DragEvent) => {
    // Browsers refuse a drop unless dragover is cancelled; doing so only over a layer keeps the
    // gaps between pages from accepting one.
    if (this.layerAt(event)) event.preventDefault();
  };

  private readonly drop = (event: DragEvent) => {
    const layer = this.layerAt(event);
    const pageIndex = this.pageElements.findIndex((page) => page.contains(layer));
    if (!layer || pageIndex < 0) return;
    event.preventDefault();
    const box = layer.getBoundingClientRect();
    const { width, height } = layer.viewBox.baseVal;
    // From pixels on the screen to the page's units: 150 px into a layer drawn 300 px wide, on a
    // page 600 units wide, gives x = 300. The zoom cancels out, since the box is measured as
    // drawn.
    const x = ((event.clientX - box.left) / box.width) * width;
    const y = ((event.clientY - box.top) / box.height) * height;
    this.orvoDropOnPage.emit({ originalEvent: event, pageIndex, pageNumber: pageIndex + 1, x, y });
  };

  /** A page that came without its size takes that of its image. */
  private readonly measure = (event: Event) => {
    const image = event.target as HTMLImageElement;
    // Relies on the svg standing directly after the img in the page's markup.
    const layer = image.nextElementSibling as SVGSVGElement;
    const { width, height } = layer.viewBox.baseVal;
    // If either side is missing, both come from the image, which keeps its proportions: "0 0 800
    // 0" becomes "0 0 1200 1600" for an image of that size.
    if (!width || !height) layer.setAttribute('viewBox', `0 0 ${image.naturalWidth} ${image.naturalHeight}`);
  };

  private get thumbnails(): HTMLElement[] {
    return Array.from(this.host.querySelectorAll<HTMLElement>('.orvo-document-viewer-thumbnail-button'));
  }

  private readonly moveByKey = (event: KeyboardEvent) => {
    const buttons = this.thumbnails;
    const place = buttons.indexOf(event.target as HTMLElement);
    // The horizontal axis is asked only when the first call gives no place. A place of 0 is a
    // valid answer, which is why this is ?? and not ||.
    const next =
      placeAfterKey(event, place, buttons.length) ??
      placeAfterKey(event, place, buttons.length, { axis: 'horizontal' });
    // Arrow keys would scroll the list even where there is no further thumbnail to go to.
    if (event.key.startsWith('Arrow')) event.preventDefault();
    if (place < 0 || next === undefined) return;
    // Only one thumbnail is in the tab order; it moves along with the focus.
    setTabStop(buttons, buttons[next]);
    buttons[next].focus();
  };

  /** Who comes back to the list starts at the page in view again. */
  private readonly leaveThumbnails = (event: FocusEvent) => {
    // focusout also bubbles up when the focus moves from one thumbnail to another, which must not
    // reset the tab stop. When the focus goes to nothing, relatedTarget is null and the reset
    // takes place.
    if ((event.currentTarget as Element).contains(event.relatedTarget as Node | null)) return;
    setTabStop(this.thumbnails, this.thumbnails.at(this.currentPage));
  };

  private thumbnail(page: DocumentPage, index: number) {
    // The current page decides the highlight, aria-current and the tab stop together.
    const isSelected = index === this.currentPage;
    const word = text('DOCUMENT_VIEWER.PAGE.message', 'Page');
    return (
      <li class="orvo-document-viewer-thumbnail" key={`thumbnail_${index}`}>
        <figure class="orvo-document-viewer-thumbnail-fig">
          <button
            type="button"
            class={{ 'orvo-document-viewer-thumbnail-button': true, 'is-selected': isSelected }}
            tabindex={isSelected ? '0' : '-1'}
            aria-current={isSelected ? 'page' : undefined}
            onClick={() => void this.goToPage(index)}
          >
            <img
              class="orvo-document-viewer-thumbnail-img"
              src={page.uri}
              alt={`${word} ${index + 1}`}
              loading="lazy"
              decoding="async"
            />
          </button>
          <figcaption class="orvo-document-viewer-thumbnail-caption" aria-hidden="true">
            {`${word}\u00a0${index + 1}`}
          </figcaption>
        </figure>
      </li>
    );
  }

  private page(page: DocumentPage, index: number) {
    // A missing size becomes 0 and gives an empty viewBox, which measure replaces once the image
    // has loaded.
    const { caption, width = 0, height = 0 } = page;
    const alt = page.alt || `${text('DOCUMENT_VIEWER.PAGE.message', 'Page')} ${index + 1}`;
    const more = text('DOCUMENT_VIEWER.EXTENDED_DESCRIPTION.message', 'Extended description below');
    // With levels 50, 100 and 150, place 2 gives a factor of 1.5. A place beyond the list falls
    // back to 100 percent.
    const zoom = (this.zoomLevels.at(this.currentZoom) ?? 100) / 100;
    const id = `${this.displayId}_${index}`;
    // A known size reserves the image's room before it loads, so pages further down don't shift
    // while being scrolled to. Only the first image loads at once. The alternative text points to
    // the caption when there is one.
    return (
      <li
        id={id}
        key={id}
        class={{
          'orvo-document-viewer-display-page': true,
          [`orvo-document-viewer-display-zoom_${this.currentZoom}`]: true,
        }}
        style={{ '--zoom': String(zoom) }}
      >
        <figure role={caption ? 'group' : undefined}>
          <img
            src={page.uri}
            alt={caption ? `${alt}. ${more}` : alt}
            loading={index ? 'lazy' : 'eager'}
            decoding="async"
            style={width && height ? { aspectRatio: `${width} / ${height}` } : {}}
            onLoad={this.measure}
          />
          <svg
            class="orvo-document-viewer-display-page-layer"
            viewBox={`0 0 ${width} ${height}`}
            preserveAspectRatio="none"
          ></svg>
          {caption && <figcaption ref={(element) => showMarkup(element, caption)}></figcaption>}
        </figure>
      </li>
    );
  }

  render() {
    // The snap class needs both the property and the inner state, so a jump can suspend snapping
    // without touching what the page has set. The list can be focused, which lets the keyboard
    // scroll it.
    return (
      <Host class={{ 'orvo-document-viewer-display-fullscreen': !!this.isFullViewport }}>
        <orvo-drawer-container class="orvo-document-viewer-panes">
          <orvo-drawer
            class="orvo-document-viewer-sidebar"
            position="left"
            visualState="push"
            width="9rem"
            role="toolbar"
            aria-orientation="vertical"
            aria-label={text('DOCUMENT_VIEWER.SUMMARY.message', 'Document summary')}
            ref={(element) => (this.drawer = element)}
          >
            <ol
              class="orvo-document-viewer-thumbnails"
              tabindex="-1"
              onKeyDown={this.moveByKey}
              onFocusout={this.leaveThumbnails}
            >
              {this.pages.map((page, index) => this.thumbnail(page, index))}
            </ol>
          </orvo-drawer>
          <ol
            slot="base-main-content"
            aria-label={text('DOCUMENT_VIEWER.CONTENT.message', 'Document content')}
            tabindex="0"
            class={{
              'orvo-document-viewer-display': true,
              'orvo-document-viewer-display-snap': !!this.snap && this.snapping,
            }}
            onScroll={this.followScrolling}
            onDragOver={this.allowDrop}
            onDrop={this.drop}
            ref={(element) => (this.list = element)}
          >
            {this.pages.map((page, index) => this.page(page, index))}
          </ol>
        </orvo-drawer-container>
      </Host>
    );
  }
}
