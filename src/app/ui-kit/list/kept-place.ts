/**
 * Where the user was in a list while another page lay over it. When the list is loaded anew meanwhile, it begins with its
 * first page, which may end above that place: it is found again once the rows below are back.
 */
export class KeptPlace {
  private readonly sizes: ResizeObserver;
  private top = 0;
  private wasHidden = false;
  /** The place above which the rows end for now, and where the user is instead. */
  private lost?: { readonly top: number; readonly at: number };

  private constructor(
    private readonly scroller: HTMLElement,
    private readonly askForMore: () => boolean,
  ) {
    scroller.addEventListener('scroll', this.onScroll, { passive: true });
    // a hidden page has no size
    this.sizes = new ResizeObserver(() => this.check());
    this.sizes.observe(scroller);
  }

  /** `askForMore` says whether more rows will come. */
  static async of(list: HTMLElement, askForMore: () => boolean): Promise<KeptPlace | undefined> {
    const scroller = await list.closest('ion-content')?.getScrollElement?.();
    return scroller && typeof ResizeObserver !== 'undefined' ? new KeptPlace(scroller, askForMore) : undefined;
  }

  remove(): void {
    this.sizes.disconnect();
    this.scroller.removeEventListener('scroll', this.onScroll);
  }

  rowsCame(): void {
    // while the user just scrolls on, measuring would hold up the frame
    if (this.lost || this.wasHidden) this.check();
  }

  private check(): void {
    const { clientHeight, scrollHeight, scrollTop } = this.scroller;
    if (!clientHeight) {
      this.wasHidden = true;
      return;
    }
    if (this.wasHidden && scrollTop < this.top - 1) this.lost = { top: this.top, at: scrollTop };
    this.wasHidden = false;
    if (!this.lost) return;
    const { top } = this.lost;
    if (scrollHeight - clientHeight < top && this.askForMore()) return;
    this.lost = undefined;
    this.scroller.scrollTop = top;
  }

  private readonly onScroll = (): void => {
    const { clientHeight, scrollTop } = this.scroller;
    if (!clientHeight || this.wasHidden || (this.lost && Math.abs(scrollTop - this.lost.at) <= 1)) return;
    this.lost = undefined;
    this.top = scrollTop;
  };
}
