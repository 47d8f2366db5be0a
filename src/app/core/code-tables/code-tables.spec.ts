import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { firstValueFrom, of } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { GatewayRequest } from '../http/gateway-request';
import { CountriesService } from './countries.service';

const get = vi.fn(() => of({ QC: 'Quebec', AB: 'Alberta', ON: 'Ontario' }));
const countries = (): CountriesService => {
  TestBed.configureTestingModule({ providers: [{ provide: GatewayRequest, useValue: { get } }] });
  return TestBed.inject(CountriesService);
};

test('states come by name, and once', async () => {
  const service = countries();
  const names = async () => (await firstValueFrom(service.getStateOptionsForCountry('CAN'))).map(({ state }) => state);
  expect(await names()).toEqual(['Alberta', 'Ontario', 'Quebec']);
  expect(await names()).toHaveLength(3);
  expect(get).toHaveBeenCalledOnce();
});

test.each([
  ['USA', '12345', true],
  ['USA', '123456789', true],
  ['USA', '12345-6789', true],
  ['USA', 'K1A 0B1', true],
  ['USA', '1234', false],
  ['CAN', 'K1A   0B1', true],
  ['CAN', 'K1A-0B1', false],
  ['CAN', '', true],
])('in %s "%s" is a postal code: %s', (country, value, isValid) => {
  const service = countries();
  expect(service.validateZip(country)!(new FormControl(value)) === null).toBe(isValid);
  expect(service.validateZip('FRA')).toBeNull();
});
