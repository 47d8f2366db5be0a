import { of } from 'rxjs';
import { ReportedMenuItem } from '../../core/pages/reported-pages';
import { QarnMenuNode } from './embedded-features';

/** The group whose children stand on the level of the group itself. */
const TILES = 'TILES';

type Open = (symbolicId: string) => void;

/** What of a list opens something. What lies deeper is reached inside the workforce application. */
export const menuLeaves = (
  items: readonly QarnMenuNode[] | null | undefined,
  level: number,
  open: Open,
): ReportedMenuItem[] =>
  (items ?? []).flatMap(({ symbolicId, text, uri }) =>
    uri
      ? [
          {
            id: `qarn-${symbolicId}`,
            label: { value: text },
            level,
            children$: of(null),
            isExternal: false,
            uri,
            action: () => {
              open(symbolicId);
              return true;
            },
          },
        ]
      : [],
  );

export const menuRows = (tree: readonly QarnMenuNode[], level: number, open: Open): ReportedMenuItem[] =>
  tree.flatMap((row) => {
    const { symbolicId, text, menu } = row;
    if (symbolicId === TILES) return menuLeaves(menu, level, open);
    // a page that stands on the first level by itself
    return !menu?.length && row.uri
      ? menuLeaves([row], level, open)
      : [
          {
            id: `qarn-${symbolicId}`,
            label: { value: text },
            level,
            children$: of(menuLeaves(menu, level + 1, open)),
            isExternal: false,
            action: () => true,
          },
        ];
  });
