export type Step = HTMLOrvoProcessItemElement;

const content = 'orvo-expansion-content';

/** The content with sub-steps that an element stands in directly. */
const contentAround = (element: Element): Element | null =>
  element.parentElement?.matches(`.${content}`) ? element.parentElement : null;

const isClosed = (around: Element | null) => !!around && !around.matches('.orvo-expansion-open');

/** What a step can tell from where it stands. */
export function placeStep(step: Step): void {
  step.isSubStep ||= !!contentAround(step);
  step.hasExpansionContent ||= step.nextElementSibling?.localName === content;
}

/** Hidden by the page, or in a content that is closed. */
export const isHiddenStep = (step: Step): boolean => step.hidden || isClosed(contentAround(step));

/**
 * The steps that one after the other lead to the end. Where steps have an order, closed sub-steps are left out; where
 * they have none, the steps that only open their sub-steps.
 */
export function stepsToWalk(container: Element, isNonLinear: boolean): Step[] {
  return Array.from(container.querySelectorAll('orvo-process-item')).filter((step) =>
    !isNonLinear && contentAround(step) ? !isHiddenStep(step) : !(isNonLinear && step.hasExpansionContent),
  );
}

/** The closed content that keeps a step out of sight. */
export const closedContentAround = (step: Step): HTMLOrvoExpansionContentElement | null => {
  const around = contentAround(step) as HTMLOrvoExpansionContentElement | null;
  return isClosed(around) ? around : null;
};

const isLabel = (element: Element | null) => element?.localName === 'orvo-label';

/** Whether a line above the step would come from nowhere. */
export const beginsSection = (step: Step): boolean =>
  !step.previousElementSibling || isLabel(step.previousElementSibling);

/** Whether a line below the step would lead nowhere: its section ends there. */
export function endsSection(step: Step): boolean {
  const next = step.nextElementSibling;
  const around = contentAround(step);
  if (!next && around?.nextElementSibling) return around.nextElementSibling.localName !== 'orvo-process-item';
  if (!next) return true;
  if (next.localName !== content) return isLabel(next);
  return !next.nextElementSibling || isLabel(next.nextElementSibling);
}

/** The step that a sub-step belongs to, and all its sub-steps. */
export function familyOf(subStep: Step): { parent: Step | null; children: Step[] } {
  const around = subStep.closest(content);
  const before = around?.previousElementSibling;
  return {
    parent: before?.localName === 'orvo-process-item' ? (before as Step) : null,
    children: Array.from(subStep.parentElement?.querySelectorAll<Step>(':scope > orvo-process-item') ?? []),
  };
}
