/**
 * Turns the three texts of the workbench into one file with fenced sections and back; the markers
 * both name the sections and let the import recognise such a file.
 */
export interface LiveTexts {
  liveHtml: string;
  liveCss: string;
  liveJs: string;
}

const markers = ['```HTML', '```CSS', '```JavaScript'] as const;

export function exportTexts({ liveHtml, liveCss, liveJs }: LiveTexts, address: string): string {
  const sections = [liveHtml, liveCss, liveJs].map((text, at) => `${markers[at]} \n${text}\n\`\`\``);
  const header = `This file was exported from Lumora Anvelo. You can import it back into Anvelo at ${address}.`;
  return [header, ...sections].join('\n\n');
}

/** The sections count by their place. */
export function importTexts(text: string): LiveTexts {
  if (!markers.every((marker) => text.includes(marker))) {
    throw new TypeError('Received an object that is not AnveloData.');
  }
  const pieces = text.split('```');
  // Splitting at the fences puts the sections at 1, 3 and 5. For HTML 7 - 3 + 2 = 6 characters are
  // cut: the name, the space and the line break.
  const section = (at: number) => (pieces[at * 2 + 1] ?? '').slice(markers[at].length - '```'.length + ' \n'.length);
  return { liveHtml: section(0), liveCss: section(1), liveJs: section(2) };
}
