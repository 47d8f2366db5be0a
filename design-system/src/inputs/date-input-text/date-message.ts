import { writeDay } from '../../foundation/date-reading';
import { text } from '../../foundation/translation';
import { USUAL_LIMITS } from './date-codes';

interface Bounds {
  minDate?: string;
  maxDate?: string;
  startDate?: string;
}

/** The code in words. The two ends of a range have texts of their own. */
export function dateMessage(code: string, bounds: Bounds, end?: 'start' | 'end'): string {
  const entry = end ? `DATE_RANGE_PICKER.${end}_${code}` : `DATE_PICKER.${code}`;
  return text(`${entry.toUpperCase()}.message`, `${end ? `${end} ` : ''}date: ${code}`, {
    min_date: writeDay(bounds.minDate || USUAL_LIMITS.minDate, 'L'),
    max_date: writeDay(bounds.maxDate || USUAL_LIMITS.maxDate, 'L'),
    start_date: writeDay(bounds.startDate, 'L'),
  });
}
