/*
 * Runs the pure functions behind `TimeOffService` without any Angular set-up: flags become offers,
 * offers and the stored choice give the product that serves, and the offers also decide its name.
 */
import { describe, expect, it } from 'vitest';
import { effectiveTimeProduct, offeredTimeProducts, timeProductLabel } from './time-off.service';

/**
 * These must equal the values in `FeatureFlagDirectory`, because `offeredTimeProducts` compares
 * strings.
 */
const VIEW = 'CORE_MYSELF_TIME_OFF_VIEW';
const ADD = 'CORE_MYSELF_TIME_OFF_ADD';
const TAVRO = 'TAVRO_MYSELF_TIME_OFF_VIEW';
const SELMO = 'SELMO_MYSELF_TIME_OFF_VIEW';

describe('the time-off product on show', () => {
  // A stored `CORE_VIEW` serves as `CORE_ADD` once the user may add, since both are core. With
  // Tavro and Selmo both on, only Tavro is offered, so a stored `SELMO` matches neither of the two
  // offers and gives null. A single offer serves whatever was chosen.
  it.each`
    enabled                | chosen         | offers                    | serves
    ${[VIEW, ADD]}         | ${null}        | ${['CORE_ADD']}           | ${'CORE_ADD'}
    ${[VIEW, TAVRO]}       | ${null}        | ${['CORE_VIEW', 'TAVRO']} | ${null}
    ${[VIEW, TAVRO]}       | ${'TAVRO'}     | ${['CORE_VIEW', 'TAVRO']} | ${'TAVRO'}
    ${[VIEW, ADD, TAVRO]}  | ${'CORE_VIEW'} | ${['CORE_ADD', 'TAVRO']}  | ${'CORE_ADD'}
    ${[ADD, TAVRO, SELMO]} | ${'SELMO'}     | ${['CORE_ADD', 'TAVRO']}  | ${null}
    ${[SELMO]}             | ${'TAVRO'}     | ${['SELMO']}              | ${'SELMO'}
    ${[]}                  | ${'TAVRO'}     | ${[]}                     | ${null}
  `('is $serves with $enabled on and $chosen chosen', ({ enabled, chosen, offers, serves }) => {
    expect(offeredTimeProducts(enabled)).toEqual(offers);
    expect(effectiveTimeProduct(offers, chosen)).toBe(serves);
  });

  it('is named for what the user can do with it', () => {
    expect(timeProductLabel('TAVRO', ['CORE_VIEW', 'TAVRO'])).toBe('mobile.time.timeoff.timeOffRequest');
    expect(timeProductLabel('TAVRO', ['CORE_ADD', 'TAVRO'])).toBe('mobile.time.timeoff.timeOffTavro');
  });
});
