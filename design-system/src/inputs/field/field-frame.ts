import { uniqueId } from '../../foundation/device';

/** The frame's own child that a field is, or stands in. */
function childOfFrame(field: Element): Element | undefined {
  const frame = field.closest('orvo-input-container');
  return frame ? [...frame.children].find((child) => child.contains(field)) : undefined;
}

/** A frame may hold two fields, each with its label; what belongs together shares a slot. */
export function areInOneSlot(field: Element, label: Element): boolean {
  return childOfFrame(field)?.slot === label.slot;
}

function labelOf(field: Element): Element | undefined {
  return [...(field.closest('orvo-input-container')?.children ?? [])].find(
    (child) => child.localName === 'orvo-label' && areInOneSlot(field, child),
  );
}

export const visibleLabel = (field: Element): string | undefined => labelOf(field)?.textContent?.trim();

export const hasVisibleLabel = (field: Element): boolean => labelOf(field) !== undefined;

/** The id of the field's visible label. A label without one gets it from its field. */
export function labelId(field: Element, fieldId: string): string | undefined {
  const label = labelOf(field);
  if (label && !label.id) label.id = `${fieldId}-lbl`;
  return label?.id;
}

/** The ids of the help and error lines under the field, so that they are read out with it. */
export function messageIds(field: Element): string[] {
  const lines = [...(field.closest('orvo-input-container')?.children ?? [])].filter(
    (child) =>
      child.slot === 'assistive' ||
      child.slot === 'message' ||
      (child.localName === 'orvo-assistive-message' && !child.slot),
  );
  return lines.map((line) => (line.id ||= uniqueId('orvo-message')));
}
