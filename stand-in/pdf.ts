/** A text on a page. The origin is the lower left corner, a unit is 1/72 inch. */
export interface PdfText {
  readonly x: number;
  readonly y: number;
  readonly text: string;
  readonly size?: number;
  readonly bold?: boolean;
  /** `x` is the right end. Figures only: their widths are the same in both weights. */
  readonly right?: boolean;
}

export interface PdfRule {
  readonly y: number;
}

export type PdfPage = readonly (PdfText | PdfRule)[];

/** US letter. */
export const pdfWidth = 612;
const pdfHeight = 792;
export const pdfMargin = 54;

const widthOf = (text: string, size: number): number =>
  ([...text].reduce((width, char) => width + ('.,- '.includes(char) ? 278 : 556), 0) * size) / 1000;

const literal = (text: string): string => `(${text.replace(/[\\()]/g, '\\$&')})`;

function draw(item: PdfText | PdfRule): string {
  if (!('text' in item)) return `0.8 G 0.7 w ${pdfMargin} ${item.y} m ${pdfWidth - pdfMargin} ${item.y} l S`;
  const { x, y, text, size = 10, bold, right } = item;
  const left = right ? x - widthOf(text, size) : x;
  return `BT /${bold ? 'F2' : 'F1'} ${size} Tf ${left.toFixed(2)} ${y} Td ${literal(text)} Tj ET`;
}

/** A document of plain texts in the reader's own fonts; letters as far as Windows-1252 goes. */
export function pdf(title: string, pages: readonly PdfPage[]): Buffer {
  const font = (name: string): string =>
    `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;
  const firstPage = 6;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, at) => `${firstPage + at * 2} 0 R`).join(' ')}] >>`,
    font('Helvetica'),
    font('Helvetica-Bold'),
    `<< /Title ${literal(title)} >>`,
    ...pages.flatMap((page, at) => {
      const content = page.map(draw).join('\n');
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${pdfWidth} ${pdfHeight}] /Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> /Contents ${firstPage + at * 2 + 1} 0 R >>`,
        `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
      ];
    }),
  ];

  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, at) => {
    const offset = file.length;
    file += `${at + 1} 0 obj\n${object}\nendobj\n`;
    return offset;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  file += offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`).join('');
  file += `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R /Info 5 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  return Buffer.from(file, 'latin1');
}
