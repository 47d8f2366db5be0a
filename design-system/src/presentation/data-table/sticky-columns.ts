export type Side = 'left' | 'right';

const px = (value: number) => `${value}px`;

const all = (root: ParentNode, selector: string) => root.querySelectorAll<HTMLElement>(selector);

/** The columns of the row checkboxes and of the avatars, where they stay at the left edge. Gives their common width. */
function placeLeadingColumns(root: ParentNode): number {
  let offset = 0;
  const leading = [
    ['.orvo-table-column-checkbox.orvo-toolbar', '.orvo-table-column-checkbox'],
    ['.orvo-table-column-avatar-header', '.orvo-table-column-avatar'],
  ];
  for (const [headerClass, cellClass] of leading) {
    const header = root.querySelector<HTMLElement>(`${headerClass}.orvo-is-sticky--left`);
    if (!header) continue;
    for (const cell of [header, ...all(root, `${cellClass}.orvo-is-sticky--left`)]) cell.style.left = px(offset);
    offset += header.clientWidth;
  }
  return offset;
}

/**
 * Places the sticky columns of one side: each beside the one before it. The headers are listed from the edge inwards.
 * `continues`: the first data column stands beside the checkboxes and avatars, not at the edge.
 */
export function placeStickyColumns(
  root: ParentNode,
  side: Side,
  headers: readonly HTMLElement[],
  columnCount: number,
  continues: boolean,
): void {
  const leading = side === 'left' ? placeLeadingColumns(root) : 0;
  let offset = continues ? leading : 0;
  for (const [place, header] of headers.entries()) {
    const column = side === 'left' ? place : columnCount - 1 - place;
    const isInnermost = place === headers.length - 1;
    for (const cell of all(root, `.orvo-data-table-col-${column}.orvo-is-sticky--${side}`)) {
      cell.style[side] = px(offset);
      cell.classList.toggle('orvo-is-last-sticky', isInnermost);
    }
    offset += header.getBoundingClientRect().width;
  }
}
