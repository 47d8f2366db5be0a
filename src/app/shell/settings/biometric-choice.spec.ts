import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { BehaviorSubject, NEVER, of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { BiometricType, BiometricsService } from '../../auth/local-auth/biometrics.service';
import { PageTitleService } from '../../core/browser/page-title.service';
import { ModalController } from '../../core/overlays/modal-controller';
import { QuillonCommonHelperService } from '../../core/quillon/quillon-common-helper.service';
import { AuthDataService, runningInQuillon } from '../../core/session/session';
import { TextFiles } from '../../core/text/text-files';
import { BiometricChoice } from './biometric-choice.service';

// its template needs a browser
vi.mock('../account/local-auth-enrollment.page', () => ({ LocalAuthEnrollmentPage: class {} }));

it('inside the host, the host keeps the choice', async () => {
  const isEnabled = new BehaviorSubject(false);
  const written: string[] = [];
  const present = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      BiometricChoice,
      { provide: runningInQuillon, useValue: true },
      { provide: Store, useValue: { dispatch: vi.fn() } },
      { provide: PageTitleService, useValue: { setTitleByKey: vi.fn() } },
      { provide: TextFiles, useValue: { open: () => Promise.resolve() } },
      { provide: BiometricsService, useValue: { getBiometricType: () => of(BiometricType.FACE_ID) } },
      { provide: AuthDataService, useValue: { getIsEnrolledInLocalAuth: () => NEVER } },
      {
        provide: ModalController,
        useValue: { create: () => Promise.resolve({ present, onDidDismiss: () => Promise.resolve() }) },
      },
      {
        provide: QuillonCommonHelperService,
        useValue: {
          watchUserData: () => isEnabled,
          setUserData: ({ key, value }: { key: string; value: boolean }) =>
            written.push(`${key.replace('halvo.auth.localAuth', '')} ${value}`),
        },
      },
    ],
  });
  const choice = TestBed.inject(BiometricChoice);
  choice.toggle(true);
  await vi.waitFor(() => expect(present).toHaveBeenCalledOnce());
  expect(written).toEqual(['Skipped false']);

  isEnabled.next(true);
  await vi.waitFor(() => expect(choice.isEnabled()).toBe(true));
  choice.toggle(true);
  choice.toggle(false);
  await vi.waitFor(() => expect(written).toEqual(['Skipped false', 'Enabled false', 'Skipped true']));
});
