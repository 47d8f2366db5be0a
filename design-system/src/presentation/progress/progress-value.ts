/** Attributes of a progress bar: without a value it only tells that something goes on. */
export function progressAttributes(value: number | undefined, label?: string): Record<string, string | undefined> {
  const percent = value === undefined ? undefined : String(Math.round(shareDone(value) * 100));
  return {
    role: 'progressbar',
    'aria-label': label,
    'aria-valuemin': percent && '0',
    'aria-valuemax': percent && '100',
    'aria-valuenow': percent,
  };
}

/** Values come as a fraction; what is more than done is drawn as done. */
export const shareDone = (value: number): number => Math.min(1, Math.max(0, value || 0));
