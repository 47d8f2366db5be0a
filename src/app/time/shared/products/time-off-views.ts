import { Injector, Type } from '@angular/core';
import { Action, ActionCreator } from '@ngrx/store';
import { Observable } from 'rxjs';
import { PageAction } from '../../../ui-kit/page-action/page-action';
import { SegmentTab } from '../../../ui-kit/segment-tabs/segment-tabs.component';
import { ProductViews, TimeProduct } from './time-product-loader.service';

/** What one product shows on the pages that all of them share. Each part loads its own data, and shows its own failures. */
export interface TimeOffViews extends ProductViews {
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

/** How a manager decides on what the team has asked for. */
export interface TeamTimeOffDecisions<What = never> {
  /** Asks for whatever the product wants to have with it, then sends it. */
  decide(isApproval: boolean, what: What): Promise<unknown>;
}

/** The requests of a team, as one product lists them. */
export interface TeamTimeOffViews extends ProductViews {
  /** Below the title: search, filters, the company. */
  readonly header?: Type<unknown>;
  readonly list: Type<unknown>;
  /** Of the pages to which the list leads; "in the inbox" where it leads there. */
  readonly decide: Type<TeamTimeOffDecisions> | 'in the inbox';
}

export type TimeOffProduct = TimeProduct<TimeOffViews>;

export interface TeamTimeOffProduct extends TimeProduct<TeamTimeOffViews> {
  readonly tab: SegmentTab;
  /** How many requests wait for the manager, where the product counts them. */
  readonly waiting?: () => Promise<(injector: Injector) => Observable<string | null>>;
}
