import { InjectionToken } from '@angular/core';

export interface ScannedCode {
  /** Empty when the user has closed the camera. */
  readonly text?: string;
}

/** Reads codes with the camera. */
export interface CodeScanner {
  scan(kind: 'qr' | 'any', prompt: string): Promise<ScannedCode>;
}

/** Null where the device has none. */
export const CODE_SCANNER = new InjectionToken<CodeScanner | null>('CODE_SCANNER', {
  providedIn: 'root',
  factory: () => null,
});

/** Forgets what the web view keeps of sites; a browser lets no page do that. */
export const CLEAR_COOKIES = new InjectionToken<(() => Promise<void>) | null>('CLEAR_COOKIES', {
  providedIn: 'root',
  factory: () => null,
});
