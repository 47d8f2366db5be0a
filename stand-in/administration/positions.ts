/*
 * Turns a company's positions into table rows, pages and small answers, and deletes positions or
 * single versions of them. The place of a position in a structure is worked out anew from its org
 * units, by walking down the tree. The list routes gather the positions below a path, make rows of
 * them and hand these to one shared step that filters, sorts and pages; the export runs the same
 * step with a page that has no practical end. The state lives in the tenant's books, and the
 * delete routes change it before they ask whether the job still has positions.
 */
import { Answer, json, problem } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import { isRecord } from '../frame/shape';
import type { World } from '../frame/world';
import { findEmployee } from '../workforce';
import { codeOf } from './org-units';
import type { Holder, Position, PositionStatus, PositionVersion } from './position-book';
import type { Structure, StructureNode } from './structure-book';
import { type On, type StructureTenant } from './structure-tenants';

const STATUS_TEXTS: Readonly<Record<PositionStatus, string>> = {
  ACTIVE: 'Active',
  INACTIVE: 'Inactive',
  PROPOSED: 'Proposed',
};
/** Nobody has told what kind of job he has there. */
const WITHOUT_JOB_TYPE = '100531';
/** The job node of his position is gone, though the tree still shows it. */
const WITHOUT_NODE = '100529';

/** What the position service answers. It works on the structures that the other service keeps. */
export function positionRoutes<Route>({ clock }: World, on: (...args: Parameters<On>) => Route): readonly Route[] {
  // A function rather than a value, so that the routes don't freeze the day on which they were
  // built.
  const today = () => clock.today();
  const hasDating = ({ features }: StructureTenant) => features.includes('EFFECTIVE_DATING');
  // Plain means no feature at all: a company with some feature other than EFFECTIVE_DATING is
  // neither plain nor dated.
  const isPlain = ({ features }: StructureTenant) => features.length === 0;

  const incumbentOf = ({ eeid, employeeFte, isPending }: Holder) => {
    // An id without an employee gives empty names, so the name becomes a single space instead of
    // an error.
    const { firstName = '', lastName = '' } = findEmployee(eeid) ?? {};
    const jobType = eeid === WITHOUT_JOB_TYPE ? null : 'PRIMARY';
    return { employeeId: eeid, name: `${firstName} ${lastName}`, employeeFte, jobType, isPending: !!isPending };
  };

  /** The job node under which it hangs in this structure, and the path to it. */
  const placeOf = ({ book }: StructureTenant, structure: Structure, { units }: Position): readonly StructureNode[] => {
    // Grows from the root down. With the units LOC-1 and JOB-7 it takes the root node of LOC-1,
    // then the JOB-7 node among its children, and stops where no child fits.
    const path: StructureNode[] = [];
    for (;;) {
      // The last node found is the parent for the next step, null standing for the roots. A node
      // fits when the position has the same unit under the code of the node's type.
      const next = book
        .childrenOf(structure, path.at(-1)?.id ?? null)
        .find(({ typeId, unit }) => units[codeOf(typeId)]?.orgUnitId === unit.orgUnitId);
      // The walk may end early, even with an empty path, so callers can't rely on the last node
      // being a job.
      if (!next) return path;
      path.push(next);
    }
  };

  // Works in two stages: what holds for the whole request is settled once, then the returned
  // function makes one row per position. Without a version it takes the one that versionOn gives.
  const rowOf = (its: StructureTenant, structure: Structure, request: SignedInRequest) => {
    // Only a header that begins with fr gives French; one that merely lists it later gets en-US. A
    // title missing in French falls back to the English one.
    const locale = request.headers['accept-language']?.startsWith('fr') ? 'fr-CA' : 'en-US';
    return (position: Position, version = its.positions.versionOn(position)) => {
      const path = placeOf(its, structure, position);
      // A version that starts later is shown with the holders of its first day, any other with
      // those of today, even if it has ended.
      const holders = its.positions.holdersOn(position, version.start > today() ? version.start : today());
      const job = position.units['JOB'];
      return {
        positionId: position.positionId,
        positionNumber: version.positionNumber,
        alternatePositionNumber: version.alternatePositionNumber,
        title: version.titles[locale] ?? version.titles['en-US'],
        fte: version.fte,
        startDate: version.start,
        effectivePeriod: { start: version.start, ...(version.end && { end: version.end }) },
        status: STATUS_TEXTS[version.statusCode],
        employeeCount: holders.length,
        incumbents: holders.map(incumbentOf).map(({ name, employeeFte, jobType }) => ({
          incumbent: name,
          employeeFte,
          jobType,
        })),
        jobCode: job?.orgUnitCode,
        jobTitle: job?.orgUnitTitle,
        path: path.map(({ unit }) => unit.orgUnitTitle).join('/'),
        jobStructureNodeId: path.at(-1)?.id,
        parentStructureNodeId: path.at(-2)?.id,
        structureId: structure.id,
      };
    };
  };
  type Row = ReturnType<ReturnType<typeof rowOf>>;

  // Rows carry the status as display text, while the filter names codes, so the codes come along
  // in a map by position id.
  const pageOf = (rows: readonly Row[], codes: ReadonlyMap<string, PositionStatus>, query: URLSearchParams) => {
    // An absent parameter gives undefined and lets the defaults below apply. One that is present
    // but empty counts as 0.
    const number = (name: string) => (query.has(name) ? Number(query.get(name)) : undefined);
    const [size, page] = [number('pageSize') ?? 25, number('page') ?? 1];
    // the client encodes the text once more than an address needs
    const text = decodeURIComponent(query.get('search') ?? '').toLowerCase();
    // Codes are separated by semicolons, as in ACTIVE;PROPOSED. Without the parameter no status is
    // left out.
    const statuses = query.get('filter')?.split(';');
    const [from, to] = [query.get('effectiveFrom'), query.get('effectiveTo')];
    // A row has to meet every condition, but the text may stand in the title, the number or the
    // name of any incumbent. An empty text is contained in every string and so filters nothing out
    // by itself. The bounds for fte and start date are inclusive; dates are compared as strings,
    // which needs a year-first format.
    const found = rows.filter(
      ({ title, positionNumber, incumbents, fte, startDate, positionId }) =>
        [title, positionNumber, ...incumbents.map(({ incumbent }) => incumbent)].some((one) =>
          one?.toLowerCase().includes(text),
        ) &&
        (!statuses || statuses.includes(codes.get(positionId)!)) &&
        fte >= (number('fteStart') ?? 0) &&
        fte <= (number('fteEnd') ?? Infinity) &&
        (!from || startDate >= from) &&
        (!to || startDate <= to),
    );
    // Fields count in their order and a leading hyphen turns one round: -fte,title puts the
    // highest fte first and settles ties by title.
    const fields = (query.get('sort') ?? 'title').split(',');
    // Incumbents are a list, so the first name stands for all of them. The cast only satisfies the
    // compiler; the field may be any key of a row.
    const valueOf = (row: Row, field: string) => {
      const value = field === 'incumbents' ? row.incumbents[0]?.incumbent : row[field as 'title'];
      return value ?? '';
    };
    const sorted = found.toSorted((a, b) => {
      for (const field of fields) {
        const key = field.replace('-', '');
        // Values are compared as text with numeric order, so that P-2 comes before P-10 and an fte
        // needs no case of its own.
        const order = String(valueOf(a, key)).localeCompare(String(valueOf(b, key)), 'en', { numeric: true });
        if (order !== 0) return field.startsWith('-') ? -order : order;
      }
      return 0;
    });
    // Pages count from 1: with size 25, page 2 is slice(25, 50). The total is that of the filtered
    // rows before paging.
    return { list: sorted.slice((page - 1) * size, page * size), totalCount: found.length };
  };

  /** Of every job. The levels are those right above a position. */
  const allOf = (request: SignedInRequest, its: StructureTenant, query = request.query) => {
    const structure = its.book.find(request.params['structure']);
    const levels = request.query.get('orgLevels')?.split(';');
    // The list starts from the first root only, handed over as a path of one node.
    const positions = its.positions.below(its.book.childrenOf(structure, null).slice(0, 1)).filter((one) => {
      // This is the node right above the last one, so for LOC-1 / JOB-7 it is LOC-1. A position
      // with fewer than two nodes in the tree has none and is dropped, even when no levels are
      // asked for.
      const above = placeOf(its, structure, one).at(-2);
      return above && (!levels || levels.includes(codeOf(above.typeId)));
    });
    // Its second parameter is a version, which is why it is called through an arrow below: given
    // straight to map, it would take the index for one.
    const toRow = rowOf(its, structure, request);
    const codes = new Map(positions.map((one) => [one.positionId, its.positions.versionOn(one).statusCode]));
    return pageOf(
      positions.map((one) => toRow(one)),
      codes,
      query,
    );
  };

  const listOf = (request: SignedInRequest, its: StructureTenant) => {
    const structure = its.book.find(request.params['structure']);
    // An unknown node ends in a 404 here, before any position is looked up.
    const path = its.book.pathOf(structure, request.params['node']!);
    const positions = its.positions.below(path);
    const toRow = rowOf(its, structure, request);
    const codes = new Map(positions.map((one) => [one.positionId, its.positions.versionOn(one).statusCode]));
    return pageOf(
      positions.map((one) => toRow(one)),
      codes,
      request.query,
    );
  };
  /** Whether a job has no position left anywhere below its node. */
  const isLast = (its: StructureTenant, { units }: Position): boolean => {
    // The first published structure decides. Without one, or if the position has no place in it,
    // the answer is true. Callers remove first, since otherwise the position itself could still be
    // counted.
    const structure = its.book.all().find(({ status }) => status === 'PUBLISHED');
    const path = structure && placeOf(its, structure, { units } as Position);
    return !path?.length || its.positions.below(path).length === 0;
  };
  // A version that starts today is already in force; a proposed one may go whatever its start.
  const mayGo = ({ start, statusCode }: PositionVersion) => start > today() || statusCode === 'PROPOSED';

  return [
    on('GET /api/pa/v1/positions/structures/:structure/all', (request, its) => allOf(request, its)),
    on('GET /api/pa/v1/positions/structures/:structure/all/export', (request, its) => {
      // A copy, so that the request keeps its own page. Search, filters and sorting still apply to
      // the export.
      const query = new URLSearchParams(request.query);
      query.set('page', '1');
      query.set('pageSize', String(Number.MAX_SAFE_INTEGER));
      const { list } = allOf(request, its, query);
      const columns = ['jobCode', 'jobTitle', 'positionNumber', 'title', 'fte', 'startDate', 'path', 'status'] as const;
      const lines = list.map((row) => columns.map((column) => `"${row[column] ?? ''}"`).join());
      return new Answer(
        200,
        { 'content-type': 'text/csv', 'content-disposition': 'attachment; filename="positions.csv"' },
        [columns.join(), ...lines].join('\r\n'),
      );
    }),
    on('GET /api/pa/v1/positions/structures/:structure/:node', (request, its) => {
      if (isPlain(its)) throw problem(400, 'Without dates and localised names the list needs its day');
      return listOf(request, its);
    }),
    on('GET /api/pa/v1/positions/on-date/:day/:structure/:node', (request, its) => {
      if (!isPlain(its)) throw problem(400, 'This list is for companies without dates and localised names');
      // listOf takes no day, so a different one would silently get the same list.
      if (request.params['day'] !== today()) throw problem(400, 'The day has to be today');
      return listOf(request, its);
    }),
    on('GET /api/pa/node-summary/v1/structure-node/:node/on-date/:day', ({ params }, { book }) => {
      // The address names no structure, so the node is looked for in all of them.
      const structure = book.all().find(({ nodes }) => nodes.some(({ id }) => id === params['node']));
      if (!structure) throw problem(404, 'No such node');
      const names = book.pathOf(structure, params['node']!).map(({ unit }) => unit.orgUnitTitle);
      return { result: { name: names.at(-1), path: names.join('/') } };
    }),
    on('GET /api/pa/v1/positions/:id/versions', (request, its) => {
      const position = its.positions.find(request.params['id']);
      const structure = its.book.find(request.query.get('structure-id') ?? undefined);
      const current = its.positions.versionOn(position);
      // Compared by identity: the current version is left out only if versionOn hands back the
      // very object from this list.
      const others = position.versions.filter((version) => version !== current);
      return others.map((version) => rowOf(its, structure, request)(position, version));
    }),
    on('GET /api/pa/v1/positions/:id/employees/on-date/:day', ({ params }, { positions }) => {
      const position = positions.find(params['id']);
      return positions
        .holdersOn(position, params['day'])
        .map(incumbentOf)
        .map(({ employeeId, name, employeeFte, jobType }) => ({
          employeeNumber: employeeId,
          employeeName: name,
          employeeFte,
          jobType,
        }));
    }),
    on('GET /api/pa/v1/positions/:id/validate-movement', ({ params }, { positions }) => {
      const position = positions.find(params['id']);
      const current = positions.holdersOn(position);
      // Somebody who starts today is not counted as future.
      const future = position.holders.filter(({ from }) => from > today());
      const names = (holders: readonly Holder[]) =>
        holders.map(incumbentOf).map(({ employeeId, name }) => ({ employeeId, employeeName: name }));
      // Spreading false adds nothing, so a key is absent when its list would be empty, and an
      // empty object means that nobody stands in the way.
      return {
        ...(current.length > 0 && { currentEmployees: names(current) }),
        ...(future.length > 0 && { futureDatedEmployees: names(future) }),
      };
    }),
    on('GET /api/pa/v1/job-nodes/:node/positions/:id', ({ params }, { positions, book }) => {
      const position = positions.find(params['id']);
      const isThere = book.all().some(({ nodes }) => nodes.some(({ id }) => id === params['node']));
      const isGone = position.holders.some(({ eeid }) => eeid === WITHOUT_NODE);
      return { status: isThere && !isGone ? 'FOUND' : 'NOT_FOUND' };
    }),
    on('POST /api/pa/v1/positions/:id/delete', ({ params, query }, its) => {
      const position = its.positions.find(params['id']);
      const day = query.get('effective-date');
      // The date is required with effective dating and refused without it; an empty one counts as
      // missing.
      if (hasDating(its) !== !!day) throw problem(400, 'effective-date belongs to companies with effective dating');
      if (day && !mayGo(its.positions.versionOn(position, day))) throw problem(409, 'The position is in force');
      // Takes away the whole position, whatever the day. It has to come before isLast, which looks
      // at what remains.
      its.positions.remove(position.positionId);
      return { positionId: position.positionId, isLastPosition: isLast(its, position) };
    }),
    on('POST /api/pa/v1/positions/:id/delete/position-version', ({ params, body }, its) => {
      const position = its.positions.find(params['id']);
      const start = isRecord(body) ? String(body['startDate']) : '';
      const version = position.versions.find((one) => one.start === start);
      // A start that fits no version passes this check and is left to removeVersion.
      if (version && !mayGo(version)) throw problem(409, 'The version is in force');
      its.positions.removeVersion(position, start);
      return json({ isLastPosition: isLast(its, position) });
    }),
  ];
}
