import { DeviceDetails } from '../device-details';

/** Most browsers also carry the marks of those further down the list, so the order counts. */
const BROWSERS: readonly (readonly [name: string, mark: RegExp])[] = [
  ['Microsoft Edge', /\bEdg(?:A|iOS)?\/([\d.]+)/],
  ['Opera', /\bOPR\/([\d.]+)/],
  ['Samsung Internet', /\bSamsungBrowser\/([\d.]+)/],
  ['Firefox', /\b(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome', /\b(?:Chrome|CriOS)\/([\d.]+)/],
  ['Safari', /\bVersion\/([\d.]+).*\bSafari\//],
];

/** Reads the user-agent text; what it doesn't tell is null. */
export function describeBrowser(
  ua: string,
): Pick<DeviceDetails, 'model' | 'platform' | 'version' | 'manufacturer' | 'ua'> {
  const apple = /\b(iPhone|iPad|iPod)\b/.exec(ua)?.[1];
  const android = /\bAndroid [\d.]+; ([^;)]+?)(?: Build\/[^)]*)?\)/.exec(ua)?.[1];
  const browser = BROWSERS.map(([name, mark]) => ({ name, version: mark.exec(ua)?.[1] })).find(
    (found) => found.version,
  );
  return {
    model: apple ?? android ?? null,
    platform: browser?.name ?? null,
    version: browser?.version ?? null,
    manufacturer: apple ? 'Apple' : null,
    ua,
  };
}
