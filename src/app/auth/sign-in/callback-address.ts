import { HOST_BASE_HREF, runsInHost } from '../../platform/host-mark';
import { runsInNativeShell } from '../../platform/provide-platform';

/** The native shell is opened through addresses of its own scheme, which is the package id. */
const NATIVE_SCHEME = 'com.orvo.halvo.varlen';

/** Where the identity service sends the user back to. It compares the address letter by letter. */
export const callbackAddress = (route: string): string =>
  runsInNativeShell()
    ? `${NATIVE_SCHEME}://${route}`
    : // inside the host the app has to find itself there again
      new URL(route, new URL(runsInHost() ? HOST_BASE_HREF : '', document.baseURI)).href;
