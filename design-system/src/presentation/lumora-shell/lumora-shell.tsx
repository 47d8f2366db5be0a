/*
 * Takes the app's language and theme and passes them on through shared modules rather than through
 * its children, which it merely slots.
 */
import { Component, Element, Host, Prop, Watch, h } from '@stencil/core';
import { resetBackgroundColorCache } from '../../foundation/background-color';
import { designSystemStore, type BrandTheme } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { useLanguage } from '../../foundation/language';
import { applyBrandStyles } from './brand-styles';

/** Wraps the whole app and hands its language and colours to all elements. */
@Component({ tag: 'orvo-lumora-shell', styleUrl: 'lumora-shell.css', scoped: true })
export class OrvoLumoraShell {
  @Element() host!: HTMLOrvoLumoraShellElement;

  @Prop() language?: string;
  @Prop() theme?: BrandTheme;

  /**
   * Watchers don't run for the initial values, so both are taken by hand, before the first render.
   */
  componentWillLoad() {
    this.takeTheme();
    this.takeLanguage();
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Watch('language')
  protected takeLanguage(): void {
    if (this.language) void useLanguage(this.language);
  }

  @Watch('theme')
  protected takeTheme(): void {
    // The order counts: whoever listens to the store may read colours at once, so the new styles
    // must stand and the cached colours be gone.
    applyBrandStyles(this.theme);
    resetBackgroundColorCache();
    designSystemStore.set('theme', this.theme);
  }

  render() {
    return (
      <Host>
        <slot></slot>
      </Host>
    );
  }
}
