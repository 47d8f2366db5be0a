export interface RowTreeLook {
  /** Place of the cell that carries the tree, from 1. */
  indentedColumn: number;
  /** Factor of the indentation; 0 leaves it alone. */
  indentationScaler: number;
  hasChildRowBorders: boolean;
}

type Row = HTMLElement;

const collapsed = 'orvo-table-row-expandable';
const expanded = 'orvo-table-row-expanded';
const hidden = 'orvo-table-row-hidden';
const wired = 'orvo-table-row-button';

const keepPageStill = (event: KeyboardEvent) => {
  if (event.key === ' ' || event.key === 'Spacebar') event.preventDefault();
};

/** Elements pass "aria-label" and the like on and draw themselves anew: they get only what has changed. */
function setAttribute(element: Element, name: string, value: string): void {
  if (element.getAttribute(name) !== value) element.setAttribute(name, value);
}

/** The rows and buttons of the tree by the class that names them. */
function namedElements(root: ParentNode, prefix: string): Map<string, HTMLElement> {
  const named = new Map<string, HTMLElement>();
  for (const element of root.querySelectorAll<HTMLElement>(`[class*="${CSS.escape(prefix)}-"]`)) {
    for (const name of element.classList) {
      if (name.startsWith(`${prefix}-`) && !named.has(name)) named.set(name, element);
    }
  }
  return named;
}

function show(row: Row, isShown: boolean): void {
  const wasHidden = row.classList.contains(hidden);
  if (isShown !== wasHidden) return;
  row.classList.toggle(hidden, !isShown);
  row.setAttribute('aria-hidden', String(!isShown));
}

/** Names the button after what it opens: "Stores contains 3 rows". */
function describe(button: HTMLElement, cell: Element | undefined, row: Row, below: number): void {
  if (!button.classList.contains(wired)) {
    button.classList.add(wired);
    button.addEventListener('keydown', keepPageStill);
  }
  if ((button as HTMLButtonElement).disabled) {
    setAttribute(button, 'aria-hidden', 'true');
    return;
  }
  button.removeAttribute('aria-hidden');
  const isExpanded = String(!row.classList.contains(collapsed));
  if (cell) setAttribute(cell, 'aria-expanded', isExpanded);
  setAttribute(button, 'aria-expanded', isExpanded);
  const name = (cell?.textContent ?? '').trim();
  const label = below > 0 ? [name, 'contains', below, below > 1 ? 'rows' : 'row'].join(' ') : name;
  if (label) setAttribute(button, 'aria-label', label);
}

/**
 * Dresses the rows that form a tree by their classes: below "x-1" lie "x-1-1", "x-1-2" and so on. Says how many rows the
 * level has.
 */
function dressLevel(
  named: Map<string, HTMLElement>,
  prefix: string,
  level: number,
  isHidden: boolean,
  look: RowTreeLook,
): number {
  let count = 0;
  for (let row = named.get(`${prefix}-1`); row; row = named.get(`${prefix}-${count + 1}`)) {
    count++;
    const name = `${prefix}-${count}`;
    const button = named.get(`${name}-button`);
    const cell = row.children[look.indentedColumn - 1] as HTMLElement | undefined;
    show(row, !isHidden);
    if (!look.hasChildRowBorders) row.style.borderTop = level > 1 ? '0' : '';
    if (look.indentationScaler > 0 && cell) {
      const indent = level > 1 ? (1.75 + 1.5 * (level - 2)) * look.indentationScaler : button ? 0.5 : 1;
      cell.style.paddingInlineStart = `${indent}rem`;
    }
    const below = dressLevel(named, name, level + 1, isHidden || row.classList.contains(collapsed), look);
    cell?.classList.add('orvo-table-tree-cell');
    if (button) describe(button, cell, row, below);
    else if (below > 0 && cell) {
      setAttribute(cell, 'aria-label', [below, below > 1 ? 'rows are' : 'row is', 'contained within'].join(' '));
    }
  }
  return count;
}

export function dressRowTree(table: ParentNode, prefix: string, look: RowTreeLook): boolean {
  return !!prefix && dressLevel(namedElements(table, prefix), prefix, 1, false, look) > 0;
}

/** Turns a row with rows below it. Rows that can't be turned answer false. */
export function turnRow(row: Element): boolean {
  const wasCollapsed = row.classList.contains(collapsed);
  if (!wasCollapsed && !row.classList.contains(expanded)) return false;
  row.classList.toggle(collapsed, !wasCollapsed);
  row.classList.toggle(expanded, wasCollapsed);
  return true;
}

export interface RowPattern {
  numberOfNonTintedRows: number;
  numberOfTintedRows: number;
}

export function tintRows(
  rows: Iterable<Element>,
  { numberOfNonTintedRows: plain, numberOfTintedRows }: RowPattern,
): void {
  const shown = [...rows].filter((row) => !row.classList.contains(hidden));
  for (const [place, row] of shown.entries()) {
    if (place > 0) row.classList.toggle('orvo-row-highlight', place % (plain + numberOfTintedRows) >= plain);
  }
}
