import { Injectable, inject } from '@angular/core';
import { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { Observable, map } from 'rxjs';
import { PerformanceGraphQLClient } from '../performance/performance-graphql.client';
import {
  CHECK_IN,
  CREATE_CHECK_IN,
  DELETE_CHECK_IN,
  DELETE_LOCK,
  EMAIL_NOTES,
  GET_LOCK,
  UPDATE_CHECK_IN,
  UPDATE_LOCK,
} from './check-in.documents';
import { CheckIn, CheckInChange, CheckInLock, CheckInSaveResult } from './check-in.model';

/** The lists that show check-ins: those on the screen follow what is changed. */
const LISTS = ['checkIns', 'myCheckIns'];

/** Check-ins one by one. Their lists are live queries of the pages. */
@Injectable({ providedIn: 'root' })
export class CheckinsService {
  private readonly client = inject(PerformanceGraphQLClient);

  /** As it is now: whoever edits it must begin with the newest. */
  getCheckin(id: string): Observable<CheckIn> {
    return this.ask(CHECK_IN, { id }).pipe(map(({ checkIn }) => checkIn));
  }

  /** `refetch`: the lists on the screen ask again. */
  createCheckin(checkin: CheckInChange, refetch = true): Observable<CheckInSaveResult> {
    return this.change(CREATE_CHECK_IN, checkin, refetch).pipe(map((data) => data.createCheckInV2));
  }
  updateCheckin(checkin: CheckInChange, refetch = true): Observable<CheckInSaveResult> {
    return this.change(UPDATE_CHECK_IN, checkin, refetch).pipe(map((data) => data.updateCheckInV2));
  }
  deleteCheckin(id: string): Observable<string | undefined> {
    return this.change(DELETE_CHECK_IN, { id }, true).pipe(map((data) => data.deleteCheckIn?.id));
  }

  getLockMetaDataForCheckin(checkinId: string): Observable<CheckInLock | null | undefined> {
    return this.ask(GET_LOCK, { checkinId }).pipe(map(({ getCheckinLock }) => getCheckinLock));
  }
  obtainLockForCheckin(checkinId: string): Observable<CheckInLock | null | undefined> {
    return this.change(UPDATE_LOCK, { checkinId }, false).pipe(map((data) => data.updateCheckinLock));
  }
  releaseLockForCheckin(checkinId: string): Observable<string | undefined> {
    return this.change(DELETE_LOCK, { checkinId }, false).pipe(map((data) => data.deleteCheckinLock?.id));
  }

  /** Sends the notes of the meeting to the other person, with a word of the user's. */
  emailNotes(id: string, subjectId: string, note: string): Observable<string | undefined> {
    return this.change(EMAIL_NOTES, { id, subjectId, note }, false).pipe(map((data) => data.checkInsEmail?.messageId));
  }

  private ask<Data, Variables extends OperationVariables>(
    query: TypedDocumentNode<Data, Variables>,
    variables: Variables,
  ): Observable<Data> {
    return this.client.query({ query, variables, fetchPolicy: 'no-cache' }).pipe(map(({ data }) => data as Data));
  }

  private change<Data, Variables extends OperationVariables>(
    mutation: TypedDocumentNode<Data, Variables>,
    variables: Variables,
    refetch: boolean,
  ): Observable<Data> {
    const refetchQueries = refetch ? LISTS : [];
    return this.client.mutate({ mutation, variables, refetchQueries }).pipe(map(({ data }) => data as Data));
  }
}
