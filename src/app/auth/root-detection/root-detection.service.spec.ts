import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { RecordingLogger } from '../../core/http/gateway.fixtures';
import { LoggerService } from '../../core/logging/logger.service';
import { AppLifecycle, DeviceInformation } from '../../platform';
import { ROOT_CHECK } from '../../platform/root-check';
import { RootDetectionService } from './root-detection.service';

const answers = (answer: unknown) => () => Promise.resolve(answer);
const fails = () => Promise.reject(new Error('Broken'));

it.each([
  ['browser', null, undefined, false],
  ['native', 'android', answers(1), true],
  ['native', 'android', answers('1'), false],
  ['native', 'android', fails, 'Broken'],
  ['native', 'android', undefined, 'Root detection missing on android.'],
  ['native', 'ios', answers(true), true],
  ['native', 'ios', answers(false), false],
  ['native', 'ios', undefined, 'Jailbreak detection missing on ios.'],
  ['native', 'windows', answers(1), 'Unsupported platform in isDeviceRooted() check.'],
])('in a %s shell on %s', async (source, platform, check, expected) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: LoggerService, useValue: new RecordingLogger() },
      { provide: ROOT_CHECK, useValue: check ?? null },
      { provide: AppLifecycle, useValue: { ready: () => Promise.resolve(source) } },
      { provide: DeviceInformation, useValue: { details: () => Promise.resolve({ platform }) } },
    ],
  });
  const outcome = TestBed.inject(RootDetectionService).isDeviceRooted();
  expect(await outcome.catch((error: Error) => error.message)).toBe(expected);
});
