import { Injectable, inject } from '@angular/core';
import { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { Observable, map } from 'rxjs';
import { Change } from '../../core/changes/change';
import { PerformanceGraphQLClient } from '../performance/performance-graphql.client';
import {
  CHECK_IN,
  CHECK_INS,
  CREATE_CHECK_IN,
  DELETE_CHECK_IN,
  DELETE_LOCK,
  EMAIL_NOTES,
  GET_LOCK,
  UPDATE_CHECK_IN,
  UPDATE_LOCK,
} from './check-in.documents';
import { CheckIn, CheckInChange, CheckInLock, CheckInSaveResult } from './check-in.model';

/** The name of the change, for pages on which the same meeting can be opened meanwhile. */
export const CHECKIN_SAVE = 'Check-in: save';
/** As many as two people have in two years. */
const NEWEST = 100;

/** Check-ins one by one. Their lists are live queries of the pages. */
@Injectable({ providedIn: 'root' })
export class CheckinsService {
  private readonly client = inject(PerformanceGraphQLClient);

  /** As it is now: whoever edits it must begin with the newest. */
  getCheckin(id: string): Observable<CheckIn> {
    return this.ask(CHECK_IN, { id }).pipe(map(({ checkIn }) => checkIn));
  }

  getNewestWith(participant: string): Observable<readonly CheckIn[]> {
    return this.ask(CHECK_INS, { participant, size: NEWEST }).pipe(
      map(({ checkIns }) => checkIns?._embedded?.checkInList ?? []),
    );
  }

  createCheckin(checkin: CheckInChange): Observable<CheckInSaveResult | undefined> {
    return this.change(CREATE_CHECK_IN, checkin).pipe(map((data) => data?.createCheckInV2));
  }
  updateCheckin(checkin: CheckInChange): Observable<CheckInSaveResult | undefined> {
    return this.change(UPDATE_CHECK_IN, checkin).pipe(map((data) => data?.updateCheckInV2));
  }
  deleteCheckin(id: string): Observable<string | undefined> {
    return this.change(DELETE_CHECK_IN, { id }).pipe(map((data) => data?.deleteCheckIn?.id));
  }
  deletion(id: string): Change<string | undefined> {
    return {
      send: () => this.deleteCheckin(id),
      isAnswer: Boolean,
      refused: 'mobile.core.error',
      lookAt: 'mobile.perf.checkins.oneOnOneMeetings',
      loadAnew: () => this.loadListsAnew(),
    };
  }
  /** The lists that show check-ins, on every page that is open. */
  loadListsAnew(): void {
    this.client.askAnew('checkIns', 'myCheckIns');
  }

  getLockMetaDataForCheckin(checkinId: string): Observable<CheckInLock | null | undefined> {
    return this.ask(GET_LOCK, { checkinId }).pipe(map(({ getCheckinLock }) => getCheckinLock));
  }
  obtainLockForCheckin(checkinId: string): Observable<CheckInLock | null | undefined> {
    return this.change(UPDATE_LOCK, { checkinId }).pipe(map((data) => data?.updateCheckinLock));
  }
  releaseLockForCheckin(checkinId: string): Observable<string | undefined> {
    return this.change(DELETE_LOCK, { checkinId }).pipe(map((data) => data?.deleteCheckinLock?.id));
  }

  /** Sends the notes of the meeting to the other person, with a word of the user's. Who asked for it tells how it ends. */
  emailNotes(id: string, subjectId: string, note: string): Change<string | undefined> {
    return {
      send: () => this.change(EMAIL_NOTES, { id, subjectId, note }).pipe(map((data) => data?.checkInsEmail?.messageId)),
      lookAt: 'mobile.perf.checkins.oneOnOneMeetings',
      loadAnew: () => undefined,
    };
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
  ): Observable<Data | undefined> {
    return this.client.mutate({ mutation, variables }).pipe(map(({ data }) => data));
  }
}
