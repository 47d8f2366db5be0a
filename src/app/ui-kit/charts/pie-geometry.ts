export interface ChartItem {
  readonly name: string;
  readonly value: number;
}

export interface Slice {
  readonly item: ChartItem;
  /** Its position among the drawn items; fixes the colour. */
  readonly index: number;
  /** Clockwise from twelve o'clock, in radians. */
  readonly start: number;
  readonly end: number;
  readonly path: string;
}

const FULL = 2 * Math.PI;

export const pointAt = (angle: number, radius: number): readonly [number, number] => [
  radius * Math.sin(angle),
  -radius * Math.cos(angle),
];

const arcTo = (angle: number, radius: number, large: boolean, sweep: 0 | 1): string => {
  const [x, y] = pointAt(angle, radius);
  return `A${radius},${radius} 0 ${large ? 1 : 0} ${sweep} ${x.toFixed(3)},${y.toFixed(3)}`;
};

function ringPath(start: number, end: number, outer: number, inner: number): string {
  // One arc can't describe a full circle: its two ends would be the same point.
  const last = Math.min(end, start + FULL - 1e-4);
  const large = last - start > Math.PI;
  const [x0, y0] = pointAt(start, outer);
  const [x1, y1] = pointAt(last, inner);
  return `M${x0.toFixed(3)},${y0.toFixed(3)}${arcTo(last, outer, large, 1)}L${x1.toFixed(3)},${y1.toFixed(3)}${arcTo(start, inner, large, 0)}Z`;
}

/** Shares a ring out among the items in their order. Items without a positive value keep their place but take no room. */
export function slicesOf(items: readonly ChartItem[], radius: number, arcWidth: number): Slice[] {
  const sizes = items.map((item) => Math.max(0, item.value));
  const total = sizes.reduce((sum, size) => sum + size, 0);
  let end = 0;
  return items.map((item, index) => {
    const start = end;
    end = total > 0 ? start + (sizes[index] / total) * FULL : start;
    return { item, index, start, end, path: ringPath(start, end, radius, radius * (1 - arcWidth)) };
  });
}

export interface LabelPlace {
  readonly x: number;
  readonly y: number;
  readonly anchor: 'start' | 'end';
  /** The thin line that joins the label to its slice. */
  readonly line: string;
}

/** From this distance on the line has a bend. */
const STRAIGHT_BELOW = 50;

/** Where a label whose chart position is (x, y) stands, and how its line runs to the middle of the slice. */
export function placeLabel(
  slice: Pick<Slice, 'start' | 'end'>,
  radius: number,
  [px, y]: readonly [number, number],
): LabelPlace {
  const middle = (slice.start + slice.end) / 2;
  const x = px / 1.25;
  const [cx, cy] = pointAt(middle, radius);
  // a label that was pushed past the middle's height gets no bend, which would lie on the other side of the ring; cos
  // and sin leave traces of rounding where the true coordinate is 0
  const scale = y * cy < 1e-9 ? 1 : y / cy;
  const [mx, my] = [cx * scale, cy * scale];
  const bend = Math.hypot(mx - x, my - y) < STRAIGHT_BELOW ? '' : `L${mx.toFixed(2)},${my.toFixed(2)}`;
  return {
    x,
    y,
    anchor: middle < Math.PI ? 'start' : 'end',
    line: `M${cx.toFixed(2)},${cy.toFixed(2)}${bend}L${x.toFixed(2)},${y.toFixed(2)}`,
  };
}

/** Chart positions of the labels: beside their slices, moved apart where two on one side would overlap. */
export function labelPositions(
  slices: readonly Slice[],
  radius: number,
  lineHeight: number,
): (readonly [number, number])[] {
  const positions = slices.map((slice): [number, number] => {
    const middle = (slice.start + slice.end) / 2;
    return [1.5 * radius * (middle < Math.PI ? 1 : -1), pointAt(middle, 1.2 * radius)[1]];
  });
  for (const side of [1, -1]) {
    const column = positions.filter(([x]) => Math.sign(x) === side).sort((a, b) => a[1] - b[1]);
    for (let i = 1; i < column.length; i++) {
      column[i][1] = Math.max(column[i][1], column[i - 1][1] + lineHeight);
    }
    // what was pushed below the drawing pushes its neighbours up again
    const lowest = 1.35 * radius;
    for (let i = column.length - 1; i >= 0; i--) {
      const limit = i === column.length - 1 ? lowest : column[i + 1][1] - lineHeight;
      column[i][1] = Math.min(column[i][1], limit);
    }
  }
  return positions;
}
