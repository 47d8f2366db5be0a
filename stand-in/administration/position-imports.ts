/*
 * Takes positions in as a CSV file, reports how the import is going and hands out template,
 * results or the present positions as files. An upload just stores the rows and the time at which
 * the import is to end. No timer runs: `lastOf` does the work on the first request after that
 * time. The routes that depend on an import therefore go through it instead of reading the map
 * themselves.
 */
import { Answer, problem } from '../frame/answer';
import { partsOf } from '../frame/multipart';
import type { World } from '../frame/world';
import { codeOf, type OrgUnit } from './org-units';
import type { Structure } from './structure-book';
import { type On, type StructureTenant } from './structure-tenants';

/**
 * The template, the beginning of both downloads and the required first line of an upload, so a
 * downloaded list of positions can be sent back as it is.
 */
const HEAD = 'Place,Name,FTE';
/** The server takes its time: longer than anybody waits before the page. */
const DURATION = 12_000;
/** After that nobody has to be told any more. */
const NEWS = 3_600_000;

/**
 * An import without `results` is still running. `endsAt` is in milliseconds, to compare with the
 * clock.
 */
interface Import {
  readonly fileName: string;
  readonly rows: readonly string[];
  readonly endsAt: number;
  /** What became of each row, once it has ended. */
  results?: readonly string[];
}

/** Positions by file: a line for each, with the place as the lists show it. */
export function positionImportRoutes<Route>(
  { clock, settings }: World,
  on: (...args: Parameters<On>) => Route,
): readonly Route[] {
  // One import for each structure, the next upload replacing it. The key is the structure object
  // itself, so a copy of it would find nothing.
  const imports = new Map<Structure, Import>();
  const file = (name: string, lines: readonly string[]) =>
    new Answer(
      200,
      { 'content-type': 'text/csv', 'content-disposition': `attachment; filename="${name}"` },
      lines.join('\r\n'),
    );

  // Maps a path of titles such as 'A/B/C' to the units along it. Just job nodes are entered, so a
  // place that stops above a job counts as unknown.
  const placesOf = ({ book }: StructureTenant, structure: Structure) =>
    new Map(
      structure.nodes
        .filter(({ typeId }) => codeOf(typeId) === 'JOB')
        .map(({ id }) => {
          const path = book.pathOf(structure, id);
          const units = Object.fromEntries(path.map(({ typeId, unit }) => [codeOf(typeId), unit]));
          return [path.map(({ unit }) => unit.orgUnitTitle).join('/'), units as Record<string, OrgUnit>];
        }),
    );

  /** Positions come all at once, when the import ends. */
  const lastOf = (its: StructureTenant, structure: Structure): Import | undefined => {
    const last = imports.get(structure);
    // Once `results` is set the rows are never gone through again; otherwise each further request
    // would add the same positions once more.
    if (!last || last.results || clock.now().getTime() < last.endsAt) return last;
    const places = placesOf(its, structure);
    // Each row is judged by itself: a bad one gets its reason and the others are still added.
    last.results = last.rows.map((row) => {
      const [place = '', name = '', fte = ''] = row.split(',').map((cell) => cell.trim());
      const units = places.get(place);
      if (!units) return `${row},No such place`;
      if (!name) return `${row},The name is missing`;
      // An empty cell becomes 0 and a word becomes NaN. Negating the comparison catches both,
      // whereas `<= 0` would let NaN through.
      if (!(Number(fte) > 0)) return `${row},The FTE is wrong`;
      its.positions.add(units, {
        start: clock.today(),
        titles: { 'en-US': name },
        notes: {},
        alternatePositionNumber: '',
        fte: Number(fte),
        statusCode: 'ACTIVE',
      });
      return `${row},Added`;
    });
    return last;
  };

  return [
    on('GET /api/pa/v1/structures/:id/import-status', ({ params }, its) => {
      const structure = its.book.find(params['id']);
      const last = lastOf(its, structure);
      // The setting can force this state without any import. Otherwise the news lasts for an hour
      // after the planned end, and the status then falls back to 'NONE'.
      const isNews =
        settings.positionImport === 'finished' || (!!last?.results && clock.now().getTime() < last.endsAt + NEWS);
      const isRunning = settings.positionImport === 'in progress' || (!!last && !last.results);
      return {
        result: {
          structureId: structure.id,
          status: isRunning ? 'IMPORT_IN_PROGRESS' : isNews ? 'IMPORT_FINISHED' : 'NONE',
        },
      };
    }),
    on('GET /api/pa/BEFE/template/v1/structures/:id/on-date/:day', ({ params }, { book }) => {
      book.find(params['id']);
      return file('positions.csv', [HEAD]);
    }),
    on('GET /api/pa/BEFE/downloadResults/v1/structures/:id/on-date/:day', ({ params }, its) => {
      const structure = its.book.find(params['id']);
      const last = lastOf(its, structure);
      // After an import has ended, this download gives its results until another upload replaces
      // it. Before that, and while one is running, it lists the positions there are.
      if (last?.results) return file('results.csv', [`${HEAD},Result`, ...last.results]);
      // Slicing keeps a list, which is empty when the structure has no top node.
      const root = its.book.childrenOf(structure, null).slice(0, 1);
      const levels = structure.rules.map(codeOf);
      const rows = its.positions.below(root).map((position) => {
        // The order comes from the structure's rules, not from the record. A level the position
        // lacks contributes an empty list, so no double slash appears.
        const place = levels.flatMap((code) => position.units[code]?.orgUnitTitle ?? []).join('/');
        const { titles, fte } = its.positions.versionOn(position);
        return [place, titles['en-US'], fte].join();
      });
      return file('positions.csv', [HEAD, ...rows]);
    }),
    on('GET /api/pa/v1/import-summary/structures/:id', ({ params }, its) => {
      const last = lastOf(its, its.book.find(params['id']));
      // Counts by the ending that `lastOf` gives to the rows it added.
      const added = last?.results?.filter((row) => row.endsWith(',Added')).length;
      const text = last?.results ? `${last.fileName}: ${added} / ${last.rows.length}` : '';
      return new Answer(200, { 'content-type': 'text/plain; charset=utf-8' }, text);
    }),
    on('POST /api/orchestrator/upload/v1/structures/:id/on-date/:day', (request, its) => {
      const structure = its.book.find(request.params['id']);
      const { file: sent } = partsOf(request);
      if (!sent?.fileName) throw problem(400, 'The form lacks the file');
      // Asked first so that an import whose time is up gets finished here. It then no longer
      // blocks the upload, and its positions are added before its entry is replaced.
      const last = lastOf(its, structure);
      if (last && !last.results) throw problem(409, 'An import is under way');
      // Drops the byte order mark that spreadsheets may put in front, which would spoil the
      // comparison of the first line. Either kind of line end is accepted and empty lines are
      // ignored.
      const [head, ...rows] = sent.content
        .toString('utf8')
        .replace(/^\uFEFF/, '')
        .split(/\r?\n/)
        .filter(Boolean);
      // Has to match to the letter. An empty file has no first line and fails here too.
      if (head !== HEAD) throw problem(400, `The first line must be "${HEAD}"`);
      imports.set(structure, { fileName: sent.fileName, rows, endsAt: clock.now().getTime() + DURATION });
      return { structureId: structure.id };
    }),
  ];
}
