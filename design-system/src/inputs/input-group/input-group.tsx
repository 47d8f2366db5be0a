import { Component, Element, Host, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** Fields that belong together, with their messages. */
@Component({ tag: 'orvo-input-group', styleUrl: 'input-group.css', scoped: true })
export class OrvoInputGroup {
  @Element() private readonly host!: HTMLOrvoInputGroupElement;

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    return <Host />;
  }
}
