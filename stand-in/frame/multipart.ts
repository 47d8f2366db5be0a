import { problem } from './answer';
import type { Received } from './area';

export interface FormPart {
  readonly fileName?: string;
  readonly type?: string;
  readonly content: Buffer;
}

/** The parts of a form that holds files, by name. Its body is kept as one character a byte, so that files stay whole. */
export function partsOf({ body, headers }: Pick<Received, 'body' | 'headers'>): Readonly<Record<string, FormPart>> {
  const boundary = /^multipart\/form-data;.*boundary="?([^";]+)/.exec(headers['content-type'] ?? '')?.[1];
  if (!boundary || typeof body !== 'string') throw problem(415, 'This takes a form with files');
  const parts = body
    .split(`--${boundary}`)
    .slice(1, -1)
    .map((part) => {
      const end = part.indexOf('\r\n\r\n');
      const head = Buffer.from(part.slice(0, end), 'latin1').toString('utf8');
      const name = /name="([^"]*)"/.exec(head)?.[1] ?? '';
      const content = Buffer.from(part.slice(end + 4, -2), 'latin1');
      const fileName = /filename="([^"]*)"/.exec(head)?.[1];
      return [name, { fileName, type: /content-type: *(\S+)/i.exec(head)?.[1], content }] as const;
    });
  return Object.fromEntries(parts);
}

/** The part that holds JSON. */
export function jsonIn(parts: Readonly<Record<string, FormPart>>, name: string): unknown {
  const text = parts[name]?.content.toString('utf8');
  if (!text) throw problem(400, `The form lacks ${name}`);
  try {
    return JSON.parse(text) as unknown;
  } catch {
    throw problem(400, `${name} is no JSON`);
  }
}
