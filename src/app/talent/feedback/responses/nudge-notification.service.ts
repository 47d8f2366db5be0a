import { Injectable, inject } from '@angular/core';
import { gql } from 'apollo-angular';
import { Observable, catchError, map, of, switchMap } from 'rxjs';
import { RuntimeAppConfigService } from '../../../core/configuration/runtime-app-config.service';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';

const CLIENT_ID = 'performance-app';
const TEMPLATE_NAME = 'nudge.vtl';
const SUB_TEMPLATE = 'noteIncluded';

interface Sent {
  readonly messageId?: string | null;
}
interface NotificationRequest {
  readonly clientId: string;
  readonly recipientId: string;
  readonly recipientEmail?: string;
  readonly senderEmail: string | null;
  readonly templateName: string;
  readonly subTemplate: string;
  readonly emailParams: Readonly<Record<'senderFullName' | 'note' | 'buttonURL', string>>;
}
const NOTIFY = gql<{ createN10nRequest?: Sent | null }, NotificationRequest>`
  mutation createN10nRequest(
    $clientId: String!
    $recipientId: String!
    $recipientEmail: String
    $senderEmail: String
    $templateName: String!
    $subTemplate: String!
    $emailParams: JSON!
  ) {
    createN10nRequest(
      clientId: $clientId
      recipientId: $recipientId
      recipientEmail: $recipientEmail
      senderEmail: $senderEmail
      templateName: $templateName
      subTemplate: $subTemplate
      emailParams: $emailParams
    ) {
      messageId
    }
  }
`;
const NUDGE_ANONYMOUSLY = gql<{ anonymousNudgeResponse?: Sent | null }, { feedbackId: string }>`
  mutation anonymousNudge($feedbackId: String!) {
    anonymousNudgeResponse(feedbackId: $feedbackId) {
      messageId
    }
  }
`;

export interface Nudge {
  readonly recipientEmail?: string;
  readonly recipientId: string;
  readonly note: string;
  readonly senderFullName: string;
  readonly buttonURL: string;
}

/** Reminds people of an answer that they owe. Never fails: null says that it wasn't sent. */
@Injectable({ providedIn: 'root' })
export class NudgeNotificationService {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly config = inject(RuntimeAppConfigService);

  sendNudgeNotification({ recipientEmail, recipientId, ...emailParams }: Nudge): Observable<Sent | null> {
    const request = (senderEmail: string | null): NotificationRequest => ({
      clientId: CLIENT_ID,
      recipientId,
      ...(recipientEmail && { recipientEmail }),
      senderEmail,
      templateName: TEMPLATE_NAME,
      subTemplate: SUB_TEMPLATE,
      emailParams,
    });
    return this.config.get('nudgeMailbox').pipe(
      switchMap((mailbox) => this.client.mutate({ mutation: NOTIFY, variables: request(mailbox) })),
      map(({ data }) => data?.createN10nRequest ?? {}),
      catchError(() => of(null)),
    );
  }

  /** The service knows who hasn't answered yet; nobody else does. */
  sendAnonymousNudgeNotification(feedbackId: string): Observable<Sent | null> {
    return this.client.mutate({ mutation: NUDGE_ANONYMOUSLY, variables: { feedbackId } }).pipe(
      map(({ data }) => data?.anonymousNudgeResponse ?? null),
      catchError(() => of(null)),
    );
  }
}
