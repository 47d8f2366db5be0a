import { json, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { isRecord } from '../frame/shape';
import type { World } from '../frame/world';
import { type Locale, orgTypes } from './org-units';
import { positionChangeRoutes } from './position-changes';
import { positionHistoryRoutes } from './position-history';
import { positionImportRoutes } from './position-imports';
import { positionMoveRoutes } from './position-moves';
import { positionRoutes } from './positions';
import { statuses, type Structure } from './structure-book';
import { structureNodeRoutes } from './structure-nodes';
import { readRules, readTexts, recordOf, ruleOf } from './structure-records';
import {
  administrationRights,
  ADMINISTRATOR,
  changeRights,
  defaultRules,
  english,
  ONLY_LOOKS,
  type StructureTenant,
  structureTenants,
  viewRights,
} from './structure-tenants';

const locales: readonly { readonly contextLanguage: Locale; readonly localeCode: Locale }[] = [
  { contextLanguage: 'en-US', localeCode: 'en-US' },
  { contextLanguage: 'fr-CA', localeCode: 'fr-CA' },
];

function routes(world: World, known: ReadonlyMap<string, StructureTenant>) {
  const { settings, clock } = world;
  const ofTenant = ({ tenant }: SignedInRequest) => known.get(tenant.id)!;

  /** Whoever asks for more than the rights allow is refused, whatever the app shows. */
  const may = (request: SignedInRequest, rights: readonly string[]) => {
    const granted = administrationRights(request.user, settings);
    if (!rights.every((name) => granted[name])) throw problem(403, 'You have no right to this');
  };
  const on = (route: string, answer: (request: SignedInRequest, its: StructureTenant) => unknown) =>
    onGateway(route, (request) => {
      may(request, viewRights);
      if (!route.startsWith('GET')) may(request, changeRights.slice(0, 2));
      return answer(request, ofTenant(request));
    });

  const record = (request: SignedInRequest, structure: Structure, status?: Structure['status']) =>
    recordOf(request, ofTenant(request).features, structure, status);
  const isDraft = ({ status }: Structure) => status === statuses.draft;

  return [
    ...positionRoutes(world, on),
    ...positionChangeRoutes(world, on),
    ...positionMoveRoutes(world, on),
    ...positionHistoryRoutes(world, on),
    ...positionImportRoutes(world, on),
    ...structureNodeRoutes(on),
    on('GET /api/orchestrator/v1/tenant', (_, { features, isActive }) => ({
      statusCode: isActive.bs && isActive.pa ? 'ACTIVE' : 'INACTIVE',
      features,
    })),
    on('GET /api/orchestrator/v1/tenant/locales', () => locales),
    ...(['bs', 'pa'] as const).flatMap((side) => [
      on(`PUT /api/${side}/v1/tenant`, ({ body }, its) => {
        if (!isRecord(body) || body['statusCode'] !== 'ACTIVE') throw problem(400, 'statusCode has to be ACTIVE');
        if (side === 'bs' && !its.isActive.pa) throw problem(409, 'The position service comes first');
        its.isActive[side] = true;
        if (side === 'bs' && its.book.all().length === 0) {
          const starter = its.book.add([english('Northlake Foods', 'The first structure')], defaultRules);
          its.book.generate(starter, true);
        }
        return { statusCode: 'ACTIVE' };
      }),
      on(`GET /api/${side}/v1/sync-status`, (request, { book }) =>
        book.all().map((structure) => ({ ...record(request, structure, book.statusOn(side, structure)) })),
      ),
      on(`GET /api/${side}/v1/structures/:id`, (request, { book }) => {
        const structure = book.find(request.params['id']);
        return record(request, structure, book.statusOn(side, structure));
      }),
    ]),
    onGateway('GET /api/bs/v1/featureflags', ({ user }) =>
      Object.entries(administrationRights(user, settings)).map(([name, active]) => ({ name, active })),
    ),
    onGateway('GET /api/pa/v1/featureflags', ({ user }) =>
      Object.entries(administrationRights(user, settings)).map(([name, active]) => ({ name, active })),
    ),

    on('GET /api/bs/v1/structures', (request, { book }) => book.all().map((structure) => record(request, structure))),
    on('GET /api/bs/v1/org-types', (request) => orgTypes.map(({ orgTypeId }, at) => ruleOf(request)(orgTypeId, at))),
    on('GET /api/bs/v1/default-rules', (request) => defaultRules.map(ruleOf(request))),
    on('GET /api/bs/v1/creation-check', (_, { book }) => ({
      isValid: !book.all().some((one) => isDraft(one) || book.isGenerating(one)),
    })),
    on('GET /api/pa/v1/position-counts', (_, { book }) =>
      book.all().map((structure) => {
        const { countsOf } = book.counter(structure);
        const root = structure.nodes.find(({ parentId }) => parentId === null);
        const counts = root && countsOf(root.id);
        return {
          structureId: structure.id,
          incumbents: counts?.cummulativeEmployeeCount ?? 0,
          openPositions: counts?.cummulativeOpenPositionCount ?? 0,
        };
      }),
    ),
    on('POST /api/bs/v1/structures', ({ body }, its) => {
      if (!isRecord(body)) throw problem(400, 'A JSON object is expected.');
      const { orgTypeRules, translations, title, description, ...rest } = body;
      if (Object.keys(rest).length > 0) throw problem(400, `"${Object.keys(rest)[0]}" is unknown here.`);
      if ((orgTypeRules as object[]).some((rule) => 'orgTypeTitle' in rule || 'orgTypeCode' in rule)) {
        throw problem(400, 'A rule is named by its type’s id alone');
      }
      if (its.book.all().some(isDraft)) throw problem(409, 'There is a draft already');
      const texts = readTexts(its, translations ?? [{ title, description, language: 'En' }]);
      const structure = its.book.add(texts, readRules(orgTypeRules));
      its.book.generate(structure);
      return json({ structureId: structure.id }, 201);
    }),
    on('PUT /api/bs/v1/structures/:id', (request, its) => {
      const structure = its.book.find(request.params['id']);
      const { body } = request;
      if (!isRecord(body)) throw problem(400, 'A JSON object is expected.');
      if (structure.status === statuses.deactivated) throw problem(409, 'The structure is deactivated');
      const texts = readTexts(its, body['translations'], structure.id);
      const rules = readRules(body['orgTypeRules']);
      const isGeneratedAnew = body['status'] === statuses.generating;
      const isUnpublished = isDraft(structure) || structure.status === statuses.failed;
      if (rules.join() !== structure.rules.join() && !(isGeneratedAnew && isUnpublished)) {
        throw problem(409, 'Other levels need a new tree, which only a draft can get');
      }
      Object.assign(structure, { texts, rules, updatedOn: clock.today() });
      if (isGeneratedAnew) its.book.generate(structure);
      return record(request, structure);
    }),
    on('DELETE /api/bs/v1/structures/:id', (request, { book }) => {
      const structure = book.find(request.params['id']);
      if (!isDraft(structure)) throw problem(409, 'Only a draft can be removed');
      book.remove(structure.id);
      return { structureId: structure.id };
    }),
    on('DELETE /api/pa/v1/structures/:id/positions', (request, { book }) => ({
      structureId: book.find(request.params['id']).id,
    })),
    on('POST /api/bs/v1/structures/:id/publish', (request, { book }) => {
      const structure = book.find(request.params['id']);
      if (!isDraft(structure) || book.hasChanged(structure))
        throw problem(409, 'This structure can’t be published now');
      for (const other of book.all()) if (other.status === statuses.published) other.status = statuses.deactivated;
      Object.assign(structure, { status: statuses.published, updatedOn: clock.today() });
      return record(request, structure);
    }),
    on('POST /api/bs/v1/structures/:id/deactivate', (request, { book }) => {
      const structure = book.find(request.params['id']);
      if (structure.status !== statuses.published) throw problem(409, 'Only a published structure can be deactivated');
      Object.assign(structure, { status: statuses.deactivated, updatedOn: clock.today() });
      return record(request, structure);
    }),
    on('POST /api/bs/v1/generate-tree/structures/:id', (request, { book }) => {
      book.generate(book.find(request.params['id']));
    }),
    on('GET /api/bs/v1/structures/:id/notification-status', (request, { book }) => ({
      showNotification: book.hasChanged(book.find(request.params['id'])),
    })),
  ];
}

export const structures: Area = {
  flags: ({ username }) => ({
    POSITION_STRUCTURE_ADMIN: username === ADMINISTRATOR || username === ONLY_LOOKS,
  }),
  routes: (world) => routes(world, structureTenants(world)),
};
