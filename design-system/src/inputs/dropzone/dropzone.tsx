/*
 * Takes files from a hidden-away input or from a drop and passes both through `addFiles`, which
 * emits the whole choice, then each file, and announces them. The drag listeners sit on the
 * document, so a zone also notices files over the rest of the page; they set `status`, which
 * decides the text, the classes and whether the size is held. `files` serves the count and the
 * announcements, and `setFiles` and `removeFile` bring it in line with the list kept outside.
 */
import { Component, Element, Event, type EventEmitter, Host, Method, Prop, State, Watch, h } from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { text } from '../../foundation/translation';

/** "default" at rest, "welcoming" while files hang over the page, "active" while they hang over the zone */
type DropzoneStatus = 'default' | 'welcoming' | 'active';

/**
 * During a drag the browser reveals the types but not yet the files. Dragged text or links don't
 * match and keep their usual behaviour.
 */
const carriesFiles = (event: DragEvent) => !!event.dataTransfer?.types.includes('Files');

/** A place to drop files on. A tap opens the system's own choice of files. */
@Component({ tag: 'orvo-dropzone', styleUrl: 'dropzone.css', scoped: true })
export class OrvoDropzone {
  @Element() private readonly host!: HTMLOrvoDropzoneElement;
  private readonly ownId = uniqueId('dropzone');
  private input?: HTMLInputElement;
  private invitation?: HTMLElement;
  /**
   * The page's own inline sizes, kept only while the zone is active.
   */
  private formerSize?: { minWidth: string; minHeight: string };

  /** as for a native file input */
  @Prop() readonly accept?: string;
  @Prop() readonly desc?: string;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly readOnly: boolean = false;
  @Prop() readonly readOnlyMessage?: string;
  @Prop() readonly icon: string = 'upload';
  @Prop() readonly name: string = 'file';
  /** Several can be chosen in any case; who holds the files says which are too many. */
  @Prop() readonly multiple: boolean = false;
  @Prop() readonly largeHeight: boolean = false;
  @Prop() readonly inputAriaDescribedby?: string;

  @State() private status: DropzoneStatus = 'default';
  @State() private files: readonly File[] = [];
  @State() private liveRegionContent?: string;
  /** The same words again are news only in a new node. */
  @State() private announcements = 0;

  @Event() orvoDropzoneChanged!: EventEmitter<{ files: FileList }>;
  @Event() orvoDropzoneFileAdded!: EventEmitter<{ file: File }>;

  /** The text for a drop is shorter: the zone must not shrink away under the pointer. */
  @Watch('status')
  protected holdSize(status: DropzoneStatus): void {
    const { style } = this.host;
    if (status === 'active') {
      // The watcher runs before the next render, so this still measures the zone with its longer
      // text. A zone of 300 by 120 gets these as minimums, and afterwards whatever the page had
      // set, be it "99px" or nothing, comes back.
      const { width, height } = this.host.getBoundingClientRect();
      this.formerSize = { minWidth: style.minWidth, minHeight: style.minHeight };
      Object.assign(style, { minWidth: `${width}px`, minHeight: `${height}px` });
    } else if (this.formerSize) {
      Object.assign(style, this.formerSize);
      this.formerSize = undefined;
    }
  }

  /**
   * Paired with the removal below, so a zone that is moved within the page doesn't listen twice.
   */
  connectedCallback(): void {
    for (const [name, listener] of this.pageListeners) document.addEventListener(name, listener);
  }

  disconnectedCallback(): void {
    for (const [name, listener] of this.pageListeners) document.removeEventListener(name, listener);
    // A zone outside the page hears no drop or leave any more and would otherwise come back still
    // active, with its size held.
    this.status = 'default';
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  /** `count` of the files are new. */
  @Method()
  async setFiles(files: readonly File[], count: number): Promise<void> {
    // Has to be worked out before the list is replaced.
    const emptied = this.files.length > 0 && files.length === 0;
    this.files = [...files];
    // New files are expected at the end of the list: with 5 files and a count of 2, the first new
    // one is at index 3. `count` must not exceed the length. Nothing is emitted from here.
    if (count > 0) this.announceAdded(count, files[files.length - count]);
    else if (emptied) this.announce(text('DROPZONE.FILES_CLEARED.message', 'Files cleared'));
  }

  @Method()
  async removeFile(file: File): Promise<void> {
    // Compares the objects themselves, so another file of the same name stays.
    this.files = this.files.filter((other) => other !== file);
  }

  @Method()
  async focusInnerContent(): Promise<void> {
    this.invitation?.focus();
  }

  private get isUsable(): boolean {
    return !this.disabled && !this.readOnly;
  }

  private announce(words: string): void {
    this.announcements++;
    this.liveRegionContent = words;
  }

  private announceAdded(count: number, first: File): void {
    this.announce(
      count === 1
        ? text('DROPZONE.FILE_ADDED.message', `${first.name}, added.`, { file: first.name })
        : text('DROPZONE.FILES_ADDED.message', `${count} files, added.`, { count }),
    );
  }

  /**
   * An empty choice is no choice: nothing is emitted or announced.
   */
  private addFiles(chosen: FileList): void {
    if (!chosen.length) return;
    this.orvoDropzoneChanged.emit({ files: chosen });
    const added = Array.from(chosen);
    // The list is complete before the first file is told, so a listener that calls `removeFile` or
    // `setFiles` at once finds the file in it.
    this.files = [...this.files, ...added];
    for (const file of added) this.orvoDropzoneFileAdded.emit({ file });
    this.announceAdded(added.length, added[0]);
  }

  private readonly takeChoice = () => {
    const input = this.input!;
    input.multiple = true;
    this.addFiles(input.files!);
    input.value = ''; // the same file can be chosen again
  };

  /**
   * Runs again and again while files are dragged. A zone that is closed keeps its status but still
   * cancels the event, so the page is protected all the same.
   */
  private readonly hover = (event: DragEvent) => {
    if (!carriesFiles(event)) return;
    const isOver = event.composedPath().includes(this.host);
    // a file dropped beside the zone would replace the page, and all that was typed into it
    event.preventDefault();
    if (this.isUsable) this.status = isOver ? 'active' : 'welcoming';
    // With several zones on a page, each one hears the event. Only outside all of them is the drop
    // refused here; over another zone the effect is left to that one.
    if (!event.composedPath().some((node) => node instanceof HTMLElement && node.matches('orvo-dropzone'))) {
      event.dataTransfer!.dropEffect = 'none';
    } else if (isOver) {
      event.dataTransfer!.dropEffect = this.isUsable ? 'copy' : 'none';
    }
  };

  /**
   * The event also fires when the pointer passes from one element to the next. It then names the
   * element entered and is ignored, or the status would flicker.
   */
  private readonly leave = (event: DragEvent) => {
    if (!event.relatedTarget) this.status = 'default'; // out of the window
  };

  /**
   * Each zone hears each drop and returns to rest, but only the one under the pointer takes the
   * files, and only if it is usable.
   */
  private readonly drop = (event: DragEvent) => {
    if (!carriesFiles(event)) return;
    event.preventDefault();
    this.status = 'default';
    if (this.isUsable && event.composedPath().includes(this.host)) this.addFiles(event.dataTransfer!.files);
  };

  /**
   * Must stay below the three handlers: fields are set in order, and further up these entries
   * would be undefined. Keeping the same functions here is also what lets `removeEventListener`
   * find them.
   */
  private readonly pageListeners = [
    ['dragover', this.hover],
    ['dragleave', this.leave],
    ['drop', this.drop],
  ] as const;

  /**
   * "Disabled" goes before "Read only" if both apply; a usable zone has a merely decorative icon.
   */
  private get iconLabel(): string | undefined {
    if (this.disabled) return text('DROPZONE.DISABLED.message', 'Disabled');
    return this.readOnly ? text('DROPZONE.READ_ONLY.message', 'Read only') : undefined;
  }

  /**
   * The page's reason for being read-only replaces any other text. At rest, the label belongs to
   * the input by id, so a click on it opens the choice of files.
   */
  private renderInvitation(inputId: string) {
    if (this.readOnly && this.readOnlyMessage) return this.readOnlyMessage;
    if (this.status === 'active') return text('DROPZONE.DROP_FILES.message', 'Drop files');
    return [
      text('DROPZONE.DRAG_AND_DROP.message', 'Drag and drop or'),
      ' ',
      <label htmlFor={inputId} class="orvo-dropzone-label">
        {text('DROPZONE.BROWSE_FILES.message', 'browse files')}
      </label>,
    ];
  }

  render() {
    const id = this.host.id || this.ownId;
    const count = this.files.length;
    // The ids of the zone's description and of the page's are joined, so both are read.
    const describedBy = [this.desc && `${id}-desc`, this.inputAriaDescribedby].filter(Boolean).join(' ');
    // The keys keep the input and the live region the same nodes when the description comes or
    // goes. The number of announcements is the key of the innermost text, so each message arrives
    // as an added node.
    return (
      <Host
        class={{
          'orvo-dropzone-disabled': this.disabled,
          'orvo-dropzone-readonly': this.readOnly,
          'orvo-dropzone-active': this.status === 'active',
          'orvo-dropzone-welcoming': this.status !== 'default',
          'orvo-dropzone-height-large': this.largeHeight,
        }}
      >
        {this.desc && (
          <span key="description" id={`${id}-desc`} class="hidden">
            {this.desc}
          </span>
        )}
        <input
          key="input"
          ref={(input) => (this.input = input)}
          type="file"
          id={`${id}-input`}
          name={this.name}
          accept={this.accept}
          multiple
          disabled={!this.isUsable}
          aria-describedby={describedBy || null}
          aria-label={text('DROPZONE.BROWSE_FILES.a11y', 'Browse files', { count })}
          onChange={this.takeChoice}
        />
        <div key="inner" class="orvo-dropzone-inner">
          <orvo-icon
            name={this.isUsable ? this.icon : 'status-disabled'}
            aria-hidden={this.isUsable ? 'true' : null}
            iconAriaLabel={this.iconLabel}
          ></orvo-icon>
          <p class="orvo-dropzone-content" tabindex="-1" ref={(invitation) => (this.invitation = invitation)}>
            {this.renderInvitation(`${id}-input`)}
          </p>
        </div>
        <div key="live" class="hidden" aria-live="polite" aria-atomic="false" aria-relevant="additions">
          <span key={this.announcements}>{this.liveRegionContent}</span>
        </div>
      </Host>
    );
  }
}
