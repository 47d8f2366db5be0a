/*
 * Reads a broadcast and posts the user's decision on it, both through the general inbox API,
 * adding the checks particular to broadcasts.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, tap, throwError } from 'rxjs';
import { InboxApiService } from '../../core/changes/inbox-api.service';
import { InboxAction } from '../../core/changes/inbox-item';
import { Refusal } from '../../core/http/retry-with-backoff';
import { LoggerService } from '../../core/logging/logger.service';
import { CommunityBroadcastItem } from './broadcast.state';

const CALLER = 'PXInboxApiService: submitCommunityBroadcastAction:';

@Injectable({ providedIn: 'root' })
export class PXInboxApiService {
  private readonly inbox = inject(InboxApiService);
  private readonly logger = inject(LoggerService);

  /**
   * The second argument describes a usable answer: one whose `subject` is a string.
   */
  getCommunityBroadcastItemDetails(selfHref: string): Observable<CommunityBroadcastItem> {
    return this.inbox.read<CommunityBroadcastItem>(selfHref, ({ subject }) => typeof subject === 'string');
  }

  /**
   * A missing address comes back as a failing observable and not as a throw, so the caller handles
   * it like any refused request. The body of a successful answer is dropped.
   */
  submitCommunityBroadcastAction({ _links }: InboxAction): Observable<void> {
    const address = _links?.self.href;
    if (!address) return throwError(() => new Refusal(`${CALLER} action missing self href`));
    return this.inbox.post(address, null).pipe(
      tap(() => this.logger.debug(`${CALLER} success submitting action`)),
      map(() => undefined),
    );
  }
}
