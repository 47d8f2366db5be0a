import { designSystemVersion } from './library-version';

/** The product-analytics agent, when the page has loaded one. */
export interface UsageAgent {
  isReady?: () => boolean;
  track: (event: string, record: Record<string, string>) => void;
}

declare global {
  interface Window {
    orvoUsageAgent?: UsageAgent;
  }
}

const reportedAttributes = 10;

/** `_ngcontent-…`, `_nghost-…` and `ng-…` are the page framework's bookkeeping. */
const frameworkAttribute = /^_?ng(content|host)?-/;

/** Their values can hold what a person typed, earns, is called or signs in with: only their presence is reported. */
const personalAttributes = new Set([
  'value',
  'data-date-value',
  'aria-label',
  'title',
  'alt',
  'initials',
  'auth-token',
]);

/** Reports an element's first render. Without a ready agent the report is dropped, never kept for later. */
export function trackElementUsage(element: Element | null | undefined): void {
  if (!element) return;
  const agent = window.orvoUsageAgent;
  try {
    if (!agent?.isReady?.()) return;
    const selector = element.tagName.toLowerCase();
    const record: Record<string, string> = {
      version: designSystemVersion,
      selector,
      hostname: location.hostname,
      pathname: location.pathname,
    };
    for (const attribute of Array.from(element.attributes).slice(0, reportedAttributes)) {
      const name = attribute.name.trim().toLowerCase();
      if (frameworkAttribute.test(name)) continue;
      record[name] = personalAttributes.has(name) ? '' : attribute.value;
    }
    agent.track(selector, record);
  } catch {
    // a failing agent must not take the element with it
  }
}
