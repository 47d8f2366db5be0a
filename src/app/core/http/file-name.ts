/** Media types by the ending of the name: servers often call every file a stream of bytes. */
const MEDIA_TYPES: Readonly<Record<string, string>> = {
  '.csv': 'text/csv',
  '.doc': 'application/msword',
  '.docx': 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  '.gif': 'image/gif',
  '.jpeg': 'image/jpeg',
  '.jpg': 'image/jpeg',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.ppt': 'application/vnd.ms-powerpoint',
  '.pptx': 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain',
  '.xls': 'application/vnd.ms-excel',
  '.xlsx': 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  '.zip': 'application/zip',
};
const NAMELESS = 'attachment';

export const dispositionHasFileName = (header: string | null | undefined): boolean =>
  !!header && /inline|attachment/.test(header);

/** The extended form ("filename*=") is taken as it stands. */
export function getFileNameFromDispositionHeader(header: string | null | undefined): string {
  if (!header || !dispositionHasFileName(header)) return NAMELESS;
  const [, value = ''] = /filename[^;=\n]*=((['"]).*?\2|[^;\n]*)/.exec(header) ?? [];
  return value.replace(/['"]/g, '') || NAMELESS;
}

export function normalizeContentType(fileName: string, headerType: string | null): string | null {
  const extension = fileName.slice(Math.max(fileName.lastIndexOf('.'), 0));
  return (Object.hasOwn(MEDIA_TYPES, extension) && MEDIA_TYPES[extension]) || headerType;
}
