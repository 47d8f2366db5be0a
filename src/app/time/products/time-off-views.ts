import { EnvironmentProviders, Injector, Provider, Type } from '@angular/core';
import { Action, ActionCreator } from '@ngrx/store';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { SegmentTab } from '../../ui-kit/segment-tabs/segment-tabs.component';

/** What one product shows on the pages that all of them share. Each part loads its own data, and shows its own failures. */
export interface TimeOffViews {
  /** Its slices and effects. */
  readonly providers: readonly (Provider | EnvironmentProviders)[];
  /** In the header of each page: whose company it is about. */
  readonly companyChoice?: Type<unknown>;
  /** On the hub: the fact that comes first, and the cards below it. */
  readonly hubFact?: Type<unknown>;
  readonly hubCards?: Type<unknown>;
  /** All balances, all requests, each with its filters. */
  readonly balances?: Type<unknown>;
  readonly requests?: Type<unknown>;
  /** A request has a page of its own, which stands beside the list where there is room. */
  readonly hasRequestPage?: boolean;
  /** What the page of requests offers in its header. */
  readonly requestActions?: (injector: Injector) => readonly PageAction[];
  /** What pulling the hub down asks for, and what ends it. */
  readonly refresh?: {
    readonly start: Action;
    readonly success: readonly ActionCreator[];
    readonly failure: readonly ActionCreator[];
  };
}

/** The requests of a team, as one product lists them. */
export interface TeamTimeOffViews {
  readonly providers: readonly (Provider | EnvironmentProviders)[];
  /** Below the title: search, filters, the company. */
  readonly header?: Type<unknown>;
  readonly list: Type<unknown>;
}

/** A product as the shared pages know it before they need it. Nothing of it is loaded for people who don't have it. */
export interface TimeOffProduct<V extends { readonly providers: TimeOffViews['providers'] } = TimeOffViews> {
  readonly id: 'core' | 'workforce' | 'tavro' | 'selmo';
  /** Any of them gives the product to the user. */
  readonly flags: readonly string[];
  readonly load: () => Promise<V>;
}

export interface TeamTimeOffProduct extends TimeOffProduct<TeamTimeOffViews> {
  readonly tab: SegmentTab;
}
