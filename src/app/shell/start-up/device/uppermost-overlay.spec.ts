import { afterEach, expect, test, vi } from 'vitest';
import { cancelQuestionsByEscape } from '../../../core/browser/cancel-question';
import { takesBackButton } from './uppermost-overlay';

const open = (tag: string, zIndex: number, backdropDismiss = true) => {
  const overlay = Object.assign(document.createElement(tag), { backdropDismiss });
  overlay.style.zIndex = String(zIndex);
  if (tag.startsWith('orvo')) overlay.className = 'orvo-overlay-presented';
  document.body.append(overlay);
  return overlay;
};
afterEach(() => document.body.replaceChildren());

test('the back button is “Cancel” in a question, closes a menu alone, and leaves the rest to the framework', () => {
  expect(takesBackButton(document)).toBe(false);
  open('ion-modal', 20_001);
  expect(takesBackButton(document)).toBe(false);
  const closed = vi.fn<(key: string) => void>();
  const menu = open('orvo-interactive-popover', 20_002);
  menu.addEventListener('keydown', ({ key }) => closed(key));
  expect(takesBackButton(document)).toBe(true);
  expect(closed).toHaveBeenCalledExactlyOnceWith('Escape');
  menu.remove();

  cancelQuestionsByEscape(document);
  const question = open('ion-alert', 20_002, false);
  question.innerHTML = '<button class="alert-button-role-cancel"></button><button></button>';
  const answered = vi.fn<(button: EventTarget | null) => void>();
  question.addEventListener('click', ({ target }) => answered(target));
  expect(takesBackButton(document)).toBe(true);
  expect(answered).toHaveBeenCalledExactlyOnceWith(question.firstChild);
  // what lies over a question comes first
  open('ion-modal', 20_003, false);
  expect(takesBackButton(document)).toBe(true);
  expect(answered).toHaveBeenCalledOnce();
});
