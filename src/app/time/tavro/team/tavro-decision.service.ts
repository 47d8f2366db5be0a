import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { AuthDataService } from '../../../core/session/session';
import { TeamTimeOffDecisions } from '../../shared/products/time-off-views';
import { ApproveTimeOffRequests, DenyTimeOffRequests, TavroDecision, selectIsDeciding } from './tavro-team.state';

type DecidedRequests = Omit<TavroDecision, 'comment'>;
const noComment = { of: '', comment: '' };

/** Asks for the comment that goes with a decision, then sends it. */
@Injectable({ providedIn: 'root' })
export class TavroDecisionService implements TeamTimeOffDecisions<DecidedRequests> {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly changes = inject(Changes);
  /** What was written to a decision that hasn't gone through. */
  private unsent = noComment;
  private readonly isDeciding = this.store.selectSignal(selectIsDeciding);

  constructor() {
    // nobody reads what the last user wrote
    inject(AuthDataService)
      .onLogout()
      .subscribe(() => (this.unsent = noComment));
  }

  /** Gives whether it is through. */
  async decide(isApproval: boolean, { requestIds, isFromModal }: DecidedRequests): Promise<boolean> {
    if (this.isDeciding()) return false;
    const answer = isApproval ? 'mobile.time.teamTimeOff.approve' : 'mobile.time.teamTimeOff.deny';
    const comment = await this.alerts.askForText(
      { header: answer, message: 'mobile.time.teamTimeOff.commentQuestion' },
      { cancel: 'pellix.Cancel', confirm: answer },
      'mobile.time.timeoff.comments',
      this.unsent.of === requestIds.join() ? this.unsent.comment : '',
    );
    if (comment === undefined || this.isDeciding()) return false;
    const decide = isApproval ? ApproveTimeOffRequests : DenyTimeOffRequests;
    this.unsent = { of: requestIds.join(), comment };
    const outcome$ = this.changes.dispatch(decide({ payload: { requestIds, comment, isFromModal } }));
    const outcome = await firstValueFrom(outcome$, { defaultValue: null });
    const isThrough = outcome?.kind === 'saved';
    if (isThrough) this.unsent = noComment;
    return isThrough;
  }
}
