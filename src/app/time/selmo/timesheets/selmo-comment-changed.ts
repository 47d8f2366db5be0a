import { Refusal } from '../../../core/http/retry-with-backoff';

/** Somebody else has changed the comment of the day since the user saw it: nothing was sent. */
export class SelmoCommentChanged extends Refusal {
  constructor(
    words: string,
    /** What it says now. */
    readonly comment: string,
  ) {
    super('The comment was changed', words);
  }
}
