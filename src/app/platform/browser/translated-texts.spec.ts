import { beforeAll, expect, test } from 'vitest';
import { keepTranslatedTextsTrue } from './translated-texts';

beforeAll(keepTranslatedTextsTrue);

/** As a browser does it: with an element of its own in the place of each text. */
async function translated(...texts: readonly string[]) {
  const line = document.body.appendChild(document.createElement('p'));
  line.append(...texts);
  const nodes = [...line.childNodes] as Text[];
  for (const node of nodes) {
    const font = document.createElement('font');
    font.textContent = `«${node.data}»`;
    line.insertBefore(font, node.nextSibling);
    node.remove();
  }
  await Promise.resolve();
  return { line, nodes };
}

test.each(['nodeValue', 'data'] as const)(
  'a translated text that changes by its %s stands there alone',
  async (name) => {
    const { line, nodes } = await translated('8 h', '40 h');
    nodes[1][name] = '32 h';
    expect(line.textContent).toBe('«8 h»32 h');
  },
);

test('a translated text that goes takes its translation with it, and no other', async () => {
  const { line, nodes } = await translated('8 h', '40 h');
  nodes[0].remove();
  expect(line.textContent).toBe('«40 h»');
  const later = document.createTextNode('approved');
  line.append(later);
  later.remove();
  await Promise.resolve();
  line.prepend(later);
  later.data = 'denied';
  expect(line.textContent).toBe('denied«40 h»');
});
