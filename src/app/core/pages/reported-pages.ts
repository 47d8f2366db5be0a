import { Injectable } from '@angular/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';
import { LocalizedString } from '../text/localized-string';
import { PageMetadata } from './page-metadata';

/** A row of the side menu that another application offers. */
export interface ReportedMenuItem {
  readonly id: string;
  readonly label: LocalizedString;
  readonly level: number;
  readonly isExternal: boolean;
  readonly children$: Observable<readonly ReportedMenuItem[] | null>;
  /** What the row opens there. */
  readonly uri?: string;
  readonly action: () => unknown;
}

/** Whatever row of the side menu was tapped. */
export type ClickedMenuItem = Pick<ReportedMenuItem, 'id' | 'label' | 'uri'>;

/** What an application that runs inside this one has to offer: known only once it runs. */
@Injectable({ providedIn: 'root' })
export class ReportedPages {
  readonly pages$ = new BehaviorSubject<readonly PageMetadata[] | null>(null);
  readonly menuItems$ = new BehaviorSubject<readonly ReportedMenuItem[]>([]);
  readonly menuItemClick$ = new Subject<ClickedMenuItem>();
}
