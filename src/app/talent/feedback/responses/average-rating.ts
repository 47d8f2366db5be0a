import { PromptWithResponses } from './feedback-response-details.service';

/** With fewer answers each is shown: an average of them would say nothing. */
const FEWEST_FOR_AVERAGE = 4;
/** Even the lowest average shows as a bar. */
const SHORTEST_BAR = 20;

export const hasAverage = ({ responses }: Pick<PromptWithResponses, 'responses'>): boolean =>
  responses.length >= FEWEST_FOR_AVERAGE;

/** Places on the scale count from 0. */
export function averageRating({ prompt, responses }: PromptWithResponses) {
  const ratingScale = prompt.response?.ratingScaleLabels ?? [];
  const sum = responses.reduce((total, { promptResponse }) => total + (promptResponse.selectionIndex ?? 0), 0);
  const avgRating = responses.length ? sum / responses.length : 0;
  const maxRating = Math.max(ratingScale.length - 1, 0);
  const gradient = Math.max(maxRating ? (100 * avgRating) / maxRating : 0, SHORTEST_BAR);
  return {
    isShown: hasAverage({ responses }),
    ratingScale,
    avgRating,
    maxRating,
    gradient,
    // a half is the better of the two
    avgVerbatimText: ratingScale[Math.floor(avgRating + 0.5)] ?? '',
    avgIndicatorMargin: `calc(${100 - gradient}% + 0.5rem)`,
  };
}
