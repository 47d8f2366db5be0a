/*
 * Checks how a company's colours become style text, class names and the shell's theme, and which
 * colours and logo addresses are let through. The expected texts are exact, down to the space
 * after each semicolon.
 */
import { describe, expect, test } from 'vitest';
import { brandingClasses, brandingStyle, safeColors, safeLogo, shellTheme } from './branding-theme';

describe('branding', () => {
  test('without colours keeps the app’s own and adds no class', () => {
    expect(brandingStyle({})).toBe('--ion-color-primary: #005151; --ion-color-primary-contrast: #FFFFFF; ');
    expect(brandingClasses({})).toBe('');
  });

  test('a brand without its contrast takes white, and the shell is told of none', () => {
    const colors = { '--orvo-brand': '#123456' };
    expect(brandingStyle(colors)).toBe(
      '--ion-color-primary: #123456; --ion-color-primary-contrast: #FFFFFF; --orvo-brand: #123456; ',
    );
    expect(shellTheme(colors).brand.contrast).toBeUndefined();
    expect(brandingClasses(colors)).toBe('custom-orvo-brand ');
  });

  test('lets nothing but colours into the style text', () => {
    // Each entry but `--a` breaks a rule: a second declaration in the value, a semicolon in the
    // name, a function other than rgb or hsl, a number, five hex digits, and a name without the
    // two dashes.
    expect(
      safeColors({
        '--a': 'rgb(1, 2, 3)',
        '--b': 'red; background: url(https://elsewhere.example)',
        '--c; x': '#fff',
        '--d': 'url(x)',
        '--e': 7,
        '--f': '#12345',
        color: '#fff',
      }),
    ).toEqual({ '--a': 'rgb(1, 2, 3)' });
    expect(safeColors('#fff')).toEqual({});
  });

  test.each([
    ['data:image/png;base64,AA==', true],
    ['https://cdn.example/logo.svg', true],
    ['javascript:alert(1)', false],
    ['/api/v1/anything', false],
    [null, false],
  ])('takes %s as a logo: %s', (address, taken) => {
    // The null check matters: for a null address `safeLogo` gives null too, which would count as
    // taken.
    expect(safeLogo(address) === address && address !== null).toBe(taken);
  });
});
