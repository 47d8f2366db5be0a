/** A finger or a mouse that moves over an element. */
export interface Pan {
  /** What was touched when it began. */
  readonly target: Element;
  /** From where it was recognised, in pixels. */
  readonly deltaX: number;
  readonly deltaY: number;
  /** Pixels per ms, at the end of the movement; without a sign. */
  readonly speedX: number;
  readonly direction: 'left' | 'right';
  /** Whether it began upward or downward. */
  readonly isVertical: boolean;
}

export interface GestureHandlers {
  readonly handleTap: (target: Element) => void;
  readonly handleDragStart: (pan: Pan) => void;
  readonly handleDrag: (pan: Pan) => void;
  readonly handleDragRelease: (pan: Pan) => void;
}

interface Sample {
  readonly x: number;
  readonly time: number;
}

/** A finger never lies quite still. */
const MOVES_FROM = 10;
/** The speed is that of the last stretch of the way: a finger that rests before it leaves throws nothing. */
const SPEED_SPAN = 80;
/** The click that belongs to a pan follows it at once. */
const CLICK_AFTER = 50;

/** Turns pointer events, of fingers and mice alike, into taps and pans. Returns what ends it. */
export function recognizeGestures(host: HTMLElement, handlers: GestureHandlers): () => void {
  let start: { readonly pointerId: number; readonly target: Element; x: number; y: number } | undefined;
  let pan: Pan | undefined;
  let panEndedAt = -Infinity;
  let samples: Sample[] = [];
  let lastX = 0;

  const follow = (event: PointerEvent, isVertical: boolean): Pan => {
    const { target, x, y } = start!;
    samples = [
      ...samples.filter(({ time }) => event.timeStamp - time <= SPEED_SPAN),
      { x: event.clientX, time: event.timeStamp },
    ];
    const first = samples[0];
    const time = event.timeStamp - first.time;
    const direction = event.clientX === lastX ? (pan?.direction ?? 'left') : event.clientX < lastX ? 'left' : 'right';
    lastX = event.clientX;
    return {
      target,
      deltaX: event.clientX - x,
      deltaY: event.clientY - y,
      speedX: time > 0 ? Math.abs(event.clientX - first.x) / time : 0,
      direction,
      isVertical,
    };
  };

  const down = (event: PointerEvent): void => {
    // a second finger changes nothing
    if (start || event.button !== 0) return;
    start = { pointerId: event.pointerId, target: event.target as Element, x: event.clientX, y: event.clientY };
    samples = [];
    lastX = event.clientX;
  };
  const move = (event: PointerEvent): void => {
    if (event.pointerId !== start?.pointerId) return;
    if (pan) {
      pan = follow(event, pan.isVertical);
      handlers.handleDrag(pan);
      return;
    }
    const [x, y] = [Math.abs(event.clientX - start.x), Math.abs(event.clientY - start.y)];
    if (Math.max(x, y) < MOVES_FROM) return;
    host.setPointerCapture?.(event.pointerId);
    Object.assign(start, { x: event.clientX, y: event.clientY });
    pan = follow(event, y > x);
    handlers.handleDragStart(pan);
  };
  const up = (event: PointerEvent): void => {
    if (event.pointerId !== start?.pointerId) return;
    if (pan) {
      panEndedAt = event.timeStamp;
      // a gesture that the system took away ends where it was
      handlers.handleDragRelease(
        event.type === 'pointercancel' ? { ...pan, speedX: 0 } : follow(event, pan.isVertical),
      );
    }
    start = pan = undefined;
  };
  // a click also comes from the keyboard and from screen readers
  const click = (event: MouseEvent): void => {
    if (event.timeStamp - panEndedAt > CLICK_AFTER) handlers.handleTap(event.target as Element);
  };

  host.addEventListener('pointerdown', down);
  host.addEventListener('pointermove', move);
  host.addEventListener('pointerup', up);
  host.addEventListener('pointercancel', up);
  host.addEventListener('click', click);
  return () => {
    host.removeEventListener('pointerdown', down);
    host.removeEventListener('pointermove', move);
    host.removeEventListener('pointerup', up);
    host.removeEventListener('pointercancel', up);
    host.removeEventListener('click', click);
  };
}
