/*
 * Reads one unified inbox item by its address and sends the user's decision on it to the gateway.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { InboxApiService } from '../../core/changes/inbox-api.service';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { UnifiedInboxItemDetails } from './unified.state';

@Injectable({ providedIn: 'root' })
export class UnifiedInboxApiService {
  private readonly inbox = inject(InboxApiService);
  private readonly gateway = inject(GatewayRequest);

  getUnifiedInboxItemDetails(selfHref: string): Observable<UnifiedInboxItemDetails> {
    // The check tells whether an answer has the expected shape: it must carry an array of
    // sections, since shownSections filters it without a further test.
    return this.inbox.read<UnifiedInboxItemDetails>(selfHref, ({ sections }) => Array.isArray(sections));
  }

  /**
   * The path takes originalReferenceId, not the selfHref by which the item is read.
   */
  performUnifiedInboxApiAction(item: UnifiedInboxItemDetails, code: string): Observable<unknown> {
    return this.gateway.post(
      gatewayPath`/api/v1/inbox/items/unified-inbox-action/${item.originalReferenceId}`,
      { code },
      { headers: { 'Content-Type': 'application/json' } },
    );
  }
}
