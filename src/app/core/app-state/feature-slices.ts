import { EnvironmentProviders, Injectable, inject, provideEnvironmentInitializer } from '@angular/core';
import { Action, ActionReducer, ActionReducerMap, ReducerManager, combineReducers } from '@ngrx/store';

/** The features whose topics bring a slice each, with the slices that are there by now. */
@Injectable({ providedIn: 'root' })
export class FeatureSlices {
  private readonly features = new Map<string, Readonly<Record<string, ActionReducer<unknown>>>>();

  /** Whether more slices may come. */
  isOpen(feature: string): boolean {
    return this.features.has(feature);
  }

  /** The feature's reducer with the new slices beside the former ones; undefined when it had them all. */
  add(
    feature: string,
    added: Readonly<Record<string, ActionReducer<unknown>>>,
  ): ActionReducer<Record<string, unknown>> | undefined {
    const known = this.features.get(feature) ?? {};
    if (Object.keys(added).every((slice) => slice in known)) return undefined;
    const slices = { ...known, ...added };
    this.features.set(feature, slices);
    return combineReducers(slices);
  }
}

/**
 * Slices of an area's state that come with their topic: `provideSlices('pay', { retirement: retirementReducer })`. The
 * area's other slices stay as they are. Every route that shows them names them.
 */
export const provideSlices = <S>(feature: string, slices: ActionReducerMap<S, Action>): EnvironmentProviders =>
  provideEnvironmentInitializer(() => {
    const reducer = inject(FeatureSlices).add(feature, slices as Record<string, ActionReducer<unknown>>);
    if (reducer) inject(ReducerManager).addReducer(feature, reducer as ActionReducer<unknown>);
  });
