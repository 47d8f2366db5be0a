const OVERLAYS =
  'ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover, .orvo-overlay-presented:not(orvo-tooltip)';

type Overlay = HTMLElement & { readonly backdropDismiss?: boolean };

export const uppermostOverlay = (document: Document): Overlay | undefined =>
  [...document.querySelectorAll<Overlay>(OVERLAYS)]
    .filter(({ classList }) => !classList.contains('overlay-hidden'))
    .sort((one, other) => Number(one.style.zIndex) - Number(other.style.zIndex))
    .at(-1);

const cancel = (question: Element): void => question.querySelector<HTMLElement>('.alert-button-role-cancel')?.click();

const holdsText = (alert: Element): boolean =>
  [...alert.querySelectorAll<HTMLTextAreaElement>('.alert-input')].some(({ value }) => value !== '');
/** It has one button, and nothing to choose. */
const onlyTells = (alert: Element): boolean =>
  alert.querySelector('.alert-button:only-child') !== null && !alert.querySelector('.alert-radio');

/** Those about a page that is left. What holds text stays, and what only tells something. */
export function cancelQuestions(document: Document): void {
  for (const alert of document.querySelectorAll('ion-alert')) {
    if (holdsText(alert) || onlyTells(alert)) continue;
    if (alert.querySelector('.alert-button-role-cancel')) cancel(alert);
    else void alert.dismiss();
  }
}

/** The page to which its answer belongs must stay. */
export const isTextAskedFor = (document: Document): boolean =>
  [...document.querySelectorAll('ion-alert')].some(holdsText);

/** A question that only an answer closes: Escape says what its "Cancel" says, where it has one. */
export function cancelQuestionsByEscape(document: Document): void {
  document.addEventListener('keydown', ({ key }) => {
    if (key !== 'Escape') return;
    const question = uppermostOverlay(document);
    if (question?.tagName !== 'ION-ALERT' || question.backdropDismiss) return;
    cancel(question);
  });
}
