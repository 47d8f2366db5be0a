import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { Observable, combineLatest, distinctUntilChanged, map, shareReplay } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { TimeOffChoice, selectLastSelectedTimeProduct } from './time-products.state';

export interface TimeProductOptionItem {
  readonly value: TimeOffChoice;
  readonly label: { readonly value: string };
}

const TIME_PRODUCT_FLAGS = [
  flag.CORE_MYSELF_TIME_OFF_VIEW,
  flag.CORE_MYSELF_TIME_OFF_ADD,
  flag.TAVRO_MYSELF_TIME_OFF_VIEW,
  flag.SELMO_MYSELF_TIME_OFF_VIEW,
];

/** The products on offer: core time off, and one of those made in this house. */
export function offeredTimeProducts(enabled: readonly string[]): readonly TimeOffChoice[] {
  const offers: TimeOffChoice[] = [];
  if (enabled.includes(flag.CORE_MYSELF_TIME_OFF_ADD)) offers.push('CORE_ADD');
  else if (enabled.includes(flag.CORE_MYSELF_TIME_OFF_VIEW)) offers.push('CORE_VIEW');
  if (enabled.includes(flag.TAVRO_MYSELF_TIME_OFF_VIEW)) offers.push('TAVRO');
  else if (enabled.includes(flag.SELMO_MYSELF_TIME_OFF_VIEW)) offers.push('SELMO');
  return offers;
}

/** Whoever may only look at core time off asks for days in the other product. */
export function timeProductLabel(choice: TimeOffChoice, offers: readonly TimeOffChoice[]): string {
  if (choice === 'CORE_ADD') return 'mobile.home.timeOff';
  if (choice === 'CORE_VIEW') return 'mobile.time.timeoff.timeOffView';
  if (offers.includes('CORE_VIEW')) return 'mobile.time.timeoff.timeOffRequest';
  return choice === 'TAVRO' ? 'mobile.time.timeoff.timeOffTavro' : 'mobile.time.timeoff.timeOffSelmo';
}

/** The rights to core time off may change after it was chosen: it stays the same product. */
const isCore = (choice: TimeOffChoice | null) => choice === 'CORE_ADD' || choice === 'CORE_VIEW';

/** The one product that serves: the chosen one while it is on offer, else the only one there is. */
export function effectiveTimeProduct(
  offers: readonly TimeOffChoice[],
  chosen: TimeOffChoice | null,
): TimeOffChoice | null {
  const match = offers.find((offer) => offer === chosen || (isCore(offer) && isCore(chosen)));
  return match ?? (offers.length === 1 ? offers[0] : null);
}

/** Which time-off products somebody has, and which of them is on show. */
@Injectable({ providedIn: 'root' })
export class TimeOffService {
  private readonly flags = inject(FeatureFlagsService);
  private readonly texts = inject(TranslocoService);

  readonly hasCore$ = this.flags.hasAny([flag.CORE_MYSELF_TIME_OFF_VIEW, flag.CORE_MYSELF_TIME_OFF_ADD]);
  readonly hasTavro$ = this.flags.isOn(flag.TAVRO_MYSELF_TIME_OFF_VIEW);
  readonly hasSelmo$ = this.flags.isOn(flag.SELMO_MYSELF_TIME_OFF_VIEW);
  readonly hasWfm$ = this.flags.isOn(flag.WFM_TEAM_TIME_OFF_VIEW);
  readonly enabledTimeProductFlags$ = this.flags.getEnabledFlags(TIME_PRODUCT_FLAGS);
  private readonly offers$ = this.enabledTimeProductFlags$.pipe(map(offeredTimeProducts));

  /** What every page shows that knows several products. Null: the user has to choose. */
  readonly choice$: Observable<TimeOffChoice | null> = combineLatest([
    this.offers$,
    inject(Store).select(selectLastSelectedTimeProduct),
  ]).pipe(
    map(([offers, chosen]) => effectiveTimeProduct(offers, chosen)),
    distinctUntilChanged(),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  readonly canViewCore$ = this.canView('CORE_ADD', 'CORE_VIEW');
  readonly canViewTavro$ = this.canView('TAVRO');
  readonly canViewSelmo$ = this.canView('SELMO');
  /** The name of what is on show; empty while nothing is chosen. */
  readonly choiceLabel$: Observable<string> = combineLatest([this.offers$, this.choice$]).pipe(
    map(([offers, choice]) => (choice ? timeProductLabel(choice, offers) : '')),
  );

  hasMultipleTimeProducts(): Observable<boolean> {
    return this.offers$.pipe(
      map((offers) => offers.length > 1),
      distinctUntilChanged(),
      shareReplay({ bufferSize: 1, refCount: true }),
    );
  }

  /** Only who has several products has to choose one before it is shown. */
  private canView(...choices: readonly TimeOffChoice[]): Observable<boolean> {
    return combineLatest([this.hasMultipleTimeProducts(), this.choice$]).pipe(
      map(([hasMultiple, choice]) => !hasMultiple || (choice !== null && choices.includes(choice))),
      distinctUntilChanged(),
    );
  }

  getEnabledTimeProductOptionItems(): Observable<readonly TimeProductOptionItem[]> {
    return this.offers$.pipe(
      map((offers) =>
        offers.map((value) => ({
          value,
          label: { value: this.texts.translate<string>(timeProductLabel(value, offers)) },
        })),
      ),
    );
  }
}
