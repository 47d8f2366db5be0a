import { inject } from '@angular/core';
import { Store, createFeatureSelector, createSelector } from '@ngrx/store';
import { Observable, distinctUntilChanged, filter, map } from 'rxjs';
import { itemHrefIn } from '../core/changes/inbox-item';
import { RemoteValue, failValue, notLoaded, startValue, takeValue } from '../core/lists/remote-value';
import { navigationFeature } from '../core/navigation/navigation.state';
import { INBOX_FEATURE } from './todo-count';

/** The items of one kind, by their own addresses. */
export type ItemsByHref<T> = Readonly<Record<string, RemoteValue<T>>>;

/** Several items load side by side. */
export const itemSteps = <T>() => {
  const change = (items: ItemsByHref<T>, selfHref: string, to: (item: RemoteValue<T>) => RemoteValue<T>) => ({
    ...items,
    [selfHref]: to(items[selfHref] ?? notLoaded),
  });
  return {
    start: (items: ItemsByHref<T>, selfHref: string) => change(items, selfHref, (item) => startValue(item)),
    take: (items: ItemsByHref<T>, selfHref: string, value: T) =>
      change(items, selfHref, (item) => takeValue(item, value)),
    fail: (items: ItemsByHref<T>, selfHref: string, error: unknown) =>
      change(items, selfHref, (item) => failValue(item, error)),
  };
};

/** The name of the changes to one item. Others can be decided meanwhile. */
export const decidesOn = ({ _links }: { readonly _links: { readonly self: { readonly href: string } } }): string =>
  `Inbox: ${_links.self.href}`;

/** One slice of the inbox's state. */
export const selectInboxSlice = <S>(slice: string, initial: S) =>
  createSelector(
    createFeatureSelector<Readonly<Record<string, S | undefined>> | undefined>(INBOX_FEATURE),
    (inbox) => inbox?.[slice] ?? initial,
  );

/** What a page reads of one item. */
export const itemSelectors = <T>(selectItems: (state: object) => ItemsByHref<T>) => {
  const read =
    <R>(of: (item: RemoteValue<T>) => R) =>
    ({ selfHref }: { readonly selfHref: string }) =>
      createSelector(selectItems, (items) => of(items[selfHref] ?? notLoaded));
  return {
    item: read(({ value }) => value),
    loading: read(({ loading }) => loading),
    error: read(({ error }) => error),
  };
};

/** For the fields of an effects class: the item that the page shows, each time that it comes on the screen. */
export const itemShownOn = (pageId: string): Observable<string> =>
  inject(Store)
    .select(navigationFeature.selectRouterState)
    .pipe(
      map(({ componentTree, queryParams }) =>
        componentTree.some(({ component }) => component === pageId) ? itemHrefIn(queryParams['selfHref']) : null,
      ),
      distinctUntilChanged(),
      filter((selfHref) => selfHref !== null),
    );
