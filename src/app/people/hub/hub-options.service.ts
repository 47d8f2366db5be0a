import { Injectable, Injector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, catchError, combineLatest, distinctUntilChanged, from, map, of, startWith, switchMap } from 'rxjs';
import { selectTeamAssociation } from '../../core/employee-data/employee-data.selectors';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { PersonRights } from '../../core/employee-data/people/person-rights.service';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { LoggerService } from '../../core/logging/logger.service';
import { PagesService } from '../../core/pages/pages.service';
import { PERSON_LINKS, PersonInView, PersonLink, SubLabelText } from '../../core/pages/person-links';
import { LocalizedString } from '../../core/text/localized-string';

/** A row of the hub for one person. */
export interface HubOption {
  readonly icon: string;
  readonly label: LocalizedString;
  readonly subLabel: Observable<SubLabelText | null>;
  readonly destination: {
    readonly page: string;
    readonly params?: Readonly<Record<string, string>>;
    readonly queryParams?: Readonly<Record<string, string>>;
  };
  /** Says nothing until all that decides it is known. */
  readonly enabled$: Observable<boolean>;
}

/** What the areas offer to look at of a person. */
@Injectable({ providedIn: 'root' })
export class HubOptionsService {
  private readonly store = inject(Store);
  private readonly pages = inject(PagesService);
  private readonly rights = inject(PersonRights);
  private readonly myself = inject(MyselfDataService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly logger = inject(LoggerService);
  private readonly injector = inject(Injector);
  private readonly links = (inject(PERSON_LINKS, { optional: true }) ?? []).flat();

  of(person: PersonInView, areForManagers: boolean): readonly HubOption[] {
    return this.links
      .filter(({ isForManagers = false }) => isForManagers === areForManagers)
      .flatMap((link) => {
        const target = link.target(person);
        return target
          ? {
              icon: link.icon,
              label: link.label,
              subLabel: this.subLabelOf(link, person.id),
              destination: { page: link.pageId, ...target },
              enabled$: this.isEnabled(link, person.id),
            }
          : [];
      });
  }

  private isEnabled(link: PersonLink, id: string): Observable<boolean> {
    const { pageId, right, association, isOfOthers, flagsForOthers } = link;
    return combineLatest([
      this.pages.isPageEnabled(pageId),
      right ? this.rights.has(id, right) : of(true),
      association ? this.canManageIn(association, id) : of(true),
      isOfOthers ? this.myself.isMyself(id).pipe(map((isMyself) => !isMyself)) : of(true),
      flagsForOthers ? this.isNearOr(flagsForOthers, id) : of(true),
    ]).pipe(
      map((answers) => answers.every(Boolean)),
      distinctUntilChanged(),
    );
  }

  /** Whether it is the user, or somebody on the user's team in any product, or one of the flags is on. */
  private isNearOr(flags: readonly string[], id: string): Observable<boolean> {
    return combineLatest([
      this.myself.isMyself(id),
      this.store.select(selectTeamAssociation(id)),
      this.flags.hasAny(flags),
    ]).pipe(map(([isMyself, known, isOn]) => isMyself || !!known?.sources?.length || isOn));
  }

  /** Whether the person is on the user's team in that product. */
  canManageIn(association: string, id: string): Observable<boolean> {
    return this.store.select(selectTeamAssociation(id)).pipe(map((known) => !!known?.sources?.includes(association)));
  }

  /** A row whose further words don't come is a row all the same. */
  private subLabelOf({ subLabel, pageId }: PersonLink, id: string): Observable<SubLabelText | null> {
    if (!subLabel) return of(null);
    return from(subLabel()).pipe(
      switchMap((resolve) => resolve(this.injector, id)),
      catchError((error: unknown): Observable<SubLabelText | null> => {
        this.logger.warn(`HubOptionsService: no sub-label for ${pageId}`, { error });
        return of(null);
      }),
      startWith<SubLabelText | null>(null),
    );
  }
}

/** Which of them are there, once that is known of all. */
export const enabledOptions = (options: readonly HubOption[]): Observable<readonly HubOption[]> =>
  options.length === 0
    ? of([])
    : combineLatest(options.map(({ enabled$ }) => enabled$)).pipe(
        map((enabled) => options.filter((_, at) => enabled[at])),
      );
