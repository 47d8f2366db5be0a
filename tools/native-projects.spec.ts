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
  const plugins = read('android/app/src/main/assets/capacitor.plugins.json');
  for (const name of ['app-launcher', 'background-geolocation', 'is-root']) expect(plugins).toContain(name);
  expect(plugins).not.toContain('push-notifications');
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  for (const part of [
    'ACCESS_FINE_LOCATION',
    'WRITE_CONTACTS',
    'custom_url_scheme',
    'APP_RESTRICTIONS',
    'com.orvo.learning',
  ])
    expect(manifest).toContain(part);
  expect(manifest).toMatch(/FOREGROUND_SERVICE_LOCATION" tools:node="remove"/);
  expect(read('android/variables.gradle')).toContain('minSdkVersion = 26');
});

test('an iPhone project gives its reasons, hears of notifications and follows nobody', () => {
  const pods = read('ios/App/Podfile');
  expect(pods).toContain('CapacitorPushNotifications');
  expect(pods).not.toContain('BackgroundGeolocation');
  const info = read('ios/App/App/Info.plist');
  for (const what of ['Camera', 'Microphone', 'FaceID', 'Contacts', 'LocationWhenInUse'])
    expect(info).toContain(`NS${what}UsageDescription`);
  expect(read('ios/App/App/AppDelegate.swift')).toMatch(/didFailToRegister[^]*\n {4}}\n\n}\n$/);
  expect(read('ios/App/App.xcodeproj/project.pbxproj').match(/CODE_SIGN_ENTITLEMENTS/g)).toHaveLength(2);
});

test('a second sync changes nothing', () => {
  const files = ['android/app/src/main/AndroidManifest.xml', 'ios/App/App/Info.plist', 'ios/App/App/AppDelegate.swift'];
  const before = files.map(read);
  run('sync');
  expect(files.map(read)).toEqual(before);
}, 60_000);
