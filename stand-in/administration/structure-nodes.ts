/*
 * Shows the tree of a structure with counts of people and positions, searches it, and takes
 * requests to add or remove nodes. The structure book holds the tree; an accepted change is only
 * queued there and answered with 202. The two tree reads build their answer first and then call
 * wasRead, which carries out waiting changes, so a change shows from the read after that. That
 * order has to stay, or the first read would already show it.
 */
import { json, problem } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import { type Shape, wrongWith } from '../frame/shape';
import { codeOf, findOrgType, localeOf, type OrgUnit } from './org-units';
import { statuses, type Structure, type StructureBook, type StructureNode } from './structure-book';
import type { On } from './structure-tenants';

const unitShape: Shape = {
  parentStructureNodeId: 'string',
  orgUnitId: 'string',
  orgUnitCode: 'string',
  orgUnitTitle: 'string',
};

/**
 * Prepares the people and the set of parents once per request; the returned function then does one
 * node. Calling nodeOf anew for each node would look up everybody's units each time.
 */
const nodeOf = (book: StructureBook, structure: Structure, request: SignedInRequest) => {
  const { countsOf } = book.counter(structure);
  // Every id that some node names as its parent, so that hasChildren needs no search through the
  // tree.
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
/**
 * The same facts with the id under another name, plus the children, nested to any depth.
 */
type BaseNode = Omit<Node, 'id'> & { readonly structureNodeId: string; readonly children: readonly BaseNode[] };

/** The tree of a structure: read level by level, searched, and changed by hand. */
export const structureNodeRoutes = <Route>(on: (...args: Parameters<On>) => Route): readonly Route[] => [
  on('GET /api/bs/v1/structures/:id/nodes', (request, { book }) => {
    const structure = book.find(request.params['id']);
    const to = request.query.get('to');
    // The nodes to unfold: the wanted one and all above it. An unknown id gives a 404.
    const open = new Set(to ? book.pathOf(structure, to).map(({ id }) => id) : []);
    const toNode = nodeOf(book, structure, request);
    // A closed node gets an empty list of children, while its hasChildren still tells that there
    // are some.
    const toBase = (node: StructureNode, isOpen: boolean): BaseNode => {
      const { id, ...facts } = toNode(node);
      const children = isOpen ? book.childrenOf(structure, id) : [];
      return { ...facts, structureNodeId: id, children: children.map((child) => toBase(child, open.has(child.id))) };
    };
    // Roots are always open, so without a target two levels come back. With the target C in A > B
    // > C, the children of A, B and C are listed.
    const structureNodes = book.childrenOf(structure, null).map((node) => toBase(node, true));
    book.wasRead(structure);
    return { structureNodes };
  }),
  on('GET /api/bs/v1/structures/:id/nodes/:node/children', (request, { book }) => {
    const structure = book.find(request.params['id']);
    const parent = book.node(structure, request.params['node']);
    const children = book.childrenOf(structure, parent.id).map(nodeOf(book, structure, request));
    // Brings on only changes directly below this parent. The removal of a root is queued under
    // null and waits for a read of the whole tree.
    book.wasRead(structure, parent.id);
    return children;
  }),
  on('GET /api/bs/v1/org-units', ({ query }, { book }) => {
    const type = findOrgType(query.get('type') ?? '');
    if (!type) throw problem(400, 'type names no organisation type');
    const structure = query.has('structure') ? book.find(query.get('structure')!) : undefined;
    // Without both a structure and a node above, all units of the type are offered.
    return book.unitsFor(type.orgTypeId, structure, query.get('below'));
  }),
  on('POST /api/bs/v1/structures/:id/nodes', (request, { book }) => {
    const structure = book.find(request.params['id']);
    const wrong = wrongWith(request.body, unitShape);
    if (wrong) throw problem(400, wrong);
    // Title and code are required by the shape but not used; the unit that is stored comes from
    // the book.
    const { parentStructureNodeId, orgUnitId } = request.body as OrgUnit & { parentStructureNodeId: string };
    const parent = book.node(structure, parentStructureNodeId);
    if (book.childrenOf(structure, parent.id).some(({ unit }) => unit.orgUnitId === orgUnitId)) {
      throw problem(409, 'The unit stands there already');
    }
    // The type follows from the prefix of the unit id: JOB-7 gives T-JOB.
    const typeId = `T-${orgUnitId.split('-')[0]}`;
    // Only units that can stand below this parent are searched, so a real unit in the wrong place
    // is refused as well.
    const unit = book.unitsFor(typeId, structure, parent.id).find((one) => one.orgUnitId === orgUnitId);
    if (!unit) throw problem(400, 'orgUnitId names no unit that can stand there');
    book.addNode(structure, parent.id, typeId, unit);
    return json({ parentStructureNodeId }, 202);
  }),
  on('DELETE /api/bs/v1/structures/:id/nodes/:node', (request, { book }) => {
    const structure = book.find(request.params['id']);
    if (structure.status !== statuses.draft) throw problem(409, 'Nodes are removed from drafts only');
    // Takes the nodes below along; an unknown node gives a 404.
    book.removeNode(structure, request.params['node']!);
    return json({}, 202);
  }),
  on('POST /api/bs/v1/structures/:id/nodes/:node/archive', (request, { book }) => {
    const structure = book.find(request.params['id']);
    if (structure.status !== statuses.published) throw problem(409, 'Nodes are archived in published structures');
    // People are matched against the whole path from the root, so those who work further down
    // count too.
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
    // Searches all nodes, at whatever depth. Unlike the two tree reads it doesn't bring waiting
    // changes on. The path leaves out the node itself, so a root has an empty one.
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
        // A leading hyphen is cut off to get the key and reverses the order through the factor
        // below.
        const field = sort.replace('-', '') as keyof typeof a;
        return String(a[field]).localeCompare(String(b[field])) * (sort.startsWith('-') ? -1 : 1);
      });
    // The body holds just the page, so the number of all hits travels in a header, which has to be
    // exposed before browser scripts from another origin can read it.
    return json(hits.slice((page - 1) * size, page * size), 200, {
      'x-total-count': String(hits.length),
      'access-control-expose-headers': 'X-Total-Count',
    });
  }),
];
