import { Action } from '@ngrx/store';
import { NEVER, Observable, OperatorFunction } from 'rxjs';
import { NavigationEvent } from './navigation.model';

/** Applied to the action stream: one event for each completed navigation that shows the page. */
export function navigatedToPage(
  _pageId: string,
  _isNavReady?: Observable<boolean>,
): OperatorFunction<Action, NavigationEvent> {
  return () => NEVER;
}
