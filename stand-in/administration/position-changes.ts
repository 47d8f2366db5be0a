/*
 * Serves the requests that create, revise, show and staff positions, and the job and people lists
 * used alongside them. A write passes through `read`, which checks the body against the features
 * of the company; `versionOf` and `unitsAt` then turn it into what the position book takes.
 * Translations sent with a write also go into a map shared by these routes, because the book's
 * versions have no place for change reasons. `recordOf` lays them over the version's own titles
 * and notes when the position is read back. Assigning people bypasses all this and replaces the
 * position's holders directly.
 */
import { careerOf } from '../careers';
import { problem } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import { isRecord, type Shape, wrongWith } from '../frame/shape';
import type { World } from '../frame/world';
import { findEmployee } from '../workforce';
import { allUnits, codeOf, employed, type Locale, type OrgUnit } from './org-units';
import type { Position, PositionStatus, PositionVersion } from './position-book';
import { type On, type StructureTenant } from './structure-tenants';

/** Whoever assigns her hears that it failed. */
const NEVER_ASSIGNED = '100509';
/** The service knows him as a holder, but doesn't offer him. */
const NOT_OFFERED = '100521';
/**
 * Still listed as eligible, but with null where the others get 'PRIMARY', so callers have to cope
 * with both.
 */
const WITHOUT_JOB_TYPE = '100531';

/**
 * Checked on each create and update, in both versions. `jobCode` is checked too, though `Payload`
 * leaves it out because nothing here reads it: the job is found by `jobOrgUnitId`.
 */
const common: Shape = {
  structureId: 'string',
  fte: 'number',
  jobCode: 'string',
  jobOrgUnitId: 'string',
  parentStructureNodeId: 'string',
  effectiveDate: 'string',
  // The cast merely satisfies the type of `includes`. A missing value or one of another type
  // matches no entry and fails the check.
  statusCode: (value: unknown) => ['ACTIVE', 'INACTIVE', 'PROPOSED'].includes(value as string),
};
/**
 * Texts of a company without localisation, sent flat. A localised one sends `translations` in
 * their place.
 */
const plainTexts: Shape = { title: 'string', description: 'string', alternatePositionNumber: 'string' };
/**
 * Checked just for companies with effective dating and no localisation. In localised bodies the
 * reasons travel inside each translation.
 */
const reasons: Shape = { reason: 'string', reasonDescription: 'string' };

/**
 * A body that has passed `read`. Which of the optional texts are filled depends on the company:
 * either the flat ones or `translations`.
 */
interface Payload {
  readonly structureId: string;
  readonly fte: number;
  readonly jobOrgUnitId: string;
  readonly parentStructureNodeId: string;
  readonly jobStructureNodeId?: string;
  readonly effectiveDate: string;
  readonly statusCode: PositionStatus;
  readonly reason?: string;
  readonly reasonDescription?: string;
  readonly title?: string;
  readonly description?: string;
  readonly alternatePositionNumber?: string;
  readonly translations?: readonly Translation[];
}
interface Translation {
  readonly localeCode: Locale;
  readonly title: string;
  readonly description: string;
  readonly alternatePositionNumber: string;
  readonly reason: string;
  readonly reasonDescription: string;
}

/** How positions are made, changed and given to people. */
export function positionChangeRoutes<Route>(
  { clock }: World,
  on: (...args: Parameters<On>) => Route,
): readonly Route[] {
  const has = ({ features }: StructureTenant, feature: string) => features.includes(feature);
  /** The texts as stored beside the version: change reasons belong to them. */
  const texts = new Map<string, readonly Translation[]>();
  // The start day is part of the key because each version of a position has its own reasons.
  // Writing again for the same position and day replaces the earlier texts.
  const keyOf = (id: string, start: string) => `${id} ${start}`;

  // Gives back the body as a payload or throws a 400. The version is compared first, since the
  // shape to check against depends on the same feature. `more` adds the fields that just one route
  // needs.
  const read = (its: StructureTenant, body: unknown, version: string, more: Shape = {}): Payload => {
    const isLocalised = has(its, 'LOCALISATION_ENABLED');
    // Two booleans that differ: v1 for a localised company is turned down just as v2 is for any
    // other.
    if ((version === 'v2') !== isLocalised) throw problem(400, 'This version is for companies of another kind');
    // Spreading `false` adds nothing, so the reasons drop out when their condition fails.
    // `Array.isArray` serves as a check function here and says nothing about the entries; those
    // are looked at below.
    const shape: Shape = {
      ...common,
      ...more,
      ...(isLocalised ? { translations: Array.isArray } : plainTexts),
      ...(has(its, 'EFFECTIVE_DATING') && !isLocalised && reasons),
    };
    const wrong = wrongWith(body, shape);
    if (wrong) throw problem(400, wrong);
    const payload = body as Payload;
    // Finds the first entry that breaks a rule. A blank French title passes, a blank English one
    // doesn't, and a list without any English entry passes as well.
    const bad = payload.translations?.find(
      ({ localeCode, title }) => !localeCode || (localeCode === 'en-US' && !title.trim()),
    );
    // An empty list has no entry for `find` to catch, so its length is tested separately. Without
    // `translations` the comparison is `undefined === 0`, and flat bodies get through.
    if (bad || payload.translations?.length === 0)
      throw problem(400, 'Each text needs its locale, and English a title');
    return payload;
  };
  // Brings both kinds of body into one form, with titles and notes by locale. The number and the
  // end day are missing from the result, as the payload has neither.
  const versionOf = (payload: Payload): Omit<PositionVersion, 'positionNumber' | 'end'> => {
    const { title = '', description = '', alternatePositionNumber = '', translations = [] } = payload;
    // A version has room for one alternate number, so the first translation supplies it. With
    // 'A-1' in the first and 'B-2' in the second, the version gets 'A-1', while the map of texts
    // keeps both. An empty string in the first also counts, because `??` passes over null and
    // undefined alone.
    const own = translations[0];
    return {
      start: payload.effectiveDate,
      titles: translations.length
        ? Object.fromEntries(translations.map((one) => [one.localeCode, one.title]))
        : { 'en-US': title },
      notes: translations.length
        ? Object.fromEntries(translations.map((one) => [one.localeCode, one.description]))
        : { 'en-US': description },
      alternatePositionNumber: own?.alternatePositionNumber ?? alternatePositionNumber,
      fte: payload.fte,
      statusCode: payload.statusCode,
    };
  };

  // Collects the units on the way down to the node, keyed by type code. Either node will do as the
  // end of the path, because the job is set from `jobOrgUnitId` at the end and overrides a JOB
  // found on the way.
  const unitsAt = ({ book }: StructureTenant, payload: Payload): Position['units'] => {
    const structure = book.find(payload.structureId);
    const node = payload.jobStructureNodeId ?? payload.parentStructureNodeId;
    // The keys go in from the top of the structure downwards. The position history joins the
    // values in that order to show a path, so the order matters.
    const units = Object.fromEntries(
      book.pathOf(structure, node).map(({ typeId, unit }) => [codeOf(typeId), unit]),
    ) as Record<string, OrgUnit>;
    // Searched among the jobs of today, whatever the effective date of the payload is.
    const job = allUnits('JOB', clock.today()).find(({ orgUnitId }) => orgUnitId === payload.jobOrgUnitId);
    if (!job) throw problem(400, 'jobOrgUnitId names no job');
    return { ...units, JOB: job };
  };

  // Builds the full answer for one position: the version of the day asked for, or of today, with
  // its texts, job and holders.
  const recordOf = (request: SignedInRequest, its: StructureTenant) => {
    const { positions } = its;
    const position = positions.find(request.params['id']);
    const version = positions.versionOn(position, request.query.get('effective-date') ?? clock.today());
    // The header's beginning decides: 'fr-FR,en' gives 'fr-CA', while 'en,fr' or no header gives
    // 'en-US'.
    const locale: Locale = request.headers['accept-language']?.startsWith('fr') ? 'fr-CA' : 'en-US';
    // Looked up by the day the version starts, not by the day asked for, since that is how the
    // writes file them.
    const stored = texts.get(keyOf(position.positionId, version.start));
    // The version decides which locales there are. Its own texts and empty reasons come first,
    // then whatever was stored for that locale overrides them. A version that came without
    // translations through these routes keeps the empty reasons.
    const translations = (Object.keys(version.titles) as Locale[]).map((localeCode): Translation => ({
      title: version.titles[localeCode] ?? '',
      description: version.notes[localeCode] ?? '',
      alternatePositionNumber: version.alternatePositionNumber,
      reason: '',
      reasonDescription: '',
      ...stored?.find((one) => one.localeCode === localeCode),
      localeCode,
    }));
    // A position made through v1 has English alone, so a French reader gets the first text there
    // is instead of none.
    const shown = translations.find(({ localeCode }) => localeCode === locale) ?? translations[0];
    const isLocalised = has(its, 'LOCALISATION_ENABLED');
    return {
      positionId: position.positionId,
      positionNumber: version.positionNumber,
      alternatePositionNumber: shown?.alternatePositionNumber,
      title: shown?.title,
      description: shown?.description,
      reason: shown?.reason,
      reasonDescription: shown?.reasonDescription,
      fte: version.fte,
      statusCode: version.statusCode,
      effectiveDate: version.start,
      positionCreationDate: position.versions[0]?.start,
      jobOrgUnitId: position.units['JOB']?.orgUnitId,
      employees: positions.holdersOn(position).map(({ eeid, employeeFte, isPending }) => {
        // Somebody the workforce doesn't know appears with empty names, and the rest of the record
        // still goes out.
        const { firstName = '', lastName = '' } = findEmployee(eeid) ?? {};
        return {
          employeeId: eeid,
          firstName,
          lastName,
          employeeName: `${firstName} ${lastName}`,
          employeeFte,
          availableFte: positions.freeFteOf(eeid),
          positionEmployeeStatusCode: isPending ? 'APPROVED' : 'ASSIGNED',
        };
      }),
      ...(isLocalised && { translations }),
    };
  };

  return [
    on('GET /api/pa/v1/jobs/on-date/:day', () =>
      allUnits('JOB', clock.today()).map(({ orgUnitId, orgUnitCode, orgUnitTitle }) => ({
        jobOrgUnitId: orgUnitId,
        jobCode: orgUnitCode,
        jobTitle: orgUnitTitle,
      })),
    ),
    on('GET /api/pa/BEFE/v1/eligible-employees', ({ query }, { positions }) => {
      const job = allUnits('JOB', clock.today()).find(({ orgUnitId }) => orgUnitId === query.get('job-org-unit-id'));
      if (!job) throw problem(400, 'job-org-unit-id names no job');
      // The first career entry has to bear the title of the job. Titles are compared because the
      // entry is matched by name, not by the unit's id.
      const people = employed().filter(
        (one) => one.eeid !== NOT_OFFERED && careerOf(one)[0]?.jobTitle === job.orgUnitTitle,
      );
      return {
        employeesData: people.map(({ eeid, firstName, lastName }) => ({
          employeeId: eeid,
          employeeName: `${firstName} ${lastName}`,
          employeeNumber: eeid,
          availableFte: positions.freeFteOf(eeid),
          jobType: eeid === WITHOUT_JOB_TYPE ? null : 'PRIMARY',
        })),
      };
    }),
    on('POST /api/bs/v1/structures/:id/jobs/on-date/:day', ({ params, body }, { book }) => {
      const structure = book.find(params['id']);
      const wrong = wrongWith(body, { parentStructureNodeId: 'string', orgUnitId: 'string' });
      if (wrong) throw problem(400, wrong);
      const { parentStructureNodeId, orgUnitId } = body as Readonly<Record<string, string>>;
      const unit = allUnits('JOB', clock.today()).find((one) => one.orgUnitId === orgUnitId);
      if (!unit) throw problem(400, 'orgUnitId names no job');
      return { id: book.jobNode(structure, parentStructureNodeId!, unit) };
    }),
    ...(['v1', 'v2'] as const).flatMap((version) => [
      on(`POST /api/pa/${version}/positions`, ({ body }, its) => {
        const payload = read(its, body, version, { 'jobStructureNodeId?': 'string' });
        // The position has to be added first: its id is half of the key under which the texts are
        // filed below. `unitsAt` throws for an unknown job before anything is added.
        const position = its.positions.add(unitsAt(its, payload), versionOf(payload));
        if (payload.translations) texts.set(keyOf(position.positionId, payload.effectiveDate), payload.translations);
        const structure = its.book.find(payload.structureId);
        // Without a job node in the body, the book is asked for one under the given parent. The
        // JOB is there to pass on, as `unitsAt` either sets it or throws.
        const node =
          payload.jobStructureNodeId ??
          its.book.jobNode(structure, payload.parentStructureNodeId, position.units['JOB']!);
        return {
          positionId: position.positionId,
          jobStructureNodeId: node,
          jobOrgUnitId: payload.jobOrgUnitId,
          parentStructureNodeId: its.book.node(structure, node).parentId,
        };
      }),
      on(`POST /api/pa/${version}/positions/update`, ({ body }, its) => {
        const payload = read(its, body, version, { positionId: 'string' });
        const { positionId } = body as { positionId: string };
        const holders = its.positions.holdersOn(its.positions.find(positionId));
        // Refused before `put`, so a position with holders keeps its versions and texts unchanged.
        if (payload.statusCode === 'INACTIVE' && holders.length > 0) throw problem(409, 'People hold the position');
        its.positions.put(positionId, versionOf(payload));
        if (payload.translations) texts.set(keyOf(positionId, payload.effectiveDate), payload.translations);
        return { positionId };
      }),
      on(`GET /api/pa/${version}/positions/:id`, (request, its) => {
        // There is no body to hand to `read` here, so its rule about versions is repeated.
        if ((version === 'v2') !== has(its, 'LOCALISATION_ENABLED')) throw problem(400, 'Not for this company');
        return recordOf(request, its);
      }),
    ]),
    on('POST /api/pa/v1/positions/:id/show-popup', ({ params, body }, { positions }) => {
      // Without an object as body the day becomes '', and without the field it becomes
      // 'undefined'. Neither equals a start day, so the answer is false instead of an error.
      const day = isRecord(body) ? String(body['effectiveDate']) : '';
      // Just the exact start counts. For a version that starts on 2024-01-01, asking about
      // 2024-03-01 gives false, even if it is in force then.
      return { versionFound: positions.find(params['id']).versions.some(({ start }) => start === day) };
    }),
    on('POST /api/pa/v1/positions/assign-employees/on-date/:day', ({ body }, { positions }) => {
      const wrong = wrongWith(body, { positionId: 'string', employees: Array.isArray });
      if (wrong) throw problem(400, wrong);
      const { positionId, employees } = body as {
        positionId: string;
        employees: readonly { employeeId: string; employeeFte: number }[];
      };
      // Taken before the change, to tell those who already hold the position from newcomers.
      const before = positions.find(positionId).holders;
      // The person who can't be assigned still passes if she is a holder already; otherwise
      // sending the full list again would push her out.
      const assigned = employees.filter(
        ({ employeeId }) => employeeId !== NEVER_ASSIGNED || before.some(({ eeid }) => eeid === employeeId),
      );
      // The list sent replaces the holders, so whoever is left out loses the position. Those who
      // stay keep their `from` day and other marks, newcomers start today, and `employeeFte` comes
      // last so that the new share wins.
      positions.change(positionId, () => ({
        holders: assigned.map(({ employeeId, employeeFte }) => ({
          ...(before.find(({ eeid }) => eeid === employeeId) ?? { eeid: employeeId, from: clock.today() }),
          employeeFte,
        })),
      }));
      // Covers each person sent, in the order sent. `includes` compares by identity, which works
      // because `filter` hands on the same objects.
      return {
        employeeResponse: employees.map((one) => ({
          employeeId: one.employeeId,
          status: assigned.includes(one) ? 'ASSIGNED' : 'FAILED',
        })),
      };
    }),
  ];
}
