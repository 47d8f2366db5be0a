/*
 * Serves time-off balances, the bookings behind them, and manual corrections. Reading routes find
 * the persona, then ask the book, which works a balance out from its bookings. Corrections pass
 * managed, which wants the caller to lead the employee, and checkAmount, which refuses a change
 * that takes today's balance below zero, before they touch the book's `manual` map. Because
 * balances are computed on request, a correction needs no second update elsewhere.
 */
import { problem } from '../../frame/answer';
import { onGateway, type Route, type SignedInRequest } from '../../frame/area';
import type { World } from '../../frame/world';
import { leads } from '../../workforce';
import { companyOf, ownPersona, type Persona, personaFor, personaOf, refusal } from './workforce-time';
import type { TimeOffBook } from './workforce-time-off-book';
import {
  CONFIGURATIONS,
  DAY_TEXT,
  listIn,
  pages,
  type Policy,
  revisionsOf,
  type Transaction,
  whose,
} from './workforce-time-off-policies';

/** What somebody has left, what has made it so, and how a manager corrects it. */
export function balanceRoutes({ clock }: World, book: TimeOffBook): readonly Route[] {
  const { manual, newId, policiesOf, policyOf, bookingsOf, balanceOf } = book;
  /** Nobody adjusts their own balance. */
  const managed = (request: SignedInRequest, id: string | undefined): Persona => {
    const persona = personaFor(request, id);
    if (!leads(request.user.eeid, persona.employee.eeId)) throw refusal(403, 'errors.noRight');
    return persona;
  };
  // `change` is the difference a correction makes, and exactly zero left is still allowed. With 5
  // left, lowering an entry from 10 to 4 is a change of -6 and refused.
  const checkAmount = (persona: Persona, one: Policy, change: number) => {
    const left = balanceOf(persona, one, clock.today()).currentBalance;
    if (left + change < 0) throw refusal(400, 'errors.balanceTooLow', { 0: left });
  };
  // Looks through the lists of all personas, as the path names the transaction alone. The list
  // returned is the one held in `manual`, so callers change the book by writing to it. Bookings
  // the book derives, such as accruals and usage, aren't in there and give 404.
  const manualOf = (request: SignedInRequest) => {
    companyOf(request);
    const [personaId, list] =
      [...manual].find(([, all]) => all.some(({ id }) => id === request.params['transaction'])) ?? [];
    const at = list?.findIndex(({ id }) => id === request.params['transaction']) ?? -1;
    const transaction = list?.[at];
    if (!list || !transaction) throw problem(404, 'No such manual transaction');
    // The right is checked here, once the owner is known, so PATCH and DELETE get it along with
    // the entry.
    return { persona: managed(request, personaId), list, at, transaction };
  };

  // Both days must be given in the form of DAY_TEXT. Policies in dollars are left out, and today's
  // year sets where the revisions of vacation change.
  const codes = (persona: Persona, { query }: SignedInRequest) => {
    const [from, to] = [query.get('startDate') ?? '', query.get('endDate') ?? ''];
    if (!DAY_TEXT.test(from) || !DAY_TEXT.test(to)) throw problem(400, 'startDate and endDate must be days');
    return policiesOf(persona)
      .filter(({ accrualUnit }) => accrualUnit !== 'DOLLARS')
      .map((one) => ({ id: one.id, policyRevisionInfoDtos: revisionsOf(one, clock.today().slice(0, 4)) }));
  };

  return [
    // by employee number and company: how the app finds a member of the team
    onGateway('GET /api/v1/toa/personas/:employee', (request) => {
      // For example 100245-C1: the employee number, then the company, which must match that of the
      // request.
      const [eeid = '', coid = ''] = (request.params['employee'] ?? '').split('-');
      if (companyOf(request) !== coid) throw problem(403, 'The header COID names another company');
      return personaFor(request, personaOf(eeid, coid).id);
    }),
    onGateway('GET /api/v1/toa/personas/:persona/balances', (request) => {
      const persona = whose(request);
      const day = request.query.get('asOfDate') ?? '';
      if (!DAY_TEXT.test(day)) throw problem(400, 'asOfDate must be a day');
      // Without policyId the answer has a balance for each policy of the persona.
      const only = request.query.get('policyId');
      return policiesOf(persona)
        .filter(({ id }) => !only || id === only)
        .map((one) => balanceOf(persona, one, day));
    }),
    onGateway('GET /api/v1/toa/personas/:persona/balance-transactions', (request) => {
      const persona = whose(request);
      const [year, types, policies] = [
        request.query.get('year') ?? '',
        listIn(request, 'transactionTypes'),
        listIn(request, 'policyIds'),
      ];
      // Each filter is optional: a missing year becomes empty text, which every date starts with,
      // and a missing list falls back to true.
      const found = bookingsOf(persona).filter(
        (one) =>
          one.effectiveDate.startsWith(year) &&
          (types?.includes(one.transactionType) ?? true) &&
          (policies?.includes(one.policy.id) ?? true),
      );
      return pages(found, request).map((one) => ({ ...one, persona }));
    }),
    onGateway('POST /api/v1/toa/balance-transactions', (request) => {
      const body = request.body as Omit<Transaction, 'id' | 'policy'> & { personaId: string; policyId: string };
      const persona = managed(request, body.personaId);
      const one = policyOf(persona, body.policyId);
      if (body.transactionType !== 'MANUAL' || !DAY_TEXT.test(body.effectiveDate) || !Number.isFinite(body.value)) {
        throw problem(400, 'A manual transaction has a day and a value');
      }
      checkAmount(persona, one, body.value);
      const { effectiveDate, value, notes } = body;
      const booked = { id: newId('bt'), policy: one, transactionType: 'MANUAL', effectiveDate, value, notes };
      // A new array takes the place of the old one, which also covers a persona without
      // corrections so far.
      manual.set(persona.id, [...(manual.get(persona.id) ?? []), booked]);
      return { id: booked.id };
    }),
    onGateway('PATCH /api/v1/toa/balance-transactions/:transaction', (request) => {
      const { persona, list, at, transaction } = manualOf(request);
      const { effectiveDate, value, notes } = request.body as Transaction;
      // The value being replaced is taken off, so an unchanged amount is a change of 0.
      checkAmount(persona, transaction.policy, value - transaction.value);
      list[at] = { ...transaction, effectiveDate, value, notes };
      return { id: transaction.id };
    }),
    onGateway('DELETE /api/v1/toa/balance-transactions/:transaction', (request) => {
      const { persona, list, at, transaction } = manualOf(request);
      checkAmount(persona, transaction.policy, -transaction.value);
      list.splice(at, 1);
      return {};
    }),
    onGateway('GET /api/v1/toa/time-off-policies/personas/:persona/policies', (request) => {
      const isWithMoney = request.query.get('dollarPolicyIncluded') === 'true';
      return policiesOf(whose(request)).filter(({ accrualUnit }) => isWithMoney || accrualUnit !== 'DOLLARS');
    }),
    onGateway('GET /api/v1/toa/time-off-policies/:policy/configuration', (request) => {
      companyOf(request);
      // A policy without an entry, such as volunteering, doesn't allow part of a day.
      return CONFIGURATIONS[request.params['policy'] ?? ''] ?? { allowPartialDay: false };
    }),
    onGateway('GET /api/v1/toa/employee/get-my-request-policies', (request) => codes(ownPersona(request), request)),
    onGateway('GET /api/v1/toa/employee/get-request-persona-policies', (request) =>
      codes(personaFor(request, request.query.get('personaId') ?? ''), request),
    ),
  ];
}
