import { Component, Host, h } from '@stencil/core';

@Component({ tag: 'orvo-divider', styleUrl: 'divider.css', shadow: true })
export class OrvoDivider {
  render() {
    return <Host role="separator" />;
  }
}
