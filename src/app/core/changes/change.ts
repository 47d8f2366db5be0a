import { Action } from '@ngrx/store';
import { Observable, catchError, map, of } from 'rxjs';
import { LocalizedString } from '../text/localized-string';
import { InboxItemRef } from './inbox-item.actions';
import { Approver } from './workflow-response';

/** The key of a text, or a text that is ready: the server's own words, or one that was put together. */
export type Words = string | LocalizedString;

/**
 * A change that the user makes on a server, as its area describes it. `Changes` does the rest, the same way everywhere:
 * it sends once, tells what became of it and loads anew what was changed.
 */
export interface Change<Answer = unknown> {
  /**
   * Makes the request. It is called at once, but may be sent later, behind others: what it is about (company, person) is
   * read here, not when it is sent. Names the approvers, where `mayNeedApproval`.
   */
  readonly send: (approvers: readonly Approver[]) => Observable<Answer>;
  /** The company may want to approve it first: the answer is that of a workflow. */
  readonly mayNeedApproval?: true;
  /** Where a record is due: whether this is one. Any other success of a server is no answer. */
  readonly isAnswer?: (answer: Answer) => boolean;
  /** Absent where the page itself shows that it is done; null where it does so for whoever is still there. */
  readonly saved?: Words | ((answer: Answer) => Words | null);
  /** What the server has to say about a change that it has made. */
  readonly warnings?: (answer: Answer) => readonly string[];
  /**
   * Stands in where the server says nothing that a user could read. A function chooses by itself; null: its page tells.
   * Absent where the form tells of every failure, as it does of what is saved while the user writes.
   */
  readonly refused?: Words | ((error: unknown) => Words | null);
  /**
   * After a lost answer: where the user sees whether it was saved. The key of that page's or section's title; where no page
   * shows it, that of a whole sentence.
   */
  readonly lookAt: string | { readonly sentence: string };
  /** Begins it once more, from the message that nothing was done: for what no page offers any longer. */
  readonly tryAgain?: Action;
  /** Everything that shows what was changed. Also done after a lost answer, when nothing may have changed. */
  readonly loadAnew: (became: Outcome['kind']) => readonly Action[] | void;
  /**
   * It decides on what waits in the inbox: the item there, or true where the page doesn't know it. The inbox's lists and
   * its badge follow. Refused, it is loaded anew as well: mostly somebody else was quicker.
   */
  readonly decides?: InboxItemRef | true;
  /**
   * Others change the same: refused, it is loaded anew as well, for mostly somebody was quicker. Where the server's status
   * says that (gone, in conflict), any change is.
   */
  readonly isContested?: true;
  /**
   * Changes with the same name are sent one after the other. Those that begin with the same action are always. It names the
   * record where the user's action doesn't: else the same change to the next one passes for a second tap.
   */
  readonly inTurnWith?: string;
  /** Whom it is for (a company), where neither the user's action nor the page's address says so: no second tap either. */
  readonly about?: string | null;
  /** After a lost answer, for what is saved by itself: reads the record, and gives it if it holds what was sent. */
  readonly findSaved?: () => Observable<Answer | null>;
  /** What the log calls its failures, where the name of its action doesn't do. */
  readonly logged?: string;
  /** For reducers that follow it by actions. Also when it waits for approval. */
  readonly onSaved?: (answer: Answer) => Action | readonly Action[];
  /** However else it has ended: refused, unanswered (`isUnanswered`), offline or withdrawn. */
  readonly onFailed?: (error: unknown) => Action;
}

/** For `findSaved` of a deletion, whose page would go on showing what has gone. */
export const findGone = (record$: Observable<unknown>): Observable<object | null> =>
  record$.pipe(
    map(() => null),
    catchError(({ status }: { readonly status?: unknown }) => of(status === 404 ? {} : null)),
  );

/** What has become of a change. */
export type Outcome<Answer = unknown> =
  | { readonly kind: 'saved'; readonly answer: Answer }
  /** Somebody has to approve it. */
  | { readonly kind: 'pending'; readonly answer: Answer }
  | { readonly kind: 'refused'; readonly error: unknown }
  /** Nobody knows whether it was saved. */
  | { readonly kind: 'unanswered'; readonly error: unknown }
  /** Nothing was sent. */
  | { readonly kind: 'offline' }
  /** The user named no approver, or there was nothing to change: nothing was sent, and nothing went wrong. */
  | { readonly kind: 'withdrawn' };
