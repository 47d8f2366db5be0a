import type { DemoUser } from '../demo-users';
import { json, problem } from '../frame/answer';
import { type Area, type SignedInRequest, onGateway } from '../frame/area';
import { type Shape, isRecord, wrongWith } from '../frame/shape';
import type { World } from '../frame/world';
import { tenants } from '../tenants';
import { type Locale, type OrgUnit, codeOf, findOrgType, orgTypes } from './org-units';
import { PositionBook } from './position-book';
import { positionChangeRoutes } from './position-changes';
import { positionHistoryRoutes } from './position-history';
import { positionImportRoutes } from './position-imports';
import { positionRoutes } from './positions';
import { type Structure, StructureBook, type StructureNode, type StructureTexts, statuses } from './structure-book';

const ADMINISTRATOR = 'ruth.castellanos';
const ONLY_LOOKS = 'daniel.okafor';
const locales: readonly { readonly contextLanguage: Locale; readonly localeCode: Locale }[] = [
  { contextLanguage: 'en-US', localeCode: 'en-US' },
  { contextLanguage: 'fr-CA', localeCode: 'fr-CA' },
];
export const NAME_EXISTS = 'https://errors.orvo.example/error.structures.name-exists';

const viewRights = ['PA_BUSINESS_STRUCTURES_WEB_ACCESS_VIEW', 'PA_POSITIONS_WEB_ACCESS_VIEW'];
const changeRights = [
  'PA_BUSINESS_STRUCTURES_WEB_ACCESS_ADD',
  'PA_BUSINESS_STRUCTURES_WEB_ACCESS_EDIT',
  'PA_POSITIONS_WEB_ACCESS_ADD',
  'PA_POSITIONS_WEB_ACCESS_EDIT',
];
const behaviour = { ENABLE_SECONDARY_JOB_FEATURE: true, DISABLE_JOB_STRUCTURE_NODE_CREATION: true };

/** Rights and switches of the two services; what the control page says lies over them. */
export function administrationRights({ username }: DemoUser, settings: World['settings']) {
  const isAdministrator = username === ADMINISTRATOR;
  const looks = isAdministrator || username === ONLY_LOOKS;
  const granted: Readonly<Record<string, boolean>> = {
    ...Object.fromEntries(viewRights.map((name) => [name, looks])),
    ...Object.fromEntries(changeRights.map((name) => [name, isAdministrator])),
    ...behaviour,
    ...settings.flags,
  };
  return granted;
}

/** What one company group has: its features, and its structures. */
export interface StructureTenant {
  readonly features: readonly string[];
  readonly book: StructureBook;
  readonly positions: PositionBook;
  isActive: { bs: boolean; pa: boolean };
}

const english = (title: string, description: string): StructureTexts => ({ localeCode: 'en-US', title, description });
const french = (title: string, description: string): StructureTexts => ({ localeCode: 'fr-CA', title, description });
const rulesOf = (...codes: readonly string[]) => codes.map((code) => `T-${code}`);
const allRules = rulesOf('MAST', 'COMP', 'ORG1', 'ORG2', 'LOC', 'JOB');
const defaultRules = rulesOf('MAST', 'COMP', 'ORG1', 'ORG2', 'JOB');

/** By the id of the tenant; the position service works on the same structures. */
export function structureTenants({ clock, settings }: World): ReadonlyMap<string, StructureTenant> {
  const [northlake, brand, quiet] = tenants;
  const yearsAgo = (years: number) => `${Number(clock.today().slice(0, 4)) - years}-01-01`;
  const known = new Map<string, StructureTenant>();
  const tenant = (id: string, features: readonly string[], isActive: boolean) => {
    const positions = new PositionBook(clock);
    const book = new StructureBook(clock, settings, positions);
    const entry = { features, book, positions, isActive: { bs: isActive, pa: isActive } };
    known.set(id, entry);
    return entry.book;
  };
  const first = tenant(northlake!.id, ['EFFECTIVE_DATING', 'LOCALISATION_ENABLED'], true);
  first.add(
    [
      english('Northlake Foods', 'Everybody, by company and place'),
      french('Aliments Northlake', 'Par société et lieu'),
    ],
    allRules,
    { status: statuses.published, effectiveStartDate: yearsAgo(1), updatedOn: yearsAgo(0) },
  );
  first.add([english('Northlake Foods before the merger', 'The two companies of that time')], defaultRules, {
    status: statuses.deactivated,
    effectiveStartDate: yearsAgo(4),
    updatedOn: yearsAgo(2),
  });
  first.add(
    [
      english('Northlake Foods, new departments', 'To be published'),
      french('Aliments Northlake, nouveaux services', ''),
    ],
    defaultRules,
  );
  first.add([english('Northlake Foods by division', 'Given up after a few months')], rulesOf('MAST', 'ORG1', 'JOB'), {
    status: statuses.deactivated,
    effectiveStartDate: yearsAgo(2),
    updatedOn: yearsAgo(1),
  });
  tenant(brand!.id, [], true).add([english('Northlake Brand', 'Companies, divisions and departments')], defaultRules, {
    status: statuses.published,
    effectiveStartDate: yearsAgo(1),
    updatedOn: yearsAgo(0),
  });
  tenant(quiet!.id, [], false);
  return known;
}

const textsShape: Shape = { title: 'string', description: 'string', 'localeCode?': 'string', 'language?': 'string' };
const unitShape: Shape = {
  parentStructureNodeId: 'string',
  orgUnitId: 'string',
  orgUnitCode: 'string',
  orgUnitTitle: 'string',
};

function routes(world: World, known: ReadonlyMap<string, StructureTenant>) {
  const { settings, clock } = world;
  const ofTenant = ({ tenant }: SignedInRequest) => known.get(tenant.id)!;
  const localeOf = ({ headers }: SignedInRequest): Locale =>
    headers['accept-language']?.startsWith('fr') ? 'fr-CA' : 'en-US';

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

  const ruleOf = (request: SignedInRequest) => (typeId: string, order: number) => {
    const found = findOrgType(typeId)!;
    const title = found.titles[localeOf(request)];
    return {
      order,
      orgTypeId: typeId,
      orgTypeCode: found.orgTypeCode,
      orgTypeTitle: title,
      translation: { title },
    };
  };
  const recordOf = (request: SignedInRequest, structure: Structure, status = structure.status) => {
    const { texts, rules, id, updatedOn, effectiveStartDate } = structure;
    const shown = texts.find(({ localeCode }) => localeCode === localeOf(request)) ?? texts[0];
    const isLocalised = ofTenant(request).features.includes('LOCALISATION_ENABLED');
    return {
      id,
      tenantId: request.tenant.id,
      title: shown?.title,
      description: shown?.description,
      status,
      effectiveStartDate,
      updatedOn,
      language: localeOf(request),
      isPrimary: status === statuses.published,
      orgTypeRules: rules.map(ruleOf(request)),
      ...(isLocalised && request.query.get('translations') === 'true' && { translations: texts }),
    };
  };

  const readRules = (rules: unknown): readonly string[] => {
    const ids = (Array.isArray(rules) ? rules : []).map((rule: unknown, at) => {
      if (!isRecord(rule) || rule['order'] !== at) throw problem(400, 'orgTypeRules has to count its rules from 0');
      return String(rule['orgTypeId']);
    });
    if (!ids.length || ids.some((id) => !findOrgType(id))) throw problem(400, 'orgTypeRules names no known types');
    return ids;
  };
  const readTexts = ({ features, book }: StructureTenant, given: unknown, own?: string): readonly StructureTexts[] => {
    const entries = Array.isArray(given) ? (given as unknown[]) : [];
    const wrong = entries.map((entry) => wrongWith(entry, textsShape)).find(Boolean);
    if (!entries.length || wrong) throw problem(400, wrong ?? 'translations is empty');
    const texts = entries as readonly { title: string; description: string; localeCode?: Locale; language?: string }[];
    const isLocalised = features.includes('LOCALISATION_ENABLED');
    if (texts.some(({ localeCode, language }) => (isLocalised ? !localeCode : language !== 'En'))) {
      throw problem(400, 'Each text needs its locale where names are localised, else "language" En');
    }
    const names = texts.map(({ title }) => title.trim().toLowerCase()).filter(Boolean);
    if (!names.length) throw problem(400, 'A structure needs a name');
    const isTaken = book
      .all()
      .some((other) => other.id !== own && other.texts.some(({ title }) => names.includes(title.trim().toLowerCase())));
    if (isTaken) throw problem(400, 'Another structure has this name', { type: NAME_EXISTS });
    return texts.map(({ title, description, localeCode = 'en-US' }) => ({ title, description, localeCode }));
  };

  const nodeOf = (book: StructureBook, structure: Structure, request: SignedInRequest) => {
    const { countsOf } = book.counter(structure);
    const parents = new Set(structure.nodes.map(({ parentId }) => parentId));
    return ({ id, unit, typeId, isAdded }: StructureNode) => ({
      title: unit.orgUnitTitle,
      typeTitle: findOrgType(typeId)?.titles[localeOf(request)],
      typeCode: codeOf(typeId),
      hasChildren: parents.has(id),
      ...countsOf(id),
      affectedNodeInfo: isAdded ? { isInvalid: false } : null,
      typeId,
      unitId: unit.orgUnitId,
      id,
    });
  };
  type Node = ReturnType<ReturnType<typeof nodeOf>>;
  type BaseNode = Omit<Node, 'id'> & { readonly structureNodeId: string; readonly children: readonly BaseNode[] };

  const isDraft = ({ status }: Structure) => status === statuses.draft;

  return [
    ...positionRoutes(world, on),
    ...positionChangeRoutes(world, on),
    ...positionHistoryRoutes(world, on),
    ...positionImportRoutes(world, on),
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
        book.all().map((structure) => ({ ...recordOf(request, structure, book.statusOn(side, structure)) })),
      ),
      on(`GET /api/${side}/v1/structures/:id`, (request, { book }) => {
        const structure = book.find(request.params['id']);
        return recordOf(request, structure, book.statusOn(side, structure));
      }),
    ]),
    onGateway('GET /api/bs/v1/featureflags', ({ user }) =>
      Object.entries(administrationRights(user, settings)).map(([name, active]) => ({ name, active })),
    ),
    onGateway('GET /api/pa/v1/featureflags', ({ user }) =>
      Object.entries(administrationRights(user, settings)).map(([name, active]) => ({ name, active })),
    ),

    on('GET /api/bs/v1/structures', (request, { book }) => book.all().map((structure) => recordOf(request, structure))),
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
      if (rules.join() !== structure.rules.join() && !(isGeneratedAnew && isDraft(structure))) {
        throw problem(409, 'Other levels need a new tree, which only a draft can get');
      }
      Object.assign(structure, { texts, rules, updatedOn: clock.today() });
      if (isGeneratedAnew) its.book.generate(structure);
      return recordOf(request, structure);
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
      return recordOf(request, structure);
    }),
    on('POST /api/bs/v1/structures/:id/deactivate', (request, { book }) => {
      const structure = book.find(request.params['id']);
      if (structure.status !== statuses.published) throw problem(409, 'Only a published structure can be deactivated');
      Object.assign(structure, { status: statuses.deactivated, updatedOn: clock.today() });
      return recordOf(request, structure);
    }),
    on('POST /api/bs/v1/generate-tree/structures/:id', (request, { book }) => {
      book.generate(book.find(request.params['id']));
    }),
    on('GET /api/bs/v1/structures/:id/notification-status', (request, { book }) => ({
      showNotification: book.hasChanged(book.find(request.params['id'])),
    })),
    on('GET /api/bs/v1/structures/:id/nodes', (request, { book }) => {
      const structure = book.find(request.params['id']);
      const to = request.query.get('to');
      const open = new Set(to ? book.pathOf(structure, to).map(({ id }) => id) : []);
      const toNode = nodeOf(book, structure, request);
      const toBase = (node: StructureNode, isOpen: boolean): BaseNode => {
        const { id, ...facts } = toNode(node);
        const children = isOpen ? book.childrenOf(structure, id) : [];
        return { ...facts, structureNodeId: id, children: children.map((child) => toBase(child, open.has(child.id))) };
      };
      const structureNodes = book.childrenOf(structure, null).map((node) => toBase(node, true));
      book.wasRead(structure);
      return { structureNodes };
    }),
    on('GET /api/bs/v1/structures/:id/nodes/:node/children', (request, { book }) => {
      const structure = book.find(request.params['id']);
      const parent = book.node(structure, request.params['node']);
      const children = book.childrenOf(structure, parent.id).map(nodeOf(book, structure, request));
      book.wasRead(structure, parent.id);
      return children;
    }),
    on('GET /api/bs/v1/org-units', ({ query }, { book }) => {
      const type = findOrgType(query.get('type') ?? '');
      if (!type) throw problem(400, 'type names no organisation type');
      const structure = query.has('structure') ? book.find(query.get('structure')!) : undefined;
      return book.unitsFor(type.orgTypeId, structure, query.get('below'));
    }),
    on('POST /api/bs/v1/structures/:id/nodes', (request, { book }) => {
      const structure = book.find(request.params['id']);
      const wrong = wrongWith(request.body, unitShape);
      if (wrong) throw problem(400, wrong);
      const { parentStructureNodeId, orgUnitId } = request.body as OrgUnit & { parentStructureNodeId: string };
      const parent = book.node(structure, parentStructureNodeId);
      if (book.childrenOf(structure, parent.id).some(({ unit }) => unit.orgUnitId === orgUnitId)) {
        throw problem(409, 'The unit stands there already');
      }
      const typeId = `T-${orgUnitId.split('-')[0]}`;
      const unit = book.unitsFor(typeId, structure, parent.id).find((one) => one.orgUnitId === orgUnitId);
      if (!unit) throw problem(400, 'orgUnitId names no unit that can stand there');
      book.addNode(structure, parent.id, typeId, unit);
      return json({ parentStructureNodeId }, 202);
    }),
    on('DELETE /api/bs/v1/structures/:id/nodes/:node', (request, { book }) => {
      const structure = book.find(request.params['id']);
      if (!isDraft(structure)) throw problem(409, 'Nodes are removed from drafts only');
      book.removeNode(structure, request.params['node']!);
      return json({}, 202);
    }),
    on('POST /api/bs/v1/structures/:id/nodes/:node/archive', (request, { book }) => {
      const structure = book.find(request.params['id']);
      if (structure.status !== statuses.published) throw problem(409, 'Nodes are archived in published structures');
      if (book.counter(structure).peopleAt(request.params['node']!).length > 0) {
        throw problem(409, 'People work there');
      }
      book.removeNode(structure, request.params['node']!);
      return json({}, 202);
    }),
    on('GET /api/pa/v1/structures/:id/nodes/:node/employee-status', (request, { book }) => {
      const structure = book.find(request.params['id']);
      const people = book.counter(structure).peopleAt(request.params['node']!);
      return { hasActivePositions: people.length > 0, hasActiveEmployeesOnActivePosition: people.length > 0 };
    }),

    on('GET /api/pa/BEFE/search/v1/load/structures/:id/on-date/:day', (request, { book }) => {
      const structure = book.find(request.params['id']);
      const { query } = request;
      // the client encodes the text once more than an address needs
      const text = decodeURIComponent(query.get('search') ?? '').toLowerCase();
      const sort = query.get('sort') ?? 'orgUnitName';
      const [size, page] = [Number(query.get('pageSize') ?? 25), Number(query.get('page') ?? 1)];
      const hits = structure.nodes
        .filter(({ unit }) => unit.orgUnitTitle.toLowerCase().includes(text))
        .map((node) => ({
          structureNodeId: node.id,
          parentStructureNodeId: node.parentId,
          jobOrgUnitId: node.unit.orgUnitId,
          orgUnitName: node.unit.orgUnitTitle,
          orgTypeName: findOrgType(node.typeId)?.titles[localeOf(request)],
          path: book
            .pathOf(structure, node.id)
            .slice(0, -1)
            .map(({ unit }) => unit.orgUnitTitle)
            .join(' > '),
        }))
        .sort((a, b) => {
          const field = sort.replace('-', '') as keyof typeof a;
          return String(a[field]).localeCompare(String(b[field])) * (sort.startsWith('-') ? -1 : 1);
        });
      return json(hits.slice((page - 1) * size, page * size), 200, {
        'x-total-count': String(hits.length),
        'access-control-expose-headers': 'X-Total-Count',
      });
    }),
  ];
}

export const structures: Area = {
  flags: ({ username }) => ({
    POSITION_STRUCTURE_ADMIN: username === ADMINISTRATOR || username === ONLY_LOOKS,
  }),
  routes: (world) => routes(world, structureTenants(world)),
};
