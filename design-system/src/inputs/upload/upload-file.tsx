/*
 * Draws one row of an upload list: a picture, the name with its progress bar, slotted buttons and
 * a live region for slotted errors. It keeps no state of its own, so a row changes only when its
 * parent passes new properties or content. Once loaded, it sends its host element to the upload
 * element, which finds the file's entry by it and starts the checks.
 */
import { Component, Element, Event, type EventEmitter, Host, Prop, h } from '@stencil/core';

/**
 * The type may be empty when the browser doesn't know the file; it then falls through to the plain
 * document icon.
 */
const iconOf = (type: string) => {
  if (type.startsWith('image/')) return 'image-outline';
  if (type.startsWith('video/')) return 'videocam-outline';
  if (type.startsWith('audio/')) return 'musical-notes-outline';
  return type === 'application/pdf' || type.startsWith('text/') ? 'document-text-outline' : 'document-outline';
};

/** One file of an upload. What is slotted without a name, its errors, stands below the file's name. */
@Component({ tag: 'orvo-upload-file', styleUrl: 'upload-file.css', shadow: true })
export class OrvoUploadFile {
  @Element() private readonly host!: HTMLOrvoUploadFileElement;

  @Prop() readonly fileName: string = '';
  @Prop() readonly fileSize?: number;
  @Prop() readonly fileType: string = '';
  @Prop() readonly thumbnailUrl?: string;
  @Prop() readonly noIcon: boolean = false;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly progressMessage?: string;
  /** The file is being checked or sent. */
  @Prop() readonly progress: boolean = false;
  @Prop() readonly error: boolean = false;

  @Event() orvoUploadFileLoaded!: EventEmitter<HTMLOrvoUploadFileElement>;

  /**
   * Stencil calls this once for an element's life, so a row that merely renders again does not
   * start its file a second time.
   */
  componentDidLoad(): void {
    this.orvoUploadFileLoaded.emit(this.host);
  }

  render() {
    return (
      <Host
        class={{
          'orvo-no-icon': this.noIcon,
          'orvo-upload-file-processing': this.progress,
          'orvo-upload-file-error': this.error,
          'orvo-upload-file-disabled': this.disabled,
        }}
      >
        {!this.noIcon && (
          <div class="picture">
            {this.thumbnailUrl ? (
              <orvo-thumbnail src={this.thumbnailUrl}></orvo-thumbnail>
            ) : (
              <orvo-icon name={iconOf(this.fileType)} aria-hidden="true"></orvo-icon>
            )}
          </div>
        )}
        <div class="name">
          {this.fileName}
          {this.progress && <orvo-progress-minimal isThin description={this.progressMessage}></orvo-progress-minimal>}
        </div>
        <div class="actions">
          <slot name="action"></slot>
        </div>
        <div class="errors" aria-live="polite" aria-relevant="additions">
          <slot></slot>
        </div>
      </Host>
    );
  }
}
