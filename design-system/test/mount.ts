import type {} from '../dist/types/components';

/** Puts the markup on the page and waits until its first element, with all inside, is ready. */
export async function mount<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  html: string,
): Promise<HTMLElementTagNameMap[K]> {
  // the frames of several test files share one window's focus
  window.focus();
  document.body.innerHTML = html;
  const element = document.querySelector(tag)!;
  await (element as unknown as { componentOnReady(): Promise<unknown> }).componentOnReady();
  return element;
}
