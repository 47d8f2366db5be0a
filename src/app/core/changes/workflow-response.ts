/** How a server answers a change that the company may want to approve first. */
export enum WorkflowStatus {
  Applied = 'Applied',
  Pending = 'Pending',
  /** Nothing has happened yet: the user names who approves, and the change is sent again. */
  ApproversRequired = 'ApproversRequired',
  Fail = 'Fail',
}

/** Comes from the server and goes back to it as it is. */
export interface Approver {
  readonly eeid: string;
  readonly name: string;
}

export interface WorkflowResponse {
  readonly status?: WorkflowStatus;
  readonly messages?: readonly string[];
  /** Who can be named, with `ApproversRequired`. */
  readonly approvers?: readonly Approver[];
}

/** It is saved, but not in force: nothing shows it yet. */
export const waitsForApproval = (answer: unknown): boolean =>
  (answer as WorkflowResponse | null | undefined)?.status === WorkflowStatus.Pending;

/** What has become of a change. */
export type ChangeOutcome =
  | { readonly kind: 'success' }
  | { readonly kind: 'pending' }
  | { readonly kind: 'failure'; readonly error: unknown }
  /** The user named no approver: nothing was changed, and nothing went wrong. */
  | { readonly kind: 'withdrawn' };
