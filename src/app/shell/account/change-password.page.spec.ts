/*
 * Follows the error banner of the change password page through three submits. The real component
 * runs with a fake session and a password service whose `send` returns whatever `answer` holds.
 * The page remembers a lost answer, so the submits have to share one fixture and keep their order.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideStore } from '@ngrx/store';
import { Observable, throwError } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { AuthDataService } from '../../core/session/session';
import { FakeSession } from '../../core/session/session.fixtures';
import { provideKeysAsTexts } from '../../core/text/text.fixtures';
import { ChangePasswordPage } from './change-password.page';
import { PasswordService } from './password.service';

vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: false })); // this document has no screen

test('whoever tries again after a lost answer isn’t told that the old password was wrong', async () => {
  // Read by `send` at each call, so `submit` can set it just before it fires the event.
  let answer: Observable<unknown>;
  const changeTo = () => ({ send: () => answer, lookAt: '', loadAnew: () => undefined });
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideKeysAsTexts(),
      provideStore(),
      { provide: AuthDataService, useClass: FakeSession },
      { provide: PasswordService, useValue: { changeTo } },
    ],
  });
  const fixture = TestBed.createComponent(ChangePasswordPage);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const incorrect = { status: 400, type: '/error.mobile-gateway.password-incorrect-error' };
  const submit = async (error: unknown) => {
    answer = throwError(() => error);
    page.querySelector('form')!.dispatchEvent(new Event('submit'));
    await fixture.whenStable();
    return page.querySelector('[role=alert]')?.textContent.trim();
  };
  // One value in all three fields satisfies both `required` and the comparison of the repeated
  // password; an invalid form would send nothing.
  for (const field of page.querySelectorAll<HTMLElement & { value: string }>('orvo-input')) {
    field.value = 'cedar-lantern-81';
    field.dispatchEvent(new CustomEvent('orvoChange'));
  }
  // No answer has been lost yet, so the refusal is shown as it came.
  expect(await submit(incorrect)).toBe('mobile.changePassword.errorInfo.incorrect');
  // The second round repeats the refusal from above and now expects the other text, because the
  // cut connection came in between.
  for (const error of [new Error('The connection was cut'), incorrect]) {
    expect(await submit(error)).toBe('mobile.changePassword.errorInfo.noAnswer');
  }
});
