/** A file that the server makes: still loading without bytes and error. */
export interface RemoteDocument {
  readonly bytes: ArrayBuffer | null;
  readonly error: unknown;
}

/** By id. */
export type RemoteDocuments = Readonly<Record<string, RemoteDocument>>;

/** Documents are large: a few are worth keeping for a second look. */
const DOCUMENTS_KEPT = 3;

/** Keeps what is known of a document: its bytes, its failure, or by default that it is being loaded. */
export function withDocument(
  documents: RemoteDocuments,
  id: string,
  { bytes = null, error = null }: Partial<RemoteDocument> = {},
): RemoteDocuments {
  const others = Object.entries(documents).filter(([otherId]) => otherId !== id);
  return Object.fromEntries([...others.slice(1 - DOCUMENTS_KEPT), [id, { bytes, error }]]);
}

const PDF_MARK = '%PDF-';
/** PDF readers search this many bytes for the mark. */
const HEAD = 1024;

/** The bytes of a downloaded PDF. Fails for anything else, such as the page of a proxy: nobody should share that. */
export async function toPdfBytes(file: Blob): Promise<ArrayBuffer> {
  const bytes = await file.arrayBuffer();
  const head = new TextDecoder('latin1').decode(bytes.slice(0, HEAD));
  if (!head.includes(PDF_MARK)) throw new Error('The answer is no PDF.');
  return bytes;
}
