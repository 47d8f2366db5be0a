/** What the makers of the other applications give out. */
export const EMBEDDED_SETTINGS = {
  /** Shows the workforce application to whom no company has given it. */
  demoServerUrl: 'https://demo.meridane.example',
  meridaneScheme: 'meridane://',
  meridanePackage: 'com.orvo.meridane',
  /** Opened in the system browser, links below it reach the messaging application. */
  chatwellLinkBase: 'https://links.chatwell.example',
} as const;
