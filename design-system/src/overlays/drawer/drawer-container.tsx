/*
 * Lays out the main content together with its drawers, driven by the events that bubble up from
 * them. A pushing drawer becomes padding around the content; a drawer that opens in another state
 * joins a list that makes the content inert and brings up a backdrop. A tap on the backdrop goes
 * back down as a `close()` call, and the list shrinks when the drawers announce that they will
 * close.
 */
import { Component, Element, Host, Listen, Prop, State, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import type { DrawerContentMovement, DrawerEventDetail } from './drawer';

/** Holds drawers beside the content that they push aside or cover. */
@Component({ tag: 'orvo-drawer-container', styleUrl: 'drawer-container.css', shadow: true })
export class OrvoDrawerContainer {
  @Element() el!: HTMLOrvoDrawerContainerElement;

  /** The content under an open drawer stays usable. */
  @Prop() disableInert = false;
  @Prop() showBackdrop = true;

  /** Drawers that lie over the content. */
  @State() covering: HTMLOrvoDrawerElement[] = [];
  @State() padding: Partial<Record<string, string>> = {};
  @State() milliseconds = 0;

  componentDidLoad() {
    trackElementUsage(this.el);
  }

  @Listen('orvoDrawerAnimateContent')
  protected pushContent({ detail }: CustomEvent<DrawerContentMovement>): void {
    const pushes = detail.open && detail.currentVisualState === 'push';
    this.milliseconds = detail.milliseconds;
    // Only this drawer's side changes, so the other sides keep their room. A pushing left drawer
    // of 300px makes the padding `0px 0px 0px 300px`; closing, or another state, sets that side
    // back to 0px.
    this.padding = { ...this.padding, [detail.position]: pushes ? detail.size : '0px' };
  }

  @Listen('orvoDrawerWillOpen')
  protected cover(event: CustomEvent<DrawerEventDetail>): void {
    const drawer = drawerOf(event);
    // Filtering first keeps a drawer from being listed twice and also drops one that now opens as
    // "push".
    const others = this.covering.filter((other) => other !== drawer);
    this.covering = event.detail.currentVisualState === 'push' ? others : [...others, drawer];
  }

  @Listen('orvoDrawerWillClose')
  protected uncover(event: CustomEvent<DrawerEventDetail>): void {
    this.covering = this.covering.filter((other) => other !== drawerOf(event));
  }

  private readonly closeAll = (event: CustomEvent) => {
    event.stopPropagation();
    // `uncover` assigns a new array instead of changing this one, so the loop reaches each drawer
    // even while they leave the list.
    for (const drawer of this.covering) void drawer.close();
  };

  render() {
    const covered = this.covering.length > 0;
    const { top = '0px', right = '0px', bottom = '0px', left = '0px' } = this.padding;
    return (
      <Host>
        <div
          class="content"
          inert={covered && !this.disableInert}
          style={{
            padding: `${top} ${right} ${bottom} ${left}`,
            transition: `padding ${this.milliseconds}ms cubic-bezier(0, 0, 0.2, 1)`,
          }}
        >
          <slot name="base-main-content"></slot>
        </div>
        {covered && this.showBackdrop && (
          <orvo-backdrop
            class={{ backdrop: true, 'over-window': this.covering.some((drawer) => drawer.isOverlayPositionedTop) }}
            onOrvoBackdropTap={this.closeAll}
          ></orvo-backdrop>
        )}
        <slot></slot>
      </Host>
    );
  }
}

/** The drawer itself, also when another element drew it. */
const drawerOf = (event: Event) => event.composedPath()[0] as HTMLOrvoDrawerElement;
