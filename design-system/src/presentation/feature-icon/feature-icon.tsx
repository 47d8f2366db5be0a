import { Component, Element, Host, Prop, State, Watch, forceUpdate, getAssetPath, h } from '@stencil/core';
import { designSystemStore } from '../../foundation/design-system-store';
import { trackElementUsage } from '../../foundation/element-usage';
import { mergeHostAttributes, watchAttributes, type HostAttributes } from '../../foundation/host-attributes';
import { iconSvgCache, loadIconSvg } from '../icon/icon-image';

@Component({ tag: 'orvo-feature-icon', styleUrl: 'feature-icon.css', shadow: true, assetsDirs: ['svg'] })
export class OrvoFeatureIcon {
  @Element() host!: HTMLOrvoFeatureIconElement;

  @Prop() name: string | null = null;
  /** End of the file name, which says the size that the drawing was made for. */
  @Prop() featureIconIdentifier = '-40';

  @State() svgContent = '';

  private filePath = '';
  private attrs: HostAttributes = {};
  private endSubscription?: () => void;
  private endNameWatch?: () => void;

  connectedCallback() {
    this.endSubscription = designSystemStore.onChange('assetPrefix', () => void this.load());
    this.endNameWatch = watchAttributes(this.host, ['aria-label'], () => forceUpdate(this));
  }

  disconnectedCallback() {
    this.endSubscription?.();
    this.endNameWatch?.();
  }

  componentWillLoad() {
    void this.load();
  }

  componentWillRender() {
    this.attrs = mergeHostAttributes({ role: 'img', 'aria-label': null }, this.host, {});
  }

  componentDidLoad() {
    trackElementUsage(this.host);
  }

  @Watch('name')
  @Watch('featureIconIdentifier')
  protected async load(): Promise<void> {
    const prefix = designSystemStore.get('assetPrefix') ?? '.';
    const address = this.name ? getAssetPath(`${prefix}/svg/${this.name}${this.featureIconIdentifier}.svg`) : '';
    this.filePath = address;
    if (address) await loadIconSvg(address);
    if (this.filePath === address) this.svgContent = iconSvgCache.svg.get(address) ?? '';
  }

  render() {
    return (
      <Host {...this.attrs} aria-hidden={this.attrs['aria-label'] ? null : 'true'}>
        <span innerHTML={this.svgContent}></span>
      </Host>
    );
  }
}
