/*
 * Requests the menu in the given language and hands back the first one in the answer.
 */
import { retryPromise } from '../../foundation/timing';
import type { NavMenuEntry } from './menu-entries';

export interface MenuSource {
  gatewayUrl: string;
  authToken: string;
  applicationName: string;
  locale: string;
}

/** The signed-in user's menu of one application, as the navigation service has it. */
export async function loadUserMenu(source: MenuSource): Promise<NavMenuEntry | undefined> {
  const menus = await retryPromise(5, async () => {
    const response = await fetch(`${source.gatewayUrl}/nav/navigation/v1/user-menu/${source.applicationName}`, {
      headers: {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${source.authToken}`,
        'Accept-Language': source.locale,
      },
    });
    // fetch also resolves for statuses such as 404 or 500; throwing makes them failed attempts for
    // retryPromise.
    if (!response.ok) throw new Error(response.statusText);
    return (await response.json()) as NavMenuEntry[];
  });
  // An empty list gives undefined.
  return menus.at(0);
}
