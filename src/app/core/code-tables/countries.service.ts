import { Injectable, inject } from '@angular/core';
import { ValidatorFn } from '@angular/forms';
import { Observable, map, of, tap } from 'rxjs';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';

export interface CountryOption {
  readonly countryCode: string;
  readonly country: string;
}
export interface StateOption {
  readonly stateCode: string;
  readonly state: string;
}

const ZIP = /^(\d{5})(?:-?(\d{4}))?$|^[A-Za-z]\d[A-Za-z][ -]?\d[A-Za-z]\d$/;
const POSTAL = /^([A-Za-z][0-9][A-Za-z])\s*([0-9][A-Za-z][0-9])$/;
const PATTERNS: Readonly<Record<string, readonly [key: string, pattern: RegExp]>> = {
  CAN: ['postal', POSTAL],
  USA: ['zip', ZIP],
};

/** Countries with their states or provinces. They are asked for once a run. */
@Injectable({ providedIn: 'root' })
export class CountriesService {
  private readonly gateway = inject(GatewayRequest);
  private countries: readonly CountryOption[] = [];
  private readonly states = new Map<string, readonly StateOption[]>();

  getCountries(): Observable<readonly CountryOption[]> {
    if (this.countries.length > 0) return of(this.countries);
    return this.gateway.get<Record<string, string>>(gatewayPath`/api/v1/resources/countries`).pipe(
      map((names) => Object.entries(names).map(([countryCode, country]) => ({ countryCode, country }))),
      tap((countries) => (this.countries = countries)),
    );
  }

  getStateOptionsForCountry(countryCode: string): Observable<readonly StateOption[]> {
    const known = this.states.get(countryCode);
    if (known) return of(known);
    const path = gatewayPath`/api/v1/resources/countries/${countryCode}/stateprovinces`;
    return this.gateway.get<Record<string, string>>(path).pipe(
      map((names) =>
        Object.entries(names)
          .map(([stateCode, state]) => ({ stateCode, state }))
          .sort((a, b) => a.state.localeCompare(b.state)),
      ),
      tap((states) => this.states.set(countryCode, states)),
    );
  }

  /** Null where nobody knows how postal codes look. */
  validateZip(countryCode: string): ValidatorFn | null {
    const [key, pattern] = PATTERNS[countryCode] ?? [];
    if (!key || !pattern) return null;
    return ({ value }) => (!value || pattern.test(String(value)) ? null : { [key]: true });
  }
}
