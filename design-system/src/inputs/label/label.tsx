import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';

/** A plain text label. It renders no slot: pages may hand it ready-made markup through `innerHTML`. */
@Component({ tag: 'orvo-label', styleUrl: 'label.css', scoped: true })
export class OrvoLabel {
  @Element() private readonly host!: HTMLOrvoLabelElement;

  /** The place of this line among others: the main line, the one below it, a side note. */
  @Prop() readonly type?: 'primary' | 'secondary' | 'tertiary';

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  render() {
    return <Host class={this.type ? { [`orvo-label-${this.type}`]: true } : undefined} />;
  }
}
