/*
 * Takes an uploaded CSV of job pairs, holds its lines back, and applies them to the job book once
 * the newest import has been asked for often enough. An upload is checked, its lines are set
 * waiting, and an entry goes to the front of the list. Applying relies on that entry still being
 * first, which holds because a second upload is refused while one waits.
 */
import { problem } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import { partsOf } from '../frame/multipart';
import { workforce } from '../workforce';
import type { JobBook } from './job-book';

interface JobImport {
  readonly id: string;
  readonly importStatus: 'inProgress' | 'completed';
  readonly acknowledged: boolean;
  readonly mappings: { readonly total: number; readonly failed: number };
  readonly uploadedByName: string;
  readonly createdDate: string;
}
type Line = readonly [job: string, workforceJob: string];

export const TEMPLATE = 'Job,Workforce job';
/** The answers that still say "in progress". */
const READS = 3;
const LIMIT = 2_000_000;

/** Files of job relationships, each applied some time after it was uploaded. */
export class JobImports {
  private imports: readonly JobImport[] = [];
  private readonly refused = new Map<string, readonly string[]>();
  /**
   * Set from an upload until its lines are applied; undefined means a new file may come.
   */
  private waiting: { readonly lines: readonly Line[]; reads: number } | undefined;

  constructor(
    private readonly book: JobBook,
    private readonly isManyToOne: () => boolean,
    private readonly now: () => Date,
  ) {}

  readonly upload = (request: SignedInRequest): unknown => {
    const { file } = partsOf(request);
    if (!file?.fileName) throw problem(400, 'The form lacks the file');
    if (file.content.length > LIMIT) throw problem(413, 'The file is larger than 2 MB');
    if (this.waiting) throw problem(409, 'An import is under way');
    // The byte order mark is cut off, or the first line wouldn't equal the template. Empty lines
    // are dropped and so don't count in the total.
    const [head, ...rows] = file.content
      .toString('utf8')
      .replace(/^\uFEFF/, '')
      .split(/\r?\n/)
      .filter(Boolean);
    if (head !== TEMPLATE) {
      throw problem(400, 'This is no file of job relationships', {
        errors: [{ modelState: { 'File Template': [`The first line must be "${TEMPLATE}"`] } }],
      });
    }
    // Cells after the second are ignored: 'Packer , Line Lead, x' becomes 'Packer' and 'Line
    // Lead'.
    const lines = rows.map((row): Line => {
      const [job = '', workforceJob = ''] = row.split(',').map((cell) => cell.trim());
      return [job, workforceJob];
    });
    this.waiting = { lines, reads: 0 };
    const { firstName, lastName } = workforce.find(({ eeid }) => eeid === request.user.eeid)!;
    // Entries are never removed, so the length gives a fresh id: the third import is I3.
    const added: JobImport = {
      id: `I${this.imports.length + 1}`,
      importStatus: 'inProgress',
      acknowledged: false,
      mappings: { total: lines.length, failed: 0 },
      uploadedByName: `${firstName} ${lastName}`,
      createdDate: this.now().toISOString().slice(0, 19),
    };
    this.imports = [added, ...this.imports];
    return added;
  };

  latest(): JobImport | null {
    // Reading drives the work: calls one to three still answer "inProgress", the fourth applies
    // the lines and answers "completed".
    if (this.waiting && ++this.waiting.reads > READS) this.apply(this.waiting.lines);
    return this.imports[0] ?? null;
  }

  history(): readonly JobImport[] {
    return this.imports.slice(1);
  }

  acknowledge(id: string): JobImport {
    // An unknown id changes nothing here, and `find` then throws the 404.
    this.imports = this.imports.map((one) => (one.id === id ? { ...one, acknowledged: true } : one));
    return this.find(id);
  }

  results(id: string): string {
    return ['Job,Workforce job,Error', ...(this.refused.get(this.find(id).id) ?? [])].join('\r\n');
  }

  private find(id: string): JobImport {
    const found = this.imports.find((one) => one.id === id);
    if (!found) throw problem(404, 'No such import');
    return found;
  }

  private apply(lines: readonly Line[]): void {
    const refused: string[] = [];
    // Each line stands alone: one that fails is noted and the rest go on, and a later line sees
    // what earlier ones changed.
    for (const [job, workforceJob] of lines) {
      try {
        const { jobId } = this.book.named(this.book.halvo, job);
        // The running pairing ends on '3000-01-01', which is above '2999' as text. Passing its id
        // on lets a line move a mapped job instead of being refused.
        const before = this.book.detail(jobId).jobMappings.find(({ mappingEffectiveEndDate: end }) => end > '2999');
        const target = this.book.named(this.book.qarn, workforceJob).jobId;
        this.book.relate(jobId, target, before?.jobRelationshipId ?? null, this.isManyToOne());
      } catch (error) {
        // Commas and line feeds in the message would split the row of the results file.
        refused.push([job, workforceJob, (error as Error).message.replaceAll(/[,\n]/g, ' ')].join(','));
      }
    }
    this.waiting = undefined;
    this.imports = this.imports.map((one, place) =>
      place === 0 ? { ...one, importStatus: 'completed', mappings: { ...one.mappings, failed: refused.length } } : one,
    );
    this.refused.set(this.imports[0]!.id, refused);
  }
}
