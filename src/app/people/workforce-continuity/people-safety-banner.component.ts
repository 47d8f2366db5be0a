/*
 * Shows a button that leads to the check-in as long as the store holds at least one open form for
 * the signed-in employee. The employee's id drives everything: one effect asks for the form ids
 * when it is known or changes, and the store's answer comes back through a signal that decides
 * whether the button is there. A second effect reports each appearance to analytics. The check-in
 * providers have to be set up before the store is asked for their state.
 */
import {
  ChangeDetectionStrategy,
  Component,
  EnvironmentInjector,
  computed,
  createEnvironmentInjector,
  effect,
  inject,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { of, switchMap } from 'rxjs';
import { selectMyself } from '../../core/employee-data/employee-data.selectors';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AnalyticsAgentService } from '../../platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { CheckInEvent } from './workforce-continuity.model';
import { CHECK_IN_PAGE } from './workforce-continuity.pages';
import { provideWorkforceContinuity } from './workforce-continuity.providers';
import { selectFormIdsState, workforceContinuityActions } from './workforce-continuity.state';

/** On the home page while a check-in waits for an answer. */
@Component({
  selector: 'pxa-people-safety-banner',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isAsked()) {
      <button type="button" data-automation="check-in-banner" (click)="open()">
        <orvo-icon name="heart-circle-outline" aria-hidden="true" />
        <span>
          <strong>{{ 'mobile.people.safety.howAreYou' | transloco }}</strong>
          <small>{{ 'mobile.people.safety.checkInWaits' | transloco }}</small>
        </span>
        <orvo-icon name="chevron-forward-outline" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      box-sizing: border-box;
      width: 100%;
      min-height: var(--orvo_sys_touch_target);
      padding: var(--orvo_sys_space_m) var(--orvo_sys_space_l);
      border: 0;
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_warning_soft);
      box-shadow: var(--orvo_sys_elevation_low);
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      text-align: start;
      cursor: pointer;
    }
    span {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
    strong {
      font: var(--orvo_sys_type_row);
    }
    small {
      font: var(--orvo_sys_type_small);
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_warning_text);
      flex: none;
      font-size: 1.5rem;
    }
  `,
})
export class PeopleSafetyBannerComponent {
  /** First of all: the home page itself knows nothing of check-ins. */
  protected readonly checkIns = createEnvironmentInjector([provideWorkforceContinuity()], inject(EnvironmentInjector));
  /**
   * Fields are initialised from top to bottom, so checkIns above is in place before anything below
   * selects check-in state or the effects dispatch. Keep it first.
   */
  private readonly store = inject(Store);
  private readonly navigation = inject(NavigationService);
  private readonly analytics = inject(AnalyticsAgentService);

  private readonly myself = this.store.selectSignal(selectMyself);
  /**
   * Narrowed to the id so that other changes to the employee's data don't run the loading effect
   * again.
   */
  private readonly myId = computed(() => this.myself()?.id);
  /**
   * Undefined until the employee is known, and again if there is none. switchMap drops the state
   * of the former employee when another one takes over, so forms of two people never mix.
   */
  private readonly formIds = toSignal(
    this.store
      .select(selectMyself)
      .pipe(switchMap((me) => (me ? this.store.select(selectFormIdsState({ employeeId: me.id })) : of(undefined)))),
  );
  /**
   * Missing state and an empty list both give false. As a boolean it stays the same when the
   * number of forms goes from 1 to 2, so the effect below doesn't report the banner again.
   */
  protected readonly isAsked = computed(() => !!this.formIds()?.forms.length);

  constructor() {
    // Runs again only when the id changes; without an id nothing is dispatched.
    effect(() => {
      const employeeId = this.myId();
      if (employeeId) this.store.dispatch(workforceContinuityActions.loadFormIdsIfStale({ employeeId }));
    });
    // Reports on each change from false to true: a banner that goes away and returns is counted
    // twice.
    effect(() => {
      if (this.isAsked()) this.analytics.track(CheckInEvent.BANNER_SHOWN);
    });
  }

  /**
   * Doesn't hide the banner. That happens only when the form ids in the store become empty.
   */
  protected open(): void {
    this.analytics.track(CheckInEvent.BANNER_CLICKED);
    this.navigation.forward(CHECK_IN_PAGE);
  }
}
