/*
 * Lays out chips as a list, with an optional label and error line above them. The host carries the
 * list role and the classes for alignment and spacing, while the chips come through the slot.
 */
import { Component, Element, Host, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { mergeHostAttributes } from '../../foundation/host-attributes';

@Component({ tag: 'orvo-chip-group', styleUrl: 'chip-group.css', shadow: true })
export class OrvoChipGroup {
  @Element() host!: HTMLOrvoChipGroupElement;

  @Prop() align: 'left' | 'right' = 'left';
  @Prop() label = '';
  @Prop() error = false;
  /**
   * Shown with the warning icon while `error` is set; on its own it has no effect.
   */
  @Prop() errorLabel = '';
  @Prop() fittedType: 'none' | 'centered' | 'spaced' = 'none';

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  render() {
    // The list role belongs on the host. The container around the slot has the role
    // `presentation`, so that it doesn't stand between the list and its items.
    const attrs = mergeHostAttributes({ role: 'list' }, this.host, {});
    const classes = {
      'orvo-align-right': this.align === 'right',
      'orvo-center-fitted': this.fittedType === 'centered',
      'orvo-spaced-fitted': this.fittedType === 'spaced',
      'orvo-has-error': this.error,
      'orvo-has-label': !!this.label,
    };
    return (
      <Host {...attrs} class={classes}>
        {this.label && <div class="group-label">{this.label}</div>}
        {this.error && (
          <div class="error-label">
            <orvo-icon size="s" color="important" icon="warning"></orvo-icon> {this.errorLabel}
          </div>
        )}
        <div class="chip-group-container" role="presentation">
          <slot></slot>
        </div>
      </Host>
    );
  }
}
