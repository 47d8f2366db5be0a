/*
 * Draws a toolbar above a display of page images and turns presses, typed numbers and method calls
 * into orders to that display. The display reports the page in view by an event, and the toolbar's
 * page number and disabled buttons follow from that report, not from the order. Zooming goes the
 * other way: the display is changed first, then the level kept here. Page indices count from 0
 * inside, while the public methods and the number field count from 1.
 */
import { Component, Element, Event, type EventEmitter, Host, Listen, Method, Prop, State, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';
import type { ToolbarButton } from '../../navigation/toolbar/toolbar-buttons';
import type { DocumentPage } from './document-page';

/**
 * A zoom level is an index into this list, so 2 means 100%. The list must stay in ascending order,
 * because zooming in or out moves by one index, whatever the distance: from 125 the next step is
 * 175.
 */
const zoomLevels = [50, 75, 100, 125, 175, 200];
const label = (key: string, fallback: string) => text(`DOCUMENT_VIEWER.${key}.message`, fallback);

/** A document whose pages are images. Printing, downloading and sending are left to the page around it. */
@Component({ tag: 'orvo-document-viewer', styleUrl: 'document-viewer.css', scoped: true })
export class OrvoDocumentViewer {
  @Element() host!: HTMLOrvoDocumentViewerElement;

  @Prop() pages: DocumentPage[] = [];
  /**
   * Mutable because the full screen button and the Escape key change it from inside.
   */
  @Prop({ mutable: true }) isFullViewport = false;
  /** Scrolling stops at the beginning of a page. */
  @Prop() snap = false;
  /**
   * These three are worded as removals so that they can default to false: a bare attribute in the
   * markup then takes the button away.
   */
  @Prop() removePrint = false;
  @Prop() removeDownload = false;
  @Prop() removeSend = false;

  @Event() orvoPrintButtonClicked!: EventEmitter<void>;
  @Event() orvoDownloadButtonClicked!: EventEmitter<void>;
  @Event() orvoSendButtonClicked!: EventEmitter<void>;

  @State() currentPage = 0;
  @State() currentZoomLevel = 2;
  @State() sidebarOpened = false;

  /**
   * Differs for each viewer, so that two of them on one page don't share the ids of their buttons.
   */
  private readonly id = uniqueId('toolbar');
  /** Where the pages scroll to just now. */
  private aim?: number;
  private display?: HTMLOrvoDocumentViewerDisplayElement;
  private zoomMenu?: HTMLOrvoMenuElement;

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  /**
   * The aim is dropped only when the display reports that very page. On the way from index 0 to 3,
   * a report of 1 or 2 moves the number in the toolbar but leaves the aim at 3.
   */
  @Listen('orvoCurrentPageChanged')
  protected followDisplay(event: CustomEvent<{ current: number }>): void {
    this.currentPage = event.detail.current;
    if (this.aim === this.currentPage) this.aim = undefined;
  }

  /**
   * Keys arrive here only while the focus is within the viewer.
   */
  @Listen('keydown')
  protected leaveFullViewport(event: KeyboardEvent): void {
    if (event.key === 'Escape' && this.isFullViewport) this.isFullViewport = false;
  }

  /**
   * The range check is written as a negation so that NaN is refused as well. Without pages it
   * refuses every index.
   */
  private async show(index: number): Promise<void> {
    if (!(index >= 0 && index < this.pages.length)) return;
    // Set before the wait, so that a press during the scrolling already counts from the new page,
    // and a report that comes meanwhile can clear it.
    this.aim = index;
    await this.display?.goToPage(index);
  }

  /** Pages count from 1. */
  @Method()
  async goToPage(page: number): Promise<void> {
    await this.show(page - 1);
  }

  @Method()
  async prevPage(): Promise<void> {
    await this.show((this.aim ?? this.currentPage) - 1);
  }

  /**
   * Counts from the page being scrolled to, if there is one. At index 0 a first press aims at 1,
   * and a second press before arrival aims at 2 instead of 1 again. The operator must be ??
   * because an aim of 0 is a real page.
   */
  @Method()
  async nextPage(): Promise<void> {
    await this.show((this.aim ?? this.currentPage) + 1);
  }

  @Method()
  async zoomIn(): Promise<void> {
    await this.updateZoom(this.currentZoomLevel + 1);
  }

  @Method()
  async zoomOut(): Promise<void> {
    await this.updateZoom(this.currentZoomLevel - 1);
  }

  /**
   * The in operator asks whether the list has that index, so -1, 6, 1.5 and NaN change nothing. If
   * the display's change fails, the old level stays.
   */
  @Method()
  async updateZoom(level: number): Promise<void> {
    if (!(level in zoomLevels)) return;
    await this.display?.changeZoom(level);
    this.currentZoomLevel = level;
  }

  /**
   * The display is told to switch, not which state to take, so the flag for the button and the
   * display's sidebar have to change together.
   */
  @Method()
  async toggleSidebar(): Promise<void> {
    this.sidebarOpened = !this.sidebarOpened;
    await this.display?.toggleSidebar();
  }

  /** Pages count from 1; places are in the page's own units. */
  @Method()
  async addElementToPage(
    element: Element,
    page = 1,
    x = 0,
    y = 0,
    width?: number | string,
    height?: number | string,
  ): Promise<void> {
    // Refused here, before the display hears of it: with four pages, page 9 places nothing and
    // raises no error.
    if (page < 1 || page > this.pages.length) return;
    await this.display?.addElementToPage(element, page - 1, x, y, width, height);
  }

  private readonly goToTyped = (event: Event) => {
    const field = event.target as HTMLInputElement;
    const page = Number(field.value);
    // An empty field gives 0, letters give NaN and 2.5 is no integer, so all of these are refused.
    // The old number is then written back by hand, because no state has changed and no redraw
    // would replace the typed text.
    if (Number.isInteger(page) && page >= 1 && page <= this.pages.length) void this.goToPage(page);
    else field.value = String(this.currentPage + 1);
  };

  /**
   * Keeps the menu's event from leaving the viewer. The value is a percentage as text: "175" is
   * found at index 4, while a missing value becomes NaN, is found at -1 and is refused by
   * updateZoom.
   */
  private readonly chooseZoom = (event: CustomEvent<{ value?: unknown } | undefined>) => {
    event.stopPropagation();
    void this.updateZoom(zoomLevels.indexOf(Number(event.detail?.value)));
  };

  private rightButtons(): ToolbarButton[] {
    const button = (icon: string, tooltip: string, clickHandler: () => void): ToolbarButton => ({
      icon,
      tooltip,
      clickHandler,
      iconOnly: true,
      emphasis: 'low',
    });
    // A removed button adds an empty list, so the others close up in the same order.
    return [
      {
        ...button('fullscreen', label('FULL_SCREEN_LABEL', 'Full screen'), () => {
          this.isFullViewport = !this.isFullViewport;
        }),
        id: `${this.id}-fullscreen-button`,
      },
      ...(this.removePrint
        ? []
        : [button('print', label('PRINT_LABEL', 'Print'), () => this.orvoPrintButtonClicked.emit())]),
      ...(this.removeDownload
        ? []
        : [button('download', label('DOWNLOAD_LABEL', 'Download'), () => this.orvoDownloadButtonClicked.emit())]),
      ...(this.removeSend
        ? []
        : [button('send', label('SEND_LABEL', 'Send'), () => this.orvoSendButtonClicked.emit())]),
    ];
  }

  /**
   * The button shows only an icon, so the name has to serve both screen readers and the tooltip.
   */
  private button(icon: string, name: string, disabled: boolean, press: () => Promise<void>) {
    return (
      <orvo-button
        class={`orvo-document-viewer-${icon}`}
        emphasis="low"
        iconOnly
        parentIcon={icon}
        aria-label={name}
        tooltipText={name}
        disabled={disabled}
        onClick={() => void press()}
      ></orvo-button>
    );
  }

  private navigation() {
    // With no pages the field shows 0 and both page buttons are disabled, since 0 <= 0 and 0 >=
    // -1.
    const count = this.pages.length;
    const sidebar = label('SIDEBAR_LABEL', 'Toggle sidebar');
    return (
      <div slot="left" class="orvo-document-viewer-navigation">
        <orvo-button
          id={`${this.id}_sidebar`}
          emphasis="low"
          iconOnly
          isToggle
          selected={this.sidebarOpened}
          parentIcon="view-list"
          aria-label={sidebar}
          tooltipText={sidebar}
          onClick={() => void this.toggleSidebar()}
        ></orvo-button>
        {this.button('paginate-left', label('PREV_PAGE_LABEL', 'Previous page'), this.currentPage <= 0, () =>
          this.prevPage(),
        )}
        <span class="orvo-document-viewer-place">
          <input
            type="text"
            inputMode="numeric"
            aria-label={label('FOCUSED_PAGE_NUMBER_LABEL', 'Focused page number')}
            value={String(count && this.currentPage + 1)}
            onChange={this.goToTyped}
          />{' '}
          {label('OF', 'of')} {count}
        </span>
        {this.button('paginate-right', label('NEXT_PAGE_LABEL', 'Next page'), this.currentPage >= count - 1, () =>
          this.nextPage(),
        )}
        {this.button('remove', label('ZOOM_OUT_LABEL', 'Zoom out'), this.currentZoomLevel === 0, () => this.zoomOut())}
        <orvo-button
          class="orvo-document-viewer-zoom"
          emphasis="low"
          inToolbar
          aria-haspopup="menu"
          aria-label={`${label('ZOOM_LEVEL_LABEL', 'Zoom level')}, ${zoomLevels[this.currentZoomLevel]}%`}
          onOrvoMenuTrigger={(event) => void this.zoomMenu?.present(event, event.currentTarget as HTMLElement)}
        >
          {`${zoomLevels[this.currentZoomLevel]}%`}
        </orvo-button>
        {this.button('add', label('ZOOM_IN_LABEL', 'Zoom in'), this.currentZoomLevel === zoomLevels.length - 1, () =>
          this.zoomIn(),
        )}
      </div>
    );
  }

  render() {
    return (
      <Host class={{ 'orvo-document-viewer-fullscreen': this.isFullViewport }}>
        <div class="orvo-document-viewer-toolbar">
          <orvo-toolbar disableVerticalPadding rightButtons={this.rightButtons()}>
            {this.navigation()}
          </orvo-toolbar>
          <orvo-menu
            popoverLabel={label('ZOOM_LEVEL_LABEL', 'Zoom level')}
            selectable
            items={zoomLevels.map((level, index) => ({
              value: String(level),
              label: `${level}%`,
              selected: index === this.currentZoomLevel,
            }))}
            ref={(element) => (this.zoomMenu = element)}
            onOrvoMenuChanged={this.chooseZoom}
          ></orvo-menu>
        </div>
        <div class="orvo-document-viewer-content">
          <orvo-document-viewer-display
            pages={this.pages}
            zoomLevels={zoomLevels}
            currentZoom={this.currentZoomLevel}
            snap={this.snap}
            isFullViewport={this.isFullViewport}
            ref={(element) => (this.display = element)}
          ></orvo-document-viewer-display>
        </div>
      </Host>
    );
  }
}
