import { EnvironmentProviders, Injectable, inject, provideEnvironmentInitializer } from '@angular/core';
import { Action, ActionReducer, ActionReducerMap, ReducerManager, combineReducers } from '@ngrx/store';

/** The features whose topics bring a slice each, with the slices that are there by now. */
@Injectable({ providedIn: 'root' })
export class FeatureSlices {
  private readonly features = new Map<string, Readonly<Record<string, ActionReducer<unknown>>>>();

  /** Whether more slices may come. */
  isOpen(path: string): boolean {
    return this.features.has(path);
  }

  /** The feature's reducer with the new slices beside the former ones; undefined when it had them all. */
  add(path: string, added: Readonly<Record<string, ActionReducer<unknown>>>): ActionReducer<unknown> | undefined {
    const known = this.features.get(path) ?? {};
    return Object.keys(added).every((slice) => slice in known) ? undefined : this.combine(path, added);
  }

  private combine(path: string, added: Readonly<Record<string, ActionReducer<unknown>>>): ActionReducer<unknown> {
    const slices = { ...this.features.get(path), ...added };
    this.features.set(path, slices);
    const reducer = combineReducers(slices) as ActionReducer<unknown>;
    const end = path.lastIndexOf('.');
    return end < 0 ? reducer : this.combine(path.slice(0, end), { [path.slice(end + 1)]: reducer });
  }
}

/**
 * Slices of an area's state that come with their topic: `provideSlices('pay', { retirement: retirementReducer })`. The
 * area's other slices stay as they are. Every route that shows them names them. A slice may be open in turn:
 * `provideSlices('time.tavro', { timeClock: … })`.
 */
export const provideSlices = <S>(path: string, slices: ActionReducerMap<S, Action>): EnvironmentProviders =>
  provideEnvironmentInitializer(() => {
    const reducer = inject(FeatureSlices).add(path, slices as Record<string, ActionReducer<unknown>>);
    if (reducer) inject(ReducerManager).addReducer(path.split('.', 1)[0], reducer);
  });
