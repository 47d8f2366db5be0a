/*
 * Holds the plan by which the requests are filtered, one choice for the whole app until logout.
 * Choosing waits for the plans, asks the user in a dialog, then stores the code and loads the
 * first page for it. The chips follow from the stored code and the plans in the store, so they
 * need no update of their own.
 */
import { Injectable, Signal, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { first, firstValueFrom } from 'rxjs';
import { showFailure } from '../../../core/errors/toast.actions';
import { groupBy } from '../../../core/lists/group-by';
import { whileOnPage } from '../../../core/navigation/shown-page';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { AuthDataService } from '../../../core/session/session';
import { ShownTexts } from '../../../core/text/shown-texts';
import { Chip } from '../../../ui-kit/chip-bar/chip-bar.component';
import { CorePtoPlan } from './core-time-off.model';
import {
  LoadCorePtoPlans,
  LoadCorePtoRequests,
  selectCorePtoPlans,
  selectRequestablePlans,
} from './core-time-off.state';

/** Two companies may use the same code for plans of other names: the server filters by the code alone. */
function namesByCode(plans: readonly CorePtoPlan[]): ReadonlyMap<string, string> {
  // Plans A "Vacation", A "Holiday" and A "Vacation" become the single entry A with "Vacation,
  // Holiday"; the Set drops the repeated name.
  const ofCode = groupBy(plans, ({ planCode }) => planCode);
  return new Map(ofCode.map(([code, same]) => [code, [...new Set(same.map(({ planName }) => planName))].join(', ')]));
}

/** Cuts the list of requests down to one plan. */
@Injectable({ providedIn: 'root' })
export class PlanFilter {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertsService);
  private readonly texts = inject(ShownTexts);
  private readonly plans = this.store.selectSignal(selectRequestablePlans);
  /**
   * A failed load passes as well, having neither value nor loading. So does a load that has not
   * begun, which is why ask() calls prepare() first.
   */
  private readonly arrived$ = this.store.select(selectCorePtoPlans).pipe(
    first(({ value, loading }) => !!value || !loading),
    whileOnPage(),
  );

  readonly planCode = signal<string | null>(null);

  constructor() {
    // nobody else filters by what the last user chose
    inject(AuthDataService)
      .onLogout()
      .subscribe(() => this.planCode.set(null));
  }

  readonly chips: Signal<readonly Chip[]> = computed(() => this.chipsOf(this.planCode()));

  chipsOf(planCode: string | null | undefined): readonly Chip[] {
    // Without a code, without plans or with an unknown code there is no name, and so no chip.
    const name = planCode && namesByCode(this.plans() ?? []).get(planCode);
    return name ? [{ label: { value: name }, value: planCode }] : [];
  }

  async choose(): Promise<void> {
    const chosen = await this.ask(this.planCode());
    // Null is a real choice, all plans, so the test is for undefined and not for any falsy value.
    if (chosen !== undefined) this.set(chosen);
  }
  clear(): void {
    if (this.planCode()) this.set(null);
  }

  /** The plans are asked for by their names. */
  prepare(): void {
    // An empty array counts as loaded and is not fetched again.
    if (!this.plans()) this.store.dispatch(LoadCorePtoPlans());
  }

  /** Undefined: everything stays as it is. */
  async ask(current: string | null): Promise<string | null | undefined> {
    this.prepare();
    const arrived = await firstValueFrom(this.arrived$, { defaultValue: null });
    // The wait ended before an answer came, so there is nothing to report.
    if (!arrived) return undefined;
    if (!arrived.value) {
      this.store.dispatch(showFailure('mobile.time.timeoff.error.loadChoices'));
      return undefined;
    }
    const plans = [...namesByCode(arrived.value)];
    const all = { value: null, label: this.texts.translate('mobile.time.timeoff.allPlans') };
    return this.alerts.choose<string | null>(
      { header: 'mobile.filter.filters' },
      [all, ...plans.map(([value, label]) => ({ value, label }))].map((option) => ({
        ...option,
        checked: option.value === current,
      })),
      { cancel: 'pellix.Cancel', confirm: 'pellix.OK' },
    );
  }

  /**
   * Page 1, because each filter has pages of its own.
   */
  private set(planCode: string | null): void {
    this.planCode.set(planCode);
    this.store.dispatch(LoadCorePtoRequests({ payload: { page: 1, planCode } }));
  }
}
