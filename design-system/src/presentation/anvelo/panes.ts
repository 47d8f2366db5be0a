import type { Instance, Options } from 'split.js';

const step = 5;

/** Panes whose sizes the user changes, by pointer or with the arrow keys on the line between them. */
export async function splitPanes(panes: HTMLElement[], direction: 'horizontal' | 'vertical'): Promise<Instance> {
  const { default: Split } = await import('split.js');
  const lines: HTMLElement[] = [];
  /** How much of the room the pane before each line has. */
  const tellSizes = (sizes: readonly number[]) => {
    for (const [place, line] of lines.entries()) line.setAttribute('aria-valuenow', String(Math.round(sizes[place])));
  };
  const moveBy = (index: number, by: number) => {
    const sizes = split.getSizes();
    if (Math.min(sizes[index] + by, sizes[index + 1] - by) < step) return;
    sizes[index] += by;
    sizes[index + 1] -= by;
    split.setSizes(sizes);
    tellSizes(sizes);
  };
  const gutter: Options['gutter'] = (index) => {
    const line = document.createElement('div');
    line.className = `gutter gutter-${direction}`;
    line.tabIndex = 0;
    lines.push(line);
    line.setAttribute('role', 'separator');
    line.setAttribute('aria-orientation', direction === 'horizontal' ? 'vertical' : 'horizontal');
    line.addEventListener('keydown', ({ key }) => {
      if (key === 'ArrowLeft' || key === 'ArrowUp') moveBy(index - 1, -step);
      if (key === 'ArrowRight' || key === 'ArrowDown') moveBy(index - 1, step);
    });
    return line;
  };
  const split = Split(panes, { direction, gutter, gutterSize: 12, minSize: 60, onDragEnd: tellSizes });
  tellSizes(split.getSizes());
  return split;
}
