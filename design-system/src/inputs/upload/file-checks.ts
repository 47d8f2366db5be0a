/*
 * Turns a refused file into a translated message for the upload element. The size and type checks
 * give back undefined when a file passes, so any result at all means a refusal. Both refusals rule
 * out a retry, while a failed upload leaves that open.
 */
import attrAccept from 'attr-accept';
import { toFileSizeUnit } from '../../foundation/file-size';
import { text } from '../../foundation/translation';

export interface UploadError {
  message: string;
  /** absent: allowed */
  allowRetry?: boolean;
}

export type AddError = (key: string, error: UploadError) => void;

const narrowSpace = '\u202f';

/** The limit in the largest unit that it reaches: "5 megabytes". */
export function sizeError(file: File, limit: number | undefined | null): UploadError | undefined {
  // A file of exactly the limit passes, and a limit of 0 is a real limit, not a missing one.
  if (limit === undefined || limit === null || file.size <= limit) return undefined;
  const { value: count, unit } = toFileSizeUnit(limit);
  const name = text(`FILE_SIZE_UNITS.${unit.toUpperCase()}_UNIT.message`, unit, { count });
  const message = text(
    'UPLOAD.FILE_TOO_BIG.message',
    `The selected file must be smaller than ${count}${narrowSpace}${name}`,
    { count, unit: name },
  );
  return { message, allowRetry: false };
}

export function typeError(file: File, accept: string | undefined): UploadError | undefined {
  if (!accept || attrAccept(file, accept)) return undefined;
  // Cuts what stands before the last dot: "a.tar.gz" gives ".gz", and a name without a dot stays
  // whole.
  const type = file.type || file.name.replace(/^.*(?=\.)/, ''); // the system doesn't know each type
  const message = text(
    'UPLOAD.FILE_TYPE_ERROR.message',
    `The file type ${type} is not allowed. The selected file must be: ${accept}.`,
    { type, accept },
  );
  return { message, allowRetry: false };
}

export const failedUpload = (): UploadError => ({
  message: text(
    'UPLOAD.UPLOAD_FAIL.message',
    'The selected file could not be processed – press the retry button to try again.',
  ),
});
