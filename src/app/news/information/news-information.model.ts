/** What can be done with an item. All others are only read. */
export enum NewsInfoDataType {
  FILE = 'FILE',
  LINK = 'LINK',
  EMAIL = 'EMAIL',
}

export interface NewsInfoItem {
  readonly contentId: number;
  readonly title: string;
  /** Markup. */
  readonly text?: string | null;
  /** The same without markup, for lists and cards. */
  readonly words?: string;
  /** Where the server keeps the picture. */
  readonly thumbnailUrl?: string | null;
  readonly dataType?: string | null;
  /** The address of a link or a mail; of a file, its name and its reference on the server. */
  readonly url?: string | null;
}

export interface NewsContentBox {
  readonly id: number;
  readonly title: string;
}

export interface NewsInfoSummarySection {
  readonly contentBox: NewsContentBox;
  /** The newest ones. */
  readonly content: readonly NewsInfoItem[];
}

export interface NewsInfoFile {
  readonly contentId: number;
  readonly contentType: string | null;
  readonly contentLength: string | null;
  readonly fileName: string;
  readonly data: ArrayBuffer;
}

/** Fetching it, keeping it on the device, or opening it there. */
export enum NewsInfoFileErrorType {
  downloadError = 'downloadError',
  storageError = 'storageError',
  fileSupportError = 'fileSupportError',
}

/** A file of an item: its attachment, or one that its text names by a path. */
export interface NewsInfoFileKey {
  readonly contentId: number;
  readonly path?: string;
}

/** So many items of a box stand on the hub; a box with as many has perhaps more. */
export const maxSummaryItemsCount = 6;
