import { keepIcons } from '@orvo/design-system/icons';

/** What pages show. They would come in a request each while a page is drawn, and still do where this fails. */
export async function loadAppIcons(): Promise<void> {
  const answer = await fetch('ds/assets/icons/app.json');
  if (answer.ok) keepIcons((await answer.json()) as Record<string, string>);
}
