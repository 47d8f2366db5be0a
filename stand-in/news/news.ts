import { Answer, problem } from '../frame/answer';
import { type Area, onGateway, type Received } from '../frame/area';
import { pdf, pdfMargin } from '../pdf';

interface Item {
  readonly contentId: number;
  readonly box: number;
  readonly title: string;
  readonly text?: string;
  readonly thumbnailUrl?: string;
  readonly dataType: 'ARTICLE' | 'LINK' | 'EMAIL' | 'FILE';
  readonly url?: string;
}

const boxes = [
  { id: 12, title: 'Benefits and wellbeing' },
  { id: 14, title: 'Plant safety' },
  { id: 16, title: 'Working at Northlake' },
  { id: 18, title: 'Alumni' },
] as const;

/** Everything that the text of an item may hold, also what no page should let through. */
const enrollment = `
<p>Open enrollment runs from <b>October 14</b> to <b>November 1</b>. Your choices hold for the whole next year.</p>
<p><img src="images/enrollment.svg" alt="Three plans side by side" width="480"></p>
<ul><li>Compare the <a href="files/plan-comparison.pdf">three medical plans</a>.</li>
<li>Ask the <a href="https://benefits.northlake.example/advice">benefits advisers</a>, or <a href="mailto:benefits@northlake.example">write to them</a>.</li></ul>
<script>document.title = 'taken over'</script><p onclick="alert('no')" style="color: #005151">Whoever does nothing keeps the plans of this year.</p>`;

const items: readonly Item[] = [
  {
    contentId: 301,
    box: 12,
    title: 'Open enrollment starts in October',
    text: enrollment,
    thumbnailUrl: 'images/enrollment.svg',
    dataType: 'ARTICLE',
  },
  {
    contentId: 302,
    box: 16,
    title: 'Pay dates and holidays 2024',
    text: '<p>All pay dates and the days on which the plant is closed, on one page to print.</p>',
    dataType: 'FILE',
    url: 'Pay dates 2024.pdf',
  },
  {
    contentId: 303,
    box: 14,
    title: 'Safety shoes: how to order a new pair',
    text: '<p>A new pair a year is free. Order it in the shop; it comes to your locker within a week.</p>',
    thumbnailUrl: 'images/shoes.svg',
    dataType: 'LINK',
    url: 'https://shop.northlake.example/shoes',
  },
  {
    contentId: 304,
    box: 12,
    title: 'Talk to somebody: our counselling line',
    text: '<p>Free, at any hour and in confidence. Nobody at Northlake learns who has called.</p>',
    dataType: 'EMAIL',
    url: 'care@northlake.example',
  },
  {
    contentId: 305,
    box: 14,
    title: 'What to do when the siren sounds',
    text: '<p>Stop the line, leave by the nearest green door and meet your team at the flagpole. Take nothing with you.</p>',
    thumbnailUrl: 'images/siren.svg',
    dataType: 'ARTICLE',
  },
  ...Array.from({ length: 36 }, (_, at): Item => ({
    contentId: 400 + at,
    box: 16,
    title: `Plant letter, week ${36 - at}`,
    text: `<p>What moved us in week ${36 - at}: output, visitors, and who has joined or left.</p>`,
    dataType: 'ARTICLE',
  })),
];

const COLORS: Readonly<Record<string, string>> = { enrollment: '#2f6f6b', shoes: '#8a4f5c', siren: '#b4552d' };

const picture = (name: string): string | undefined =>
  COLORS[name] &&
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 480 270" width="480" height="270"><rect width="480" height="270" fill="${COLORS[name]}"/><g fill="#fff" opacity=".85"><rect x="60" y="70" width="100" height="140" rx="10"/><rect x="190" y="50" width="100" height="160" rx="10"/><rect x="320" y="90" width="100" height="120" rx="10"/></g></svg>`;

const fileOf = (name: string, type: string, content: string | Buffer): Answer =>
  new Answer(200, { 'content-type': type, 'content-disposition': `attachment; filename="${name}"` }, content);
const paper = (name: string, title: string): Answer =>
  fileOf(name, 'application/octet-stream', pdf(title, [[{ x: pdfMargin, y: 700, text: title, size: 20, bold: true }]]));

const itemOf = ({ params }: Received): Item => {
  const item = items.find(({ contentId }) => contentId === Number(params['id']));
  if (!item) throw problem(404, 'No such content');
  return item;
};
const boxOf = ({ params }: Received) => {
  const box = boxes.find(({ id }) => id === Number(params['id']));
  if (!box) throw problem(404, 'No such content box');
  return box;
};
const within = (box: number) => items.filter((item) => item.box === box);
const numberIn = ({ query }: Received, name: string): number => {
  const value = Number(query.get(name));
  if (!Number.isInteger(value) || value < 1) throw problem(400, `${name} is missing`);
  return value;
};

/** What the company tells everybody. */
export const news: Area = {
  flags: () => ({ CORE_NEWS_INFORMATION_VIEW: true }),
  routes: () => {
    const base = '/api/v1/news-information';
    return [
      onGateway(`GET ${base}/summary`, (request) =>
        boxes
          .map((contentBox) => ({ contentBox, content: within(contentBox.id).slice(0, numberIn(request, 'items')) }))
          .filter(({ content }) => content.length > 0),
      ),
      onGateway(`GET ${base}/latest`, (request) => items.slice(0, numberIn(request, 'items'))),
      onGateway(`GET ${base}/content-boxes/:id`, boxOf),
      onGateway(`GET ${base}/content-boxes/:id/items`, (request) => {
        const end = numberIn(request, 'page') * numberIn(request, 'limit');
        return within(boxOf(request).id).slice(end - numberIn(request, 'limit'), end);
      }),
      onGateway(`GET ${base}/content/:id`, itemOf),
      onGateway(`GET ${base}/content/:id/attachment`, (request) => {
        const { dataType, url = '', title } = itemOf(request);
        if (dataType !== 'FILE' || request.query.get('path') !== url) throw problem(404, 'No such attachment');
        return paper(url, title);
      }),
      onGateway(`GET ${base}/content/:id/files`, (request) => {
        const item = itemOf(request);
        const path = request.query.get('path') ?? '';
        if (path !== item.thumbnailUrl && !item.text?.includes(`"${path}"`)) throw problem(404, 'No such file');
        const [, name = '', ending] = /([^/]+)\.(\w+)$/.exec(path) ?? [];
        const drawn = picture(name);
        if (ending === 'svg' && drawn) return fileOf(`${name}.svg`, 'image/svg+xml', drawn);
        return paper(`${name}.pdf`, name.replaceAll('-', ' '));
      }),
      onGateway(`GET ${base}/search`, ({ query }) => {
        const text = query.get('searchText')?.trim().toLowerCase();
        if (!text) throw problem(400, 'searchText is missing');
        const box = Number(query.get('contentBoxId') ?? 0);
        const holds = ({ title }: { readonly title: string }) => title.toLowerCase().includes(text);
        return [
          ...(box ? [] : boxes.filter(holds)).map(({ id, title }) => ({
            ...{ type: 'CONTENTBOX', value: `${id}`, label: { value: title } },
            icon: 'folder-outline',
          })),
          ...(box ? within(box) : items)
            .filter(holds)
            .map(({ contentId, title }) => ({ type: 'ITEM', value: `${contentId}`, label: { value: title } })),
        ];
      }),
    ];
  },
};
