/*
 * Joins three code editors with a sandboxed frame that runs their texts together. The properties
 * `liveHtml`, `liveCss` and `liveJs` hold the truth: typing reaches them through `takeText`, and
 * pages or an import set them directly. Their watchers update the editor, announce the single
 * change and ask for a delayed refresh, which rebuilds the preview and sends the joint event. The
 * editors load after the first render and are built anew when the theme changes or the element
 * moves; `building` tells a current build from an outdated one.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, Watch, h } from '@stencil/core';
import type { Instance } from 'split.js';
import { breakpoints } from '../../foundation/breakpoints';
import { trackElementUsage } from '../../foundation/element-usage';
import { designSystemVersion } from '../../foundation/library-version';
import { debounce } from '../../foundation/timing';
import { type CodeEditor, createEditor } from './code-editors';
import { exportTexts, importTexts, type LiveTexts } from './exchange-format';
import { splitPanes } from './panes';
import { previewDocument, type PreviewPackage } from './preview-document';

/**
 * The rendered boxes and the opened editors both follow this order, so they can be paired by
 * index.
 */
const editors: { which: keyof LiveTexts; label: string }[] = [
  { which: 'liveHtml', label: 'HTML' },
  { which: 'liveCss', label: 'CSS' },
  { which: 'liveJs', label: 'JS' },
];

/** The lines between the panes are drawn by the splitter, outside this element's own styles. */
const gutterStyles = `
.gutter { display: flex; flex: none; align-items: center; justify-content: center; touch-action: none }
.gutter::after { content: ''; border-radius: 2px; background: var(--orvo_sys_color_control_border, #7f7d78) }
.gutter:focus-visible { outline: 2px solid var(--orvo_sys_color_focus, #0176b2); outline-offset: -2px }
.gutter-horizontal { cursor: col-resize }
.gutter-horizontal::after { width: 3px; height: 24px }
.gutter-vertical { cursor: row-resize }
.gutter-vertical::after { width: 24px; height: 3px }`;

/** A workbench for the elements: markup, styles and script side by side, and below them what they do together. */
@Component({ tag: 'orvo-anvelo', styleUrl: 'anvelo.css', scoped: true })
export class OrvoAnvelo {
  @Element() host!: HTMLOrvoAnveloElement;

  @Prop({ mutable: true }) liveHtml = '';
  @Prop({ mutable: true }) liveCss = '';
  @Prop({ mutable: true }) liveJs = '';
  @Prop() isDark = false;
  @Prop() hideEditors = false;
  /** Room around what the preview shows: `--padded-iframe-body` of the host. */
  @Prop() paddedLiveContent = false;
  /** What the preview has logged stays when it runs anew. */
  @Prop() persistedConsole = false;
  @Prop() lumoraVersion = designSystemVersion;
  @Prop() lumoraFontsPath?: string;
  @Prop() lumoraTokensPath?: string;
  @Prop() lumoraComponentsPath?: string;
  @Prop() packages?: PreviewPackage[];

  @Event() orvoLiveContentUpdated!: EventEmitter<LiveTexts>;
  @Event() orvoAnveloHTMLChange!: EventEmitter<string>;
  @Event() orvoAnveloCSSChange!: EventEmitter<string>;
  @Event() orvoAnveloJSChange!: EventEmitter<string>;

  @State() preview = '';

  /**
   * Empty until a build has finished, so `follow` may find no editor to update.
   */
  private open: Partial<Record<keyof LiveTexts, CodeEditor>> = {};
  private splits: Instance[] = [];
  /**
   * Goes up with each build and each removal; a build that finds another number after waiting is
   * out of date. 0 means that none has begun.
   */
  private building = 0;

  connectedCallback() {
    // At the first connection the count is 0 and the boxes aren't rendered yet; `componentDidLoad`
    // opens the editors then.
    if (this.building) void this.openEditors(); // moved within the page
  }

  componentWillLoad() {
    // Done before the first render, so the frame starts with its page instead of an empty one.
    this.writePreview();
  }

  async componentDidLoad() {
    trackElementUsage(this.host);
    await this.openEditors();
  }

  disconnectedCallback() {
    // Makes a build still under way throw its editors away when they arrive.
    this.building += 1;
    this.closeEditors();
  }

  @Method()
  async importAnveloData(data: string): Promise<void> {
    // `importTexts` throws before anything is assigned, so data it rejects changes nothing. Each
    // text that differs runs its watcher, which updates editor and preview.
    Object.assign(this, importTexts(data));
  }

  @Method()
  async exportAnveloData(): Promise<string> {
    return exportTexts(this.texts, new URL('/live', location.href).href);
  }

  private get texts(): LiveTexts {
    const { liveHtml, liveCss, liveJs } = this;
    return { liveHtml, liveCss, liveJs };
  }

  private closeEditors(): void {
    for (const editor of Object.values(this.open)) editor.destroy();
    // `splice(0)` empties the list as it hands out the entries, so no splitter is destroyed twice.
    for (const split of this.splits.splice(0)) split.destroy();
    this.open = {};
  }

  @Watch('isDark')
  protected async openEditors(): Promise<void> {
    // If `isDark` changes while build 1 is loading, build 2 raises the count. Build 1 then
    // compares 1 with 2, destroys its own editors and leaves `open` to build 2.
    const building = (this.building += 1);
    this.closeEditors();
    const boxes = Array.from(this.host.querySelectorAll<HTMLElement>('.code-editor'));
    const { isDark } = this;
    const opened = await Promise.all(
      editors.map(({ which, label }, at) =>
        createEditor(
          boxes[at],
          which,
          () => this[which],
          { isDark, label },
          (text) => this.takeText(which, text),
        ),
      ),
    );
    if (building !== this.building) {
      for (const editor of opened) editor.destroy();
      return;
    }
    this.open = Object.fromEntries(editors.map(({ which }, at) => [which, opened[at]]));
    await this.splitPanes();
  }

  /** In a narrow window the editors stand below each other, each as high as its text. */
  @Watch('hideEditors')
  protected async splitPanes(): Promise<void> {
    for (const split of this.splits.splice(0)) split.destroy();
    // The old splitters are gone by now, so hidden or narrow editors stay without any. The width
    // is read only when this runs, not while the window is resized.
    if (this.hideEditors || innerWidth < breakpoints.XS) return;
    const find = (selector: string) => Array.from(this.host.querySelectorAll<HTMLElement>(selector));
    // First the three editors beside each other, then their group above the preview.
    this.splits = await Promise.all([
      splitPanes(find('.code-editor-container'), 'horizontal'),
      splitPanes(find('#editors-group, #live-content-container'), 'vertical'),
    ]);
  }

  private takeText(which: keyof LiveTexts, text: string): void {
    // A text that differs from the property runs the watcher, whose `setText` finds the editor up
    // to date already; the circle ends there.
    this[which] = text;
    this.refreshSoon(this.texts);
  }

  @Watch('liveHtml')
  protected followHtml(text: string): void {
    this.follow('liveHtml', text, this.orvoAnveloHTMLChange);
  }

  @Watch('liveCss')
  protected followCss(text: string): void {
    this.follow('liveCss', text, this.orvoAnveloCSSChange);
  }

  @Watch('liveJs')
  protected followJs(text: string): void {
    this.follow('liveJs', text, this.orvoAnveloJSChange);
  }

  private follow(which: keyof LiveTexts, text: string, changed: EventEmitter<string>): void {
    // Without an editor nothing is lost: `createEditor` reads the property once the editor is
    // ready.
    this.open[which]?.setText(text);
    this.refreshSoon(this.texts);
    // Sent at once for each change, while `orvoLiveContentUpdated` waits for a pause.
    changed.emit(text);
  }

  /**
   * Rapid typing leads to one run, 300 ms after the last call. The texts are assigned first
   * because `writePreview` reads the properties, so preview and event carry the same ones.
   */
  private readonly refreshSoon = debounce((texts: LiveTexts) => {
    Object.assign(this, texts);
    this.writePreview();
    this.orvoLiveContentUpdated.emit(texts);
  }, 300);

  /**
   * Turning the padding off passes "0" rather than nothing. Values of custom properties may keep
   * the spaces around them, hence the `trim`. The version, the paths and `persistedConsole` have
   * no watcher and count from the next run.
   */
  @Watch('paddedLiveContent')
  @Watch('packages')
  protected writePreview(): void {
    const style = getComputedStyle(this.host);
    const padding = style.getPropertyValue('--padded-iframe-body').trim();
    this.preview = previewDocument(this.texts, {
      version: this.lumoraVersion,
      fontsPath: this.lumoraFontsPath,
      tokensPath: this.lumoraTokensPath,
      componentsPath: this.lumoraComponentsPath,
      packages: this.packages,
      padding: this.paddedLiveContent ? padding : '0',
      paddingTransition: style.getPropertyValue('--iframe-body-padding-transition').trim(),
      keepsConsole: this.persistedConsole,
    });
  }

  /**
   * The editor boxes are rendered empty and filled by `openEditors`. The sandbox leaves out
   * `allow-same-origin`, so the preview gets an opaque origin; adding it beside `allow-scripts`
   * would open this page to the code in the frame.
   */
  render() {
    return (
      <Host class={{ 'orvo-anvelo': true, 'orvo-anvelo-is-dark': this.isDark }}>
        <div id="live-code-container">
          <style>{gutterStyles}</style>
          <div id="editors-group" hidden={this.hideEditors}>
            {editors.map(({ label }) => (
              <div class="code-editor-container">
                <div class="code-editor-label">{label}</div>
                <div class="code-editor"></div>
              </div>
            ))}
          </div>
          <div id="live-content-container">
            {/* Imported code is a stranger's: it must not reach what this page knows. */}
            <iframe
              id="live-content"
              title="Anvelo live editor"
              sandbox="allow-scripts allow-forms allow-modals allow-popups"
              srcdoc={this.preview}
            ></iframe>
          </div>
        </div>
      </Host>
    );
  }
}
