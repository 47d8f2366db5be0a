/** The tabs of the inbox, in their order. */
export enum InboxStatus {
  Todo = 'Todo',
  Waiting = 'Waiting',
  Done = 'Done',
}

export interface Links {
  /** The item's address on the gateway: by it the app knows the item everywhere. */
  readonly _links: { readonly self: { readonly href: string } };
}

/** Something that waits for a decision or a look, as the inbox lists it. */
export interface InboxItem extends Links {
  readonly source?: string;
  /** Whom it is about. */
  readonly eeid?: string;
  readonly employeeName?: string;
  readonly description?: string;
  readonly modified?: string;
  /** What a message to many people brings. */
  readonly additionalProperties?: {
    readonly subject?: string;
    readonly body?: string;
    readonly acknowledgementRequested?: boolean;
    readonly acknowledged?: boolean;
    readonly dismissed?: boolean;
  };
  /** What the page of another product needs to open it. */
  readonly payload?: { readonly id?: string | number } & Readonly<Record<string, unknown>>;
}

/** Something that can be done with an item. */
export interface InboxAction extends Partial<Links> {
  readonly code: string;
  /** As the server calls it. */
  readonly name: string;
  readonly source?: string;
  /** One that only the workforce product's own form can carry out. */
  readonly custom?: boolean;
  readonly commentRequired?: boolean;
  /** Stands above the question in place of the usual title. */
  readonly confirmTitle?: string;
}

export interface InboxApprover {
  readonly name: string;
  readonly employeeId?: string | null;
}
/** A step that the request has gone through. */
export interface InboxHistoryEntry {
  readonly action: Pick<InboxAction, 'code' | 'name'>;
  readonly date: string;
  readonly name: string;
  readonly comments?: string | null;
  readonly eeid?: string | null;
}
/** One field of the employee's data, before and after. */
export interface InboxChange {
  readonly id: string;
  readonly name: string;
  readonly type?: string;
  readonly status?: string;
  readonly oldValue?: string | null;
  readonly newValue?: string | null;
}

/** All there is to say of a request before it is decided. */
export interface InboxItemDetails extends Links {
  readonly actions?: readonly InboxAction[];
  readonly forEmployeeId?: string | null;
  readonly forEmployeeName?: string;
  readonly byEmployeeId?: string | null;
  readonly byEmployeeName?: string;
  readonly description?: string;
  readonly initiatorComments?: string | null;
  readonly warnings?: readonly { readonly name: string; readonly description: string }[];
  readonly currentApprovers?: readonly InboxApprover[];
  readonly history?: readonly InboxHistoryEntry[];
  readonly changeGroups?: readonly { readonly name: string; readonly changes: readonly InboxChange[] }[];
  readonly jobCode?: string;
  readonly jobViewType?: string;
  readonly jobId?: string;
}

/** The address of an item as it stands in a page's query, where it is encoded as a whole. Anything else leads nowhere. */
export function itemHrefIn(query: unknown): string | null {
  if (typeof query !== 'string' || !query) return null;
  try {
    return decodeURIComponent(query);
  } catch {
    return null;
  }
}
