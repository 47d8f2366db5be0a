import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Store } from '@ngrx/store';
import { distinctUntilChanged, filter, map, switchMap, takeUntil, tap } from 'rxjs';
import { AuthDataService } from '../../core/session/session';
import { SearchResult } from '../../ui-kit/search-modal/search-modal.model';
import { SearchModalService } from '../../ui-kit/search-modal/search-modal.service';
import * as actions from './model-my-pay.actions';
import { orElse } from './model-my-pay.effects';
import { AddressSuggestion } from './model-my-pay.model';
import {
  getSelectedAddress,
  getSuggestedAddresses,
  getSuggestedAddressesError,
  getSuggestedAddressesLoading,
} from './model-my-pay.selectors';
import { LevyraTaxApiService } from './model-my-pay.services';

interface SuggestedAddress extends SearchResult {
  readonly value: string;
  readonly suggestion: AddressSuggestion;
}

const keysOf = (suggestions: readonly AddressSuggestion[] | null): string =>
  JSON.stringify(suggestions?.map(({ magicKey }) => magicKey) ?? null);

/** The work address and the local taxes that follow from it. Of each kind of question only the newest counts. */
@Injectable()
export class LevyraEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly session = inject(AuthDataService);
  private readonly api = inject(LevyraTaxApiService);
  private readonly search = inject(SearchModalService);

  readonly onLogout = createEffect(() => this.session.onLogout().pipe(map(() => actions.ClearLevyra())));

  readonly loadSuggestedAddresses$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadSuggestedAddresses),
      switchMap(({ text }) =>
        this.api.getAddressSuggestions(text).pipe(
          map((suggestions) => actions.LoadSuggestedAddressesSuccess({ suggestions })),
          orElse((error) => actions.LoadSuggestedAddressesFail({ error })),
        ),
      ),
    ),
  );

  readonly presentLevyraModal$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(actions.OpenWorkAddressSearch, actions.EditWorkAddress),
        tap(({ localizedString, stateAbbreviation }) => void this.present(localizedString, stateAbbreviation)),
      ),
    { dispatch: false },
  );

  readonly loadAddressDetails$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.SelectWorkAddress),
      switchMap(({ address, magicKey }) =>
        this.api.getAddressDetails(address, magicKey).pipe(
          map((details) => actions.LoadAddressDetailsSuccess({ details })),
          orElse((error) => actions.LoadAddressDetailsFail({ error })),
        ),
      ),
    ),
  );

  readonly loadLocalTaxCodesOfAddress$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadAddressDetailsSuccess),
      map(({ details: { latitude, longitude } }) => actions.LoadLocalTaxCodes({ latitude, longitude })),
    ),
  );

  readonly loadLocalTaxCodes$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.LoadLocalTaxCodes),
      switchMap(({ latitude, longitude }) =>
        this.api.getLocalTaxCodes(latitude, longitude).pipe(
          map((localTaxCodes) => actions.LoadLocalTaxCodesSuccess({ localTaxCodes })),
          orElse((error) => actions.LoadLocalTaxCodesFail({ error })),
          // they are those of one address
          takeUntil(this.actions$.pipe(ofType(actions.SelectWorkAddress))),
        ),
      ),
    ),
  );

  /** The address of the last pay was never searched for. */
  readonly lookUpKnownAddress$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.OpenLocalTaxes),
      concatLatestFrom(() => this.store.select(getSelectedAddress)),
      filter(([{ selectedAddress }, known]) => selectedAddress !== known),
      map(([{ selectedAddress }]) => actions.SelectWorkAddress({ address: selectedAddress, magicKey: '' })),
    ),
  );

  private present(placeHolder: SearchResult['label'], stateAbbreviation: string): Promise<void> {
    return this.search.show<SuggestedAddress>({
      placeHolder,
      onSearch: (text) => text && this.store.dispatch(actions.LoadSuggestedAddresses({ text })),
      searchResults: {
        items: () =>
          this.store.select(getSuggestedAddresses).pipe(
            distinctUntilChanged((one, other) => keysOf(one) === keysOf(other)),
            map((all) =>
              all?.map((suggestion) => ({
                value: suggestion.magicKey,
                label: { value: suggestion.text },
                suggestion,
              })),
            ),
          ),
        loading: () => this.store.select(getSuggestedAddressesLoading),
        error: () => this.store.select(getSuggestedAddressesError),
      },
      onSelect: ({ value, suggestion: { text } }) => {
        this.store.dispatch(actions.SelectWorkAddress({ address: text, magicKey: value }));
        this.store.dispatch(actions.OpenLocalTaxes({ selectedState: stateAbbreviation, selectedAddress: text }));
      },
    });
  }
}
