import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';

@Injectable({ providedIn: 'root' })
export class FeedbackApiService {
  private readonly gateway = inject(GatewayRequest);

  /** Fails with the error as it came. */
  submitFeedback(body: Readonly<Record<string, unknown>>): Observable<unknown> {
    return this.gateway.post(gatewayPath`api/v1/feedback/submit`, body, { keepError: true });
  }
}
