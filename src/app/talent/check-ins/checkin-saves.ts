import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of, switchMap, tap } from 'rxjs';
import { Outcome } from '../../core/changes/change';
import { Changes } from '../../core/changes/changes.service';
import { toMillis, parseInstant } from '../../core/dates/instant';
import { isUnanswered } from '../../core/http/retry-with-backoff';
import { CheckIn, CheckInChange, CheckInSaveResult, CheckInTopic } from './check-in.model';
import { CHECKIN_SAVE, CheckinsService } from './checkins.service';

/**
 * The saves of one meeting. Each builds on the one before. Where nobody knows what became of that, the service is asked
 * first: a lost answer makes no second meeting, and the user's own save is no conflict.
 */
@Injectable()
export class CheckinSaves {
  private readonly changes = inject(Changes);
  private readonly checkins = inject(CheckinsService);

  /** The version on which the next save builds. */
  private lastSuccessUpdateResponse?: CheckInSaveResult;
  private unanswered?: CheckInChange;
  private copiedFrom?: CheckIn['id'];

  /** A meeting as it was read, or a new one that isn't the one from which it was copied. */
  begin(copiedFrom?: CheckIn['id']): void {
    this.lastSuccessUpdateResponse = this.unanswered = undefined;
    this.copiedFrom = copiedFrom;
  }

  /** The form itself tells how it ends. `autosave`: while the user writes, no list needs to follow. */
  save(checkin: CheckInChange, autosave: boolean): Observable<Outcome<CheckInSaveResult>> {
    let isSent = false;
    return this.changes.run(CHECKIN_SAVE, checkin, {
      send: () =>
        defer(() => this.findSaved()).pipe(
          switchMap(() => {
            isSent = true;
            return this.send(checkin);
          }),
        ),
      findSaved: () => (isSent ? this.findSaved() : of(null)),
      lookAt: 'mobile.perf.checkins.oneOnOneMeetings',
      loadAnew: () => (autosave ? undefined : this.checkins.loadListsAnew()),
    });
  }

  private send(checkin: CheckInChange): Observable<CheckInSaveResult> {
    const { id, updatedAt } = this.lastSuccessUpdateResponse ?? {};
    const sent = id ? { ...checkin, id, updatedAtOrBefore: updatedAt } : checkin;
    this.unanswered = sent;
    return (sent.id ? this.checkins.updateCheckin(sent) : this.checkins.createCheckin(sent)).pipe(
      map((saved) => {
        if (saved?.id) return saved;
        throw new Error('A save that names no meeting');
      }),
      tap({
        next: (saved) => this.know(saved),
        error: (error: unknown) => {
          if (!isUnanswered(error)) this.unanswered = undefined;
        },
      }),
    );
  }

  /** What the last save has left, if its answer got lost; null when it never arrived. */
  private findSaved(): Observable<CheckInSaveResult | null> {
    const sent = this.unanswered;
    if (!sent) return of(null);
    const found$ = sent.id ? this.checkins.getCheckin(sent.id) : this.findCreated(sent);
    return found$.pipe(
      switchMap((found) => (found && holds(found, sent) ? this.reserve(found) : of(null))),
      tap((saved) => this.know(saved)),
    );
  }

  private findCreated(sent: CheckInChange): Observable<CheckIn | undefined> {
    const [me, participant] = sent.participants;
    return this.checkins
      .getNewestWith(participant)
      .pipe(
        map((meetings) =>
          meetings.find(
            (meeting) => meeting.createdBy === me && meeting.id !== this.copiedFrom && holds(meeting, sent),
          ),
        ),
      );
  }

  private reserve({ id, createdAt, updatedAt }: CheckIn): Observable<CheckInSaveResult> {
    return this.checkins
      .obtainLockForCheckin(id!)
      .pipe(map((lock): CheckInSaveResult => ({ ...lock, id: id!, createdAt, updatedAt })));
  }

  private know(saved: CheckInSaveResult | null): void {
    this.unanswered = undefined;
    this.lastSuccessUpdateResponse = saved ?? this.lastSuccessUpdateResponse;
  }
}

const millisOf = (text: string | null | undefined) => {
  const instant = text ? parseInstant(text) : null;
  return instant && toMillis(instant);
};
/** Services may trim texts, and write moments in their own way. */
const contentOf = ({ title, schedule, topics }: Pick<CheckIn, 'title' | 'schedule' | 'topics'>): string =>
  JSON.stringify([
    title?.trim() ?? '',
    millisOf(schedule?.startAt),
    (topics ?? []).map((topic: CheckInTopic) => [topic.title?.trim() ?? '', topic.notes?.trim() ?? '']),
  ]);
const holds = (found: CheckIn, sent: CheckInChange): boolean => contentOf(found) === contentOf(sent);
