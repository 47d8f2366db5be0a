/*
 * Lists the units and locations a position can be placed under, tells whether a path is already
 * there, and carries out the move. Paths are compared as unit ids from the top down to the job.
 * The check changes nothing and the move doesn't depend on it: it has the book grow the structure
 * along the path, then gives the position its new units.
 */
import { problem } from '../frame/answer';
import { wrongWith } from '../frame/shape';
import type { World } from '../frame/world';
import { allUnits, codeOf, orgTypes, unitsBelow } from './org-units';
import type { On } from './structure-tenants';

/** Where a position can stand, and how it gets there. */
export const positionMoveRoutes = <Route>(
  { clock }: World,
  on: (...args: Parameters<On>) => Route,
): readonly Route[] => [
  on('GET /api/pa/v1/grouped-org-units', () => ({
    groupedOrgUnits: orgTypes
      .filter(({ orgTypeCode }) => !['LOC', 'JOB'].includes(orgTypeCode))
      .map(({ orgTypeCode }) => ({
        orgTypeCode,
        orgUnits: allUnits(orgTypeCode, clock.today()).map(({ orgUnitId, orgUnitTitle }) => ({
          orgUnitId,
          orgUnitName: orgUnitTitle,
        })),
      })),
  })),
  on('GET /api/bs/v1/locations', ({ query }) =>
    unitsBelow('LOC', { COMP: query.get('component-company-id') ?? '' }, clock.today()).map(
      ({ orgUnitId, orgUnitTitle }) => ({ orgUnitId, orgUnitName: orgUnitTitle }),
    ),
  ),
  on('POST /api/pa/v1/structures/:id/validate-path', ({ params, body }, { book }) => {
    const wrong = wrongWith(body, {
      orderedOrgUnitIds: 'list',
      newJobOrgUnitId: 'string',
      structureId: 'string',
      existingJobNodeId: 'string',
    });
    if (wrong) throw problem(400, wrong);
    const place = body as { orderedOrgUnitIds: string[]; newJobOrgUnitId: string; existingJobNodeId: string };
    const structure = book.find(params['id']);
    // Joined into one text, so that two paths are equal just when the same ids come in the same
    // order.
    const wanted = [...place.orderedOrgUnitIds, place.newJobOrgUnitId].join();
    const pathTo = (id: string) =>
      book
        .pathOf(structure, id)
        .map(({ unit }) => unit.orgUnitId)
        .join();
    // Has to come before the search below, which would find the position's present node as well
    // and report an ordinary existing path.
    if (pathTo(place.existingJobNodeId) === wanted) return { pathCode: 'PATH_CONFLICTED' };
    const isThere = structure.nodes.some(({ id, typeId }) => codeOf(typeId) === 'JOB' && pathTo(id) === wanted);
    return { pathCode: isThere ? 'PATH_EXISTS' : 'PATH_NEW' };
  }),
  on('POST /api/orchestrator/v1/positions/:id/move', ({ params, body }, { book, positions }) => {
    const wrong = wrongWith(body, { orderedOrgUnitIds: 'list', jobOrgUnitId: 'string', structureId: 'string' });
    if (wrong) throw problem(400, wrong);
    const place = body as { orderedOrgUnitIds: string[]; jobOrgUnitId: string; structureId: string };
    const position = positions.find(params['id']);
    // Checked before the structure grows, so a refused move leaves no new nodes behind.
    if (positions.holdersOn(position).length > 0) throw problem(409, 'People hold the position');
    // Each unit is paired with its type code, because the request names bare ids while a position
    // keeps its units by type.
    const all = orgTypes.flatMap(({ orgTypeCode }) =>
      allUnits(orgTypeCode, clock.today()).map((unit) => [orgTypeCode, unit] as const),
    );
    const ids = [...place.orderedOrgUnitIds, place.jobOrgUnitId];
    // The keys follow the order of `orgTypes`, not that of the ids sent. An id that matches no
    // unit of today is left out.
    const units = Object.fromEntries(all.filter(([, { orgUnitId }]) => ids.includes(orgUnitId)));
    book.growTo(book.find(place.structureId), ids, units);
    // Read from the old units before the change below replaces them. The history shows it as the
    // previous path.
    const path = Object.values(position.units).map(({ orgUnitTitle }) => orgUnitTitle);
    const movedFrom = { day: clock.today(), path: path.join('/') };
    positions.change(position.positionId, () => ({ units, holders: [], movedFrom }));
    return { positionId: position.positionId };
  }),
];
