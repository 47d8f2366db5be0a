import { createAction, createActionGroup, emptyProps, props } from '@ngrx/store';
import { NavigationOptions, RedirectTarget, RouterState } from './navigation.model';

type QueryParams = NonNullable<NavigationOptions['queryParams']>;
interface PageToOpen {
  readonly pageId: string;
  readonly options?: NavigationOptions;
}

/** Only the navigation layer handles these; features call `NavigationService`. */
export const navigationActions = createActionGroup({
  source: 'Navigation',
  events: {
    /** Leaves the decision how to go back to the navigation layer; the page id is for a page without one beneath it. */
    Back: props<{ payload: PageToOpen }>(),
    /** The browser's last entry is the page beneath. */
    'History Back': emptyProps(),
    'Explicitly Back': props<{ payload: PageToOpen }>(),
    'Set Root Page': props<{ payload: PageToOpen }>(),
    'Push Page': props<{ payload: PageToOpen }>(),
    /** There is a page beneath, but the browser's last entry is another one. */
    'Pop Page': emptyProps(),
    'Pop To Root': emptyProps(),
    'Pop To Login': emptyProps(),
    'Pop to Login with Register Redirect': props<{ payload: RedirectTarget }>(),
    'Dismiss all overlays': emptyProps(),
    'Replace Query Params': props<{ payload: QueryParams }>(),
    'Replace Query Params In Place': props<{ payload: QueryParams }>(),
  },
});

/** A navigation has completed: what is on the screen now. */
export const RouterNavigated = createAction(
  '[Router] Navigated',
  props<{ payload: { routerState: RouterState; event: { id: number; url: string } } }>(),
);
