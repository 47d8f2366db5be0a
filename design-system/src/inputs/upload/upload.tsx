/*
 * Keeps a list of entries, one for each file, and takes them from chosen to uploaded or failed.
 * Files come in through the dropzone's event or uploadFiles(), and both end in add(), which only
 * lists them. Rendering then creates a row, and the row's loaded event starts the checks and the
 * sending. Entries are changed in place, which Stencil doesn't notice, so such a change needs
 * forceUpdate() to be seen and updateStates() to refresh the error flag. The list can change
 * during a wait, so later steps look again whether an entry is still listed or its request
 * aborted.
 */
import {
  Component,
  Element,
  Event,
  type EventEmitter,
  Host,
  Listen,
  Method,
  Prop,
  State,
  Watch,
  forceUpdate,
  h,
} from '@stencil/core';
import { uniqueId } from '../../foundation/device';
import { trackElementUsage } from '../../foundation/element-usage';
import { moveFocusTo } from '../../foundation/focus';
import { text } from '../../foundation/translation';
import { type AddError, type UploadError, failedUpload, sizeError, typeError } from './file-checks';

/**
 * The response is set when fetch resolved, also with a status such as 500, and the error when it
 * rejected. Under the mock address both are missing.
 */
type Outcome = { file: File; response?: Response; error?: unknown };
/**
 * The result decides whether the file goes on; addError only supplies what the row shows.
 */
type CheckFile = (file: File, addError: AddError) => boolean | Promise<boolean>;
type CheckResponse = (
  file: File,
  response: Response | undefined,
  error: unknown,
  addError: AddError,
) => boolean | Promise<boolean>;

/** Each file object is a row of its own, also when the same file was chosen twice. */
interface Entry {
  readonly file: File;
  /**
   * Stays the same while the list changes, so a row element is kept when one before it goes.
   */
  readonly key: string;
  /**
   * A Map keeps the order of insertion, and the messages appear in that order.
   */
  readonly errors: Map<string, UploadError>;
  /** It is on the server: by this element, or before. */
  isUploaded: boolean;
  /**
   * Set before the request and kept after a failure, so that processWaiting() leaves the file
   * alone; a retry doesn't look at it.
   */
  wasSent: boolean;
  isProcessing: boolean;
  /** chosen or dropped here just now, not handed over by the page */
  isChosen: boolean;
  row?: HTMLOrvoUploadFileElement;
  /**
   * There only while a request is under way; dispose() takes its presence as the sign that
   * something must be aborted.
   */
  request?: AbortController;
  /**
   * An object URL that holds on to the file's data until it is revoked.
   */
  thumbnail?: string;
}

/** Under this address a file counts as sent without a request. */
const mockAddress = 'orvo-mock-success';

/**
 * fetch also resolves for a 404 or 500, so a missing error isn't enough and the status has to be
 * asked.
 */
const defaultCheckResponse: CheckResponse = (_file, response, error, addError) => {
  if (response?.ok && !error) return true;
  addError('upload', failedUpload());
  return false;
};

/** Takes files, checks them, sends them, and shows how each of them fares. */
@Component({ tag: 'orvo-upload', styleUrl: 'upload.css', scoped: true })
export class OrvoUpload {
  @Element() private readonly host!: HTMLOrvoUploadElement;
  private readonly ownId = uniqueId('upload');
  private dropzone?: HTMLOrvoDropzoneElement;
  /**
   * Focus moves that must wait for the next render.
   */
  private afterRender: (() => void)[] = [];

  @Prop() readonly url: string = '';
  @Prop() readonly fetchOptions: RequestInit = { method: 'POST' };
  @Prop() readonly name: string = 'file';
  @Prop() readonly accept?: string;
  @Prop() readonly maxNumberOfFiles?: number;
  /** in bytes */
  @Prop() readonly maxFileSize?: number;
  /** the page's own check; false keeps the file from being sent */
  @Prop() readonly check: CheckFile = () => true;
  /** judges the answer; false means that the upload failed */
  @Prop() readonly checkResponse: CheckResponse = defaultCheckResponse;
  @Prop() readonly disabled: boolean = false;
  @Prop() readonly error: boolean = false;
  @Prop() readonly icon: string = 'upload';
  @Prop() readonly largeHeight: boolean = false;
  @Prop() readonly noIcons: boolean = false;
  @Prop() readonly allowThumbnails: boolean = false;
  @Prop() readonly inputAriaDescribedby?: string;
  @Prop() readonly uploadFileRemovedCallback: (file: File) => void = () => undefined;
  @Prop() readonly uploadFileClearedCallback: (file: File) => void = () => undefined;
  @Prop() readonly uploadFileAbortedCallback: (file: File) => void = () => undefined;

  /**
   * Replaced by a new array when files come or go, since Stencil renders on assignment and not on
   * a push.
   */
  @State() private entries: readonly Entry[] = [];
  /**
   * Derived from the limit, the error property and the entries; kept as a field so that
   * updateStates() can tell when the last error goes.
   */
  @State() private hasError = false;

  /** a file that is on the server was deleted from the list */
  @Event() orvoUploadFileRemoved!: EventEmitter<{ file: File }>;
  @Event() orvoUploadFileCleared!: EventEmitter<{ file: File }>;
  @Event() orvoUploadFileAborted!: EventEmitter<{ file: File }>;
  @Event() orvoUploadFileBulkRemoved!: EventEmitter<void>;
  @Event() orvoUploadFileSubmitted!: EventEmitter<{ file: File }>;
  @Event() orvoUploadFileLoadingFinished!: EventEmitter<Outcome>;
  @Event() orvoUploadFileErrorGenerated!: EventEmitter<{ file: File; key: string; error: UploadError }>;
  @Event() orvoUploadAllErrorsCleared!: EventEmitter<void>;

  /**
   * To be called after a change to the list or to an entry's errors. The event comes only on the
   * step from some error to none: with one failed file and one file too many, curing just one of
   * the two raises nothing.
   */
  @Watch('error')
  @Watch('maxNumberOfFiles')
  protected updateStates(): void {
    const hadError = this.hasError;
    this.hasError = this.maxNumberOfFilesPassed || this.error || this.entries.some(({ errors }) => errors.size > 0);
    if (hadError && !this.hasError) this.orvoUploadAllErrorsCleared.emit();
  }

  /**
   * Watchers don't run for initial values, so an error that is set from the start is taken up
   * here.
   */
  componentWillLoad(): void {
    this.updateStates();
  }

  componentDidLoad(): void {
    trackElementUsage(this.host);
  }

  componentDidRender(): void {
    // splice(0) empties the queue before anything runs, so a function runs once, and one that is
    // queued meanwhile waits for the next render.
    for (const run of this.afterRender.splice(0)) run();
  }

  /**
   * Object URLs outlive the element unless they are revoked. The entries forget them too, so a
   * later render would create new ones.
   */
  disconnectedCallback(): void {
    for (const entry of this.entries) this.releaseThumbnail(entry);
  }

  /** With `uploaded` the files are on the server already: they are shown, never sent. */
  @Method()
  async uploadFiles(files: readonly File[], uploaded = false): Promise<void> {
    // Not chosen by the user, so startRow() leaves the focus where it is.
    this.add(files, uploaded, false);
    await this.dropzone?.setFiles(
      this.entries.map(({ file }) => file),
      files.length,
    );
  }

  @Method()
  async getFiles(): Promise<File[]> {
    return this.entries.map(({ file }) => file);
  }

  /** Empties the list; what is still on its way is aborted. */
  @Method()
  async clearFiles(): Promise<void> {
    const { entries } = this;
    // Emptied before the entries are disposed of, so a handler of the aborted event sees the new
    // list, and late errors find no entry.
    this.entries = [];
    for (const entry of entries) this.dispose(entry);
    await this.dropzone?.setFiles([], 0);
    this.updateStates();
  }

  /** The files stay in the list but no longer count as uploaded. Gives back which ones did. */
  @Method()
  async deleteFiles(): Promise<File[]> {
    const uploaded = this.entries.filter((entry) => entry.isUploaded);
    for (const entry of uploaded) {
      entry.isUploaded = false;
      // A file handed over as uploaded was never sent by this element; without the mark,
      // processWaiting() would take it for a waiting one.
      entry.wasSent = true; // still no reason to send it again
    }
    // The entries changed in place, and their rows must swap Delete for Clear.
    forceUpdate(this);
    this.updateStates();
    this.orvoUploadFileBulkRemoved.emit();
    return uploaded.map(({ file }) => file);
  }

  /** An error under a key that the file has already replaces the former one. */
  @Method()
  async addErrorToFile(file: File, key: string, error: UploadError): Promise<Map<string, UploadError> | undefined> {
    const entry = this.entryOf(file);
    if (!entry) return undefined;
    this.attachError(entry, key, error);
    // A row shows its error state only when it isn't in progress.
    entry.isProcessing = false;
    this.updateStates();
    // The entry's own map and not a copy, so errors added later appear in it as well.
    return entry.errors;
  }

  @Method()
  async clearFile(file: File): Promise<void> {
    const entry = this.entryOf(file);
    if (!entry) return;
    // Only a file with errors is reported as cleared. One whose request is running is reported as
    // aborted by dispose(), and one that merely waited is reported by neither.
    const hadErrors = entry.errors.size > 0;
    await this.takeOut(entry);
    // One file fewer may bring the list back within the limit, and then those held back can go.
    if (!this.maxNumberOfFilesPassed) this.processWaiting();
    this.updateStates();
    if (!hadErrors) return;
    this.orvoUploadFileCleared.emit({ file });
    this.uploadFileClearedCallback(file);
  }

  @Listen('orvoDropzoneFileAdded')
  protected takeChosen(event: CustomEvent<{ file: File }>): void {
    // The event bubbles, so a dropzone in the slotted content would be heard here too; only the
    // element's own counts.
    if (event.target === this.dropzone) this.add([event.detail.file], false, true);
  }

  @Listen('orvoUploadFileLoaded')
  protected startRow(event: CustomEvent<HTMLOrvoUploadFileElement>): void {
    // The loaded event may also come from a row that belongs to no entry here, which is then
    // ignored.
    const entry = this.entries.find(({ row }) => row === event.detail);
    if (!entry) return;
    // the input that had the focus can't be used any more
    if (entry.isChosen && this.maxNumberOfFilesReached) void this.dropzone?.focusInnerContent();
    if (entry.isUploaded) return;
    // Above the limit nothing is sent, as the user has yet to decide which files go: with a limit
    // of 2 and three files listed, a row that loads is checked and then waits for clearFile() or
    // delete().
    if (this.maxNumberOfFilesPassed) void this.checkOnly(entry);
    else void this.process(entry);
  }

  /**
   * Infinity makes both comparisons below false when no limit is set.
   */
  private get limit(): number {
    return this.maxNumberOfFiles ?? Infinity;
  }

  /**
   * Reached includes the exact number, passed doesn't: with a limit of 2, two files close the
   * dropzone but are still sent, and a third is an error.
   */
  private get maxNumberOfFilesReached(): boolean {
    return this.entries.length >= this.limit;
  }

  private get maxNumberOfFilesPassed(): boolean {
    return this.entries.length > this.limit;
  }

  /**
   * Compares objects, not names, so two files that are both called a.txt stay apart.
   */
  private entryOf(file: File): Entry | undefined {
    return this.entries.find((entry) => entry.file === file);
  }

  /**
   * Starts nothing by itself; the checks wait until the new rows have loaded.
   */
  private add(files: readonly File[], isUploaded: boolean, isChosen: boolean): void {
    const added = files.map((file) => ({
      file,
      key: uniqueId(this.ownId),
      errors: new Map<string, UploadError>(),
      isUploaded,
      isChosen,
      wasSent: false,
      isProcessing: false,
    }));
    this.entries = [...this.entries, ...added];
    this.updateStates();
  }

  /**
   * Leaves updateStates() to the caller. The event also comes when an error replaces one under the
   * same key.
   */
  private attachError(entry: Entry, key: string, error: UploadError): void {
    entry.errors.set(key, error);
    this.orvoUploadFileErrorGenerated.emit({ file: entry.file, key, error });
    forceUpdate(this);
  }

  /** What the page says of a file that has been cleared meanwhile is of no use. */
  private errorsFor(entry: Entry): AddError {
    return (key, error) => {
      if (!this.entries.includes(entry)) return;
      this.attachError(entry, key, error);
      this.updateStates();
    };
  }

  private show(entry: Entry, isProcessing: boolean): void {
    entry.isProcessing = isProcessing;
    forceUpdate(this);
    this.updateStates();
  }

  /**
   * Goes through all the checks even when the first has failed, so the user learns the reasons at
   * once and not one after another.
   */
  private async checkFile(entry: Entry): Promise<boolean> {
    const { file } = entry;
    const addError = this.errorsFor(entry);
    const tooBig = sizeError(file, this.maxFileSize);
    if (tooBig) addError('fileTooBig', tooBig);
    const wrongType = typeError(file, this.accept);
    if (wrongType) addError('fileTypeForbidden', wrongType);
    try {
      const passes = await this.check(file, addError);
      return passes && !tooBig && !wrongType;
    } catch (error) {
      console.error(error);
      // A check that throws counts as a refusal, but one that can be retried, unlike a wrong size
      // or type.
      addError('upload', failedUpload());
      return false;
    }
  }

  /**
   * Drops the result, as the errors on the entry tell enough. A file without errors is checked
   * again when processWaiting() takes it up.
   */
  private async checkOnly(entry: Entry): Promise<void> {
    this.show(entry, true);
    await this.checkFile(entry);
    this.show(entry, false);
  }

  private async process(entry: Entry): Promise<void> {
    // processWaiting() can pick a file that is still being checked, for it has no errors and
    // wasn't sent. Without this line it would be checked and sent twice.
    if (entry.isProcessing) return;
    this.show(entry, true);
    const passes = await this.checkFile(entry);
    // while the page checked, files may have been added or this one cleared
    if (passes && this.entries.includes(entry) && !this.maxNumberOfFilesPassed) await this.send(entry);
    this.show(entry, false);
  }

  private processWaiting(): void {
    // Without a limit no file is ever held back, as startRow() has started them all.
    if (this.maxNumberOfFiles === undefined) return;
    // Leaves out what is uploaded, what was tried before and what has an error; those with errors
    // need a retry by the user.
    const waiting = this.entries.filter((entry) => !entry.isUploaded && !entry.wasSent && !entry.errors.size);
    for (const entry of waiting) void this.process(entry);
  }

  private async send(entry: Entry): Promise<void> {
    const { file } = entry;
    if (!this.url) return; // the page sends the files by itself
    entry.wasSent = true;
    // Raises the same two events in the same order as a real upload, but without a response, and
    // checkResponse isn't asked.
    if (this.url === mockAddress) {
      this.orvoUploadFileSubmitted.emit({ file });
      entry.isUploaded = true;
      this.orvoUploadFileLoadingFinished.emit({ file });
      return;
    }
    const request = new AbortController();
    // Kept on the entry so that dispose() can abort it when the file is cleared.
    entry.request = request;
    const body = new FormData();
    body.append(this.name, file, file.name);
    this.orvoUploadFileSubmitted.emit({ file });
    const outcome: Outcome = { file };
    try {
      // The page's options may replace the method, but body and signal come after them and win;
      // without this signal, clearing the file couldn't stop the request.
      outcome.response = await fetch(this.url, {
        method: 'POST',
        ...this.fetchOptions,
        body,
        signal: request.signal,
      });
    } catch (error) {
      // Kept instead of thrown, so that checkResponse judges a network failure and a bad status in
      // one place.
      outcome.error = error;
    }
    // dispose() has reported the abort already and the entry has left the list, so neither an
    // error nor a finished event follows.
    if (request.signal.aborted) return;
    // From here on, clearing the file no longer counts as aborting it.
    entry.request = undefined;
    const addError = this.errorsFor(entry);
    try {
      entry.isUploaded = await this.checkResponse(file, outcome.response, outcome.error, addError);
    } catch (error) {
      // A check that throws hasn't set isUploaded, so a first upload gets the general error below.
      console.error(error);
    }
    // a page may say no without a word
    if (!entry.isUploaded && !entry.errors.size) addError('upload', failedUpload());
    // Comes after a failure as well; listeners have to look at the outcome.
    this.orvoUploadFileLoadingFinished.emit(outcome);
  }

  private readonly retry = (entry: Entry) => {
    // Must be empty before the new run, or the old messages would stay beside its result. If these
    // were the last errors, updateStates() reports them as cleared.
    entry.errors.clear();
    this.updateStates();
    // the button that had the focus goes
    this.afterRender.push(() => void moveFocusTo(entry.row?.querySelector<HTMLElement>('orvo-button')));
    // Its first step asks for the render after which the queued focus move runs, so the move has
    // to be queued before.
    void this.process(entry);
  };

  /**
   * Sends no request to the server; the event and the callback tell the page, which can delete the
   * file there.
   */
  private async delete(entry: Entry): Promise<void> {
    await this.takeOut(entry);
    if (!this.maxNumberOfFilesPassed) this.processWaiting();
    this.updateStates();
    this.orvoUploadFileRemoved.emit({ file: entry.file });
    this.uploadFileRemovedCallback(entry.file);
  }

  private async takeOut(entry: Entry): Promise<void> {
    // Read before the entry leaves the list, as its position is needed to find the neighbour: the
    // next row, else the one before, else none.
    const rows = this.entries.map(({ row }) => row);
    const at = this.entries.indexOf(entry);
    const neighbour = rows[at + 1] ?? rows[at - 1];
    this.entries = this.entries.filter((other) => other !== entry);
    this.dispose(entry);
    // Waits until the row is gone from the page, so that the focus lands on something that
    // remains; with no neighbour it is the input.
    this.afterRender.push(() => {
      const next =
        neighbour?.querySelector<HTMLElement>('orvo-button[slot="action"]:not([hidden])') ??
        this.dropzone?.querySelector<HTMLElement>('input');
      if (next instanceof HTMLInputElement) next.focus({ preventScroll: true });
      else void moveFocusTo(next);
    });
    await this.dropzone?.removeFile(entry.file);
  }

  /**
   * Leaves the list alone; callers take the entry out first, so the abort handlers find it gone.
   */
  private dispose(entry: Entry): void {
    this.releaseThumbnail(entry);
    if (!entry.request) return;
    entry.request.abort();
    this.orvoUploadFileAborted.emit({ file: entry.file });
    this.uploadFileAbortedCallback(entry.file);
  }

  private thumbnailOf(entry: Entry): string | undefined {
    if (!this.allowThumbnails || !entry.file.type.includes('image')) return undefined;
    // Created once for an entry. A new one at each render would leave the former without anyone to
    // revoke it.
    return (entry.thumbnail ??= URL.createObjectURL(entry.file));
  }

  private releaseThumbnail(entry: Entry): void {
    if (entry.thumbnail) URL.revokeObjectURL(entry.thumbnail);
    entry.thumbnail = undefined;
  }

  private renderAction(id: string, kind: 'RETRY' | 'DELETE' | 'CLEAR', icon: string, entry: Entry, act: () => void) {
    const words = { RETRY: 'Retry', DELETE: 'Delete', CLEAR: 'Clear' }[kind];
    const file = entry.file.name;
    return (
      <orvo-button
        key={kind}
        slot="action"
        id={`${id}-${kind.toLowerCase()}`}
        iconOnly
        emphasis="low"
        size="large"
        parentIcon={icon}
        disabled={this.disabled}
        aria-label={text(`UPLOAD.${kind}.a11y`, `${words}: ${file}`, { file })}
        tooltipText={text(`UPLOAD.${kind}.message`, words)}
        onClick={act}
      ></orvo-button>
    );
  }

  private renderRow(entry: Entry, index: number) {
    const { file, errors, isProcessing } = entry;
    // Follows the position, so it shifts when an earlier row goes, unlike the entry's key.
    const id = `${this.ownId}-${index}`;
    // One error that forbids a retry is enough to hide the button, and an absent flag allows it.
    // The size is asked first because every() is true for an empty list.
    const canRetry = errors.size > 0 && [...errors.values()].every(({ allowRetry }) => allowRetry !== false);
    return (
      <orvo-upload-file
        key={entry.key}
        id={id}
        role="listitem"
        ref={(row) => (entry.row = row)}
        fileName={file.name}
        fileSize={file.size}
        fileType={file.type}
        thumbnailUrl={this.thumbnailOf(entry)}
        noIcon={this.noIcons}
        disabled={this.disabled}
        progressMessage={text('UPLOAD.FILE_PROGRESSING.message', 'Progressing!')}
        progress={isProcessing}
        error={errors.size > 0 && !isProcessing}
      >
        {canRetry && !isProcessing && this.renderAction(id, 'RETRY', 'refresh', entry, () => this.retry(entry))}
        {entry.isUploaded
          ? this.renderAction(id, 'DELETE', 'delete', entry, () => void this.delete(entry))
          : this.renderAction(id, 'CLEAR', 'close', entry, () => void this.clearFile(file))}
        {[...errors].map(([key, { message }]) => (
          <orvo-assistive-message key={key} id={`${id}-${key}-error`} type="error">
            {message}
          </orvo-assistive-message>
        ))}
      </orvo-upload-file>
    );
  }

  render() {
    // The fallback 0 never shows, since the message that uses it needs a limit to be passed.
    const count = this.maxNumberOfFiles ?? 0;
    return (
      <Host role="group" class={{ 'orvo-has-error': this.hasError }}>
        <div class={{ 'orvo-upload': true, 'orvo-upload-error': this.error || this.maxNumberOfFilesPassed }}>
          <orvo-dropzone
            ref={(dropzone) => (this.dropzone = dropzone)}
            largeHeight={this.largeHeight}
            disabled={this.disabled}
            name={this.name}
            icon={this.icon}
            accept={this.accept}
            inputAriaDescribedby={this.inputAriaDescribedby}
            multiple={this.limit > 1}
            readOnly={this.maxNumberOfFilesReached}
            readOnlyMessage={text(
              'UPLOAD.MAX_NUMBER_OF_FILES_REACHED.message',
              'You have reached the maximum number of files',
            )}
          ></orvo-dropzone>
          <slot></slot>
          {this.entries.length > 0 && (
            <div class="files" role="list">
              {this.entries.map((entry, index) => this.renderRow(entry, index))}
            </div>
          )}
        </div>
        {this.maxNumberOfFilesPassed && (
          <orvo-assistive-message type="error">
            {text('UPLOAD.MAX_NUMBER_OF_FILES_PASSED.message', `You can only select up to ${count} files.`, { count })}
          </orvo-assistive-message>
        )}
        <slot name="assistive"></slot>
      </Host>
    );
  }
}
