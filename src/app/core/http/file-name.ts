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

/** The extended form ("filename*=") can hold every letter, and goes before the plain one. */
export function getFileNameFromDispositionHeader(header: string | null | undefined): string {
  if (!header || !dispositionHasFileName(header)) return NAMELESS;
  return extendedNameIn(header) || plainNameIn(header) || NAMELESS;
}

function extendedNameIn(header: string): string | undefined {
  const [, charset = '', value = ''] = /filename\*\s*=\s*"?([\w-]+)'[^']*'([^;"\s]+)/i.exec(header) ?? [];
  try {
    if (/^utf-8$/i.test(charset)) return decodeURIComponent(value);
    return value.replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)));
  } catch {
    // written in another way than it says
    return undefined;
  }
}

/** Only the quotes around it are none of its own. */
function plainNameIn(header: string): string | undefined {
  const value = /filename\s*=\s*("(?:\\.|[^"\\])*"|[^;\n]*)/i.exec(header)?.[1]?.trim();
  const [, , inside = value] = /^(['"])(.*)\1$/.exec(value ?? '') ?? [];
  return inside && readAsUtf8(inside.replace(/\\(["\\])/g, '$1'));
}

/** Browsers read headers byte by byte, and many servers write names in UTF-8. */
function readAsUtf8(text: string): string {
  if (/[\u0100-\uffff]/.test(text)) return text;
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(text, (letter) => letter.charCodeAt(0)));
  } catch {
    return text;
  }
}

export function normalizeContentType(fileName: string, headerType: string | null): string | null {
  const extension = fileName.slice(Math.max(fileName.lastIndexOf('.'), 0)).toLowerCase();
  return (Object.hasOwn(MEDIA_TYPES, extension) && MEDIA_TYPES[extension]) || headerType;
}
