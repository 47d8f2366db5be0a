import { whenSettled } from '../../foundation/when-settled';

export type TabDirection = 'horizontal' | 'vertical';

/** Free at both ends of a horizontal tab's line, together. */
const inset = 8;
const transitionMilliseconds = 240;

const share = (next: number, previous: number) => (next > 0 && previous > 0 ? next / previous : 1);

function movement(next: Element, previous: Element, direction: TabDirection): string {
  const [to, from] = [next.getBoundingClientRect(), previous.getBoundingClientRect()];
  if (direction === 'vertical') {
    return `translateY(${to.top - from.top}px) scaleY(${share(next.clientHeight, previous.clientHeight)})`;
  }
  const scale = share(next.clientWidth - inset, previous.clientWidth - inset);
  return `translateX(${to.left - from.left}px) scaleX(${scale})`;
}

/**
 * Moves the line under the tab that was active to the one that is chosen, and calls back when it is there. Gives the
 * function that calls the movement off. Without a previous tab the new one is active at once.
 */
export function moveUnderline(
  next: HTMLOrvoTabElement,
  previous: HTMLOrvoTabElement | undefined,
  done: () => void,
  direction: TabDirection = 'horizontal',
): () => void {
  if (!previous) {
    next.isActive = true;
    return () => undefined;
  }
  const underline = previous.shadowRoot?.querySelector<HTMLElement>('.underline');
  if (!underline) {
    done();
    return () => undefined;
  }
  const clear = () => underline.style.removeProperty('transform');
  const callOff = whenSettled(
    underline,
    transitionMilliseconds,
    () => {
      done();
      clear();
    },
    'transform',
  );
  underline.style.transform = movement(next, previous, direction);
  return () => {
    callOff();
    clear();
  };
}
