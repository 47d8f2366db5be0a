import { Observable } from 'rxjs';

/** What the date bar needs of the team schedule that it stands above. */
export abstract class WfmDateBarHelper {
  /** The team schedule's day in view, counted from the first on the date bar. */
  abstract getDateBarFocus(): Observable<number>;
  /** Nothing while no schedule is on show. */
  abstract getCurrentTeamScheduleDays(): Observable<readonly unknown[] | null>;
  abstract loadWfmTeamScheduleDateBarFocusUpdate(focus: number): void;
}
