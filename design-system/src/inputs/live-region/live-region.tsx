import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Speaks its text to assistive technology and shows nothing. Attributes of the page win over these defaults. */
@Component({ tag: 'orvo-live-region', styleUrl: 'live-region.css', scoped: true })
export class OrvoLiveRegion {
  @Element() private readonly host!: HTMLOrvoLiveRegionElement;

  componentWillLoad(): void {
    const alert = this.host.getAttribute('role') === 'alert';
    const defaults = {
      role: 'status',
      'aria-live': alert ? 'assertive' : 'polite',
      'aria-atomic': 'true',
      'aria-relevant': 'additions text',
    };
    for (const [name, value] of Object.entries(defaults)) {
      if (!this.host.hasAttribute(name)) this.host.setAttribute(name, value);
    }
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    return <Host />;
  }
}
