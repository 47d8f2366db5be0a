import { Answer, json } from '../frame/answer';
import type { SignedInRequest } from '../frame/area';
import { partsOf } from '../frame/multipart';
import { pdf, pdfMargin } from '../pdf';
import type { FileReference } from './answers';
import { refusal } from './refusal';

const LIMIT = 30 * 1024 * 1024;

interface StoredFile extends FileReference {
  readonly owner: string;
  readonly type: string;
  readonly pages: number;
  /** Missing for those that were there from the start. */
  readonly content?: Buffer;
}

export const drawn = (title: string, color = '#2f6f6b'): Answer =>
  new Answer(
    200,
    { 'content-type': 'image/svg+xml' },
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 420 594" width="420" height="594"><rect width="420" height="594" fill="#fff" stroke="#c8d2d6"/><rect x="36" y="36" width="348" height="56" fill="${color}"/><text x="52" y="71" font-family="sans-serif" font-size="18" fill="#fff">${title.replace(/[<&]/g, ' ')}</text><g fill="#dbe7ec"><rect x="36" y="130" width="348" height="14"/><rect x="36" y="160" width="300" height="14"/><rect x="36" y="190" width="330" height="14"/></g></svg>`,
  );
export const printed = (name: string, title: string): Answer =>
  new Answer(
    200,
    { 'content-type': 'application/pdf', 'content-disposition': `attachment; filename="${name}"` },
    pdf(title, [[{ x: pdfMargin, y: 700, text: title, size: 20, bold: true }]]),
  );

function pagesOf(type: string, content: Buffer): number {
  if (type.startsWith('image/')) return 1;
  if (type !== 'application/pdf') return 0;
  return content.toString('latin1').match(/\/Type\s*\/Page\b/g)?.length ?? 0;
}

/** What people have uploaded. Nobody finds the files of others. */
export class Files {
  private readonly all = new Map<string, StoredFile>();
  private uploads = 0;

  add(owner: string, id: string, name: string, pages: number): FileReference {
    this.all.set(id, { id, name, owner, pages, type: '' });
    return { id, name };
  }

  readonly upload = (request: SignedInRequest): unknown => {
    const { file } = partsOf(request);
    if (request.headers['auto-content-type'] !== 'true') throw refusal(400, 'Auto-Content-Type is missing');
    if (!file?.fileName || file.content.length === 0) throw refusal(400, 'The form lacks the file');
    if (file.content.length > LIMIT) throw refusal(413, 'The file is larger than 30 MB');
    const { fileName: name, content, type = '' } = file;
    const id = `upload-${++this.uploads}`;
    this.all.set(id, { id, name, owner: request.user.eeid, type, content, pages: pagesOf(type, content) });
    return json({ id, filename: name }, 201);
  };

  /** Of one person. */
  of(owner: string): (id: string) => FileReference | undefined {
    return (id) => {
      const file = this.all.get(id);
      return file?.owner === owner ? { id, name: file.name } : undefined;
    };
  }

  countPages(id: string): { readonly page_count: number } {
    return { page_count: this.find(id).pages };
  }

  page(id: string, page: number): Answer {
    const { name, pages, type, content } = this.find(id);
    if (!(page >= 1 && page <= pages)) throw refusal(404, 'No such page');
    if (content && type.startsWith('image/')) return new Answer(200, { 'content-type': type }, content);
    return drawn(`${name}, ${page}`, ['#2f6f6b', '#8a4f5c', '#3f5f8a'][page % 3]);
  }

  private find(id: string): StoredFile {
    const file = this.all.get(id);
    if (!file) throw refusal(404, 'No such file');
    return file;
  }
}
