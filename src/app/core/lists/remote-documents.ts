/** A file that the server makes: still loading without bytes and error. */
export interface RemoteDocument {
  readonly bytes: ArrayBuffer | null;
  readonly error: unknown;
}

/** By id. */
export type RemoteDocuments = Readonly<Record<string, RemoteDocument>>;

/** Documents are large: a few are worth keeping for a second look. */
const DOCUMENTS_KEPT = 3;

/** Without an answer the document is being loaded, and makes older ones give way. */
export function withDocument(
  documents: RemoteDocuments,
  id: string,
  answer?: Partial<RemoteDocument>,
): RemoteDocuments {
  const document = { bytes: null, error: null, ...answer };
  if (documents[id]) return { ...documents, [id]: document };
  // it has given way to newer ones: its answer must not take the place of the one on the screen
  if (answer) return documents;
  return Object.fromEntries([...Object.entries(documents).slice(1 - DOCUMENTS_KEPT), [id, document]]);
}

/** It may have been replaced: whoever wants to see it asks again. */
export const withoutDocument = (documents: RemoteDocuments, id: string): RemoteDocuments =>
  Object.fromEntries(Object.entries(documents).filter(([known]) => known !== id));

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
