import type {} from '../dist/types/components';

/** Puts the markup on the page and waits until its first element, with all inside, is ready. */
export async function mount<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  html: string,
): Promise<HTMLElementTagNameMap[K]> {
  // Tab starts from what was tapped or focused last, also when that is gone
  document.body.tabIndex = -1;
  document.body.focus();
  document.body.removeAttribute('tabindex');
  document.body.innerHTML = html;
  const element = document.querySelector(tag)!;
  await (element as unknown as { componentOnReady(): Promise<unknown> }).componentOnReady();
  return element;
}
