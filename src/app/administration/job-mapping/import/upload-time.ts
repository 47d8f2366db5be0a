/** "2023-05-17T14:32:05" → 05/17/23 and 14:32: the server's own day and time, as it wrote them. */
export function uploadTime(createdDate: string): { readonly day: string; readonly time: string } {
  const [, year = '', month = '', day = '', time = ''] =
    /^\d\d(\d\d)-(\d\d)-(\d\d)T(\d\d:\d\d)/.exec(createdDate) ?? [];
  return { day: [month, day, year].join('/'), time };
}

/** The text from the first "." on says what a file is. */
export const isCsv = ({ name, type }: Pick<File, 'name' | 'type'>): boolean =>
  /^[^.]*\.csv$/i.test(name) && !/zip/.test(type);
