import { keepIcons } from '@orvo/design-system/icons';

/** They would come in a request each, and still do where this fails. */
export async function loadMenuIcons(): Promise<void> {
  const answer = await fetch('ds/assets/icons/menu.json');
  if (answer.ok) keepIcons((await answer.json()) as Record<string, string>);
}
