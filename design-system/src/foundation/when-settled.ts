const endEvents = {
  transition: 'transitionend',
  OTransition: 'oTransitionEnd',
  WebkitTransition: 'webkitTransitionEnd',
};

export const transitionEndEventName = (element: HTMLElement): string =>
  Object.entries(endEvents).find(([property]) => property in element.style)?.[1] ?? endEvents.transition;

/**
 * Runs once after the element's transition of that property, or of any one. It also runs when none starts: reduced
 * motion, a hidden parent, a value that was right already. Gives the function that calls it off.
 */
export function whenSettled(
  element: HTMLElement,
  milliseconds: number,
  run: () => void,
  property?: string,
): () => void {
  const eventName = transitionEndEventName(element);
  const stop = () => {
    clearTimeout(timer);
    element.removeEventListener(eventName, settle);
  };
  const settle = (event?: Event) => {
    if (event && event.target !== element) return; // bubbled up from the content
    if (event && property && (event as TransitionEvent).propertyName !== property) return;
    stop();
    run();
  };
  const timer = setTimeout(settle, milliseconds + 100);
  element.addEventListener(eventName, settle);
  return stop;
}
