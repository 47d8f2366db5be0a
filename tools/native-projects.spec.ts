// @vitest-environment node
import { execFileSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';

let folder: string;
const run = (...args: string[]) =>
  execFileSync(process.execPath, [resolve('node_modules/@capacitor/cli/bin/capacitor'), ...args], { cwd: folder });
const read = (file: string) => readFileSync(join(folder, file), 'utf8');
const packageOf = (path: string) => JSON.parse(readFileSync(join(path, 'package.json'), 'utf8')) as Package;
interface Package {
  readonly dependencies: Record<string, string>;
  /** Only plug-ins have it. */
  readonly capacitor?: object;
}
const PLUGINS = Object.keys(packageOf('.').dependencies).filter((name) => packageOf(`node_modules/${name}`).capacitor);

beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'native-'));
  for (const name of ['node_modules', 'tools']) symlinkSync(resolve(name), join(folder, name));
  for (const name of ['package.json', 'capacitor.config.ts']) cpSync(name, join(folder, name));
  mkdirSync(join(folder, 'www'));
  writeFileSync(join(folder, 'www/index.html'), '<html><head></head></html>');
  for (const platform of ['android', 'ios']) run('add', platform);
}, 60_000);
afterAll(() => rmSync(folder, { recursive: true }));

test('an Android project has its plug-ins but for notifications, which would end the app without the company’s file', () => {
  const plugins = JSON.parse(read('android/app/src/main/assets/capacitor.plugins.json')) as { pkg: string }[];
  expect(plugins.map(({ pkg }) => pkg)).toEqual(PLUGINS.filter((name) => name !== '@capacitor/push-notifications'));
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  for (const part of [
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    'READ_CONTACTS',
    'WRITE_CONTACTS',
    'custom_url_scheme',
    'APP_RESTRICTIONS',
    'android:scheme="tel"',
    'com.orvo.learning',
    'com.orvo.meridane',
    'android.hardware.location.gps" android:required="false"',
  ])
    expect(manifest).toContain(part);
  expect(manifest).toMatch(/FOREGROUND_SERVICE_LOCATION" tools:node="remove"/);
  expect(read('android/variables.gradle')).toContain('minSdkVersion = 26');
});

test('an iPhone project gives its reasons, hears of notifications and follows nobody', () => {
  const pods = read('ios/App/Podfile');
  const isThere = (name: string) => pods.includes(`/${name}'`);
  expect(PLUGINS.filter((name) => !isThere(name))).toEqual(['@capacitor-community/background-geolocation']);
  const info = read('ios/App/App/Info.plist');
  for (const what of [
    'Camera',
    'Microphone',
    'PhotoLibrary',
    'PhotoLibraryAdd',
    'FaceID',
    'Contacts',
    'LocationWhenInUse',
  ])
    expect(info).toContain(`NS${what}UsageDescription`);
  expect(info).toContain('<string>fr</string>');
  expect(read('ios/App/App/AppDelegate.swift')).toMatch(/didFailToRegister[^]*\n {4}}\n\n}\n$/);
  expect(read('ios/App/App.xcodeproj/project.pbxproj').match(/CODE_SIGN_ENTITLEMENTS/g)).toHaveLength(2);
});

test('a second sync changes nothing', () => {
  const files = ['android/app/src/main/AndroidManifest.xml', 'ios/App/App/Info.plist', 'ios/App/App/AppDelegate.swift'];
  const before = files.map(read);
  run('sync');
  expect(files.map(read)).toEqual(before);
}, 60_000);
