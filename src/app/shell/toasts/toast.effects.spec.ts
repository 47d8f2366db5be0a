import { TestBed } from '@angular/core/testing';
import { ToastController } from '@ionic/angular/toast-controller';
import type { ToastOptions } from '@ionic/angular';
import { TranslocoService } from '@jsverse/transloco';
import { provideEffects } from '@ngrx/effects';
import { Store, provideStore } from '@ngrx/store';
import { of } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { toastActions, ShowToastMessage, ShowTranslatedToast, ToastType } from '../../core/errors/toast.actions';
import { ToastEffects } from './toast.effects';

/** Like the real one, it takes a moment to come and to go. */
class FakeToasts {
  readonly log: string[] = [];

  created?: ToastOptions;

  create(options: ToastOptions) {
    const message = options.message as string;
    this.created = options;
    const present = () => this.later(`+${message}`);
    let isGone: () => void;
    const gone = new Promise<void>((go) => (isGone = go));
    const dismiss = () => this.later(`-${message}`).then(isGone);
    setTimeout(() => isGone(), options.duration);
    return Promise.resolve({ present, dismiss, onDidDismiss: () => gone });
  }
  private async later(entry: string) {
    await new Promise((go) => setTimeout(go, 300));
    this.log.push(entry);
  }
}

let toasts: FakeToasts;
let store: Store;

beforeEach(() => {
  vi.useFakeTimers();
  toasts = new FakeToasts();
  const selectTranslate = (key: string, params?: { day: string }) => of(`${key} ${params?.day ?? ''}`.trim());
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideEffects(ToastEffects),
      { provide: ToastController, useValue: toasts },
      { provide: TranslocoService, useValue: { selectTranslate, translate: (key: string) => key } },
    ],
  });
  store = TestBed.inject(Store);
});
afterEach(() => void vi.useRealTimers());

it('never shows two at once, however fast they come, and loses none that waits', async () => {
  const payload = { id: '1', translationKey: 'saved', translationParams: { day: 'Monday' } };
  store.dispatch(ShowTranslatedToast({ payload: { ...payload, delay: 5_000 } }));
  store.dispatch(ShowToastMessage({ payload: { id: '2', message: 'first' } }));
  store.dispatch(ShowToastMessage({ payload: { id: '3', message: 'second' } }));
  await vi.advanceTimersByTimeAsync(4_000);
  expect(toasts.log).toEqual(['+first', '-first', '+second']);
  await vi.advanceTimersByTimeAsync(4_000);
  expect(toasts.log.slice(3)).toEqual(['-second', '+saved Monday']);
});

it('takes away one that is still on its way in', async () => {
  store.dispatch(ShowToastMessage({ payload: { id: '1', message: 'early' } }));
  await vi.advanceTimersByTimeAsync(100);
  store.dispatch(toastActions.hide());
  await vi.advanceTimersByTimeAsync(1_000);
  expect(toasts.log).toEqual(['+early', '-early']);
});

it('lets a failure stand until it could be read, unless something opens over it', async () => {
  const fail = ShowToastMessage({ payload: { id: '1', message: 'failed', type: ToastType.Danger } });
  const succeed = ShowToastMessage({ payload: { id: '2', message: 'saved', type: ToastType.Success } });
  store.dispatch(fail);
  store.dispatch(succeed);
  await vi.advanceTimersByTimeAsync(4_000);
  expect(toasts.log).toEqual(['+failed']);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(toasts.log.at(-1)).toBe('+saved');

  store.dispatch(fail);
  store.dispatch(succeed);
  await vi.advanceTimersByTimeAsync(1_000);
  store.dispatch(toastActions.hide());
  await vi.advanceTimersByTimeAsync(1_000);
  expect(toasts.log.slice(-2)).toEqual(['+failed', '-failed']);
});

it('leaves a failure over a form that opens, and takes a success away', async () => {
  const open = () =>
    document.body
      .appendChild(document.createElement('ion-modal'))
      .dispatchEvent(new Event('ionModalWillPresent', { bubbles: true }));
  store.dispatch(ShowToastMessage({ payload: { id: '1', message: 'saved', type: ToastType.Success } }));
  await vi.advanceTimersByTimeAsync(1_000);
  open();
  await vi.advanceTimersByTimeAsync(1_000);
  expect(toasts.log).toEqual(['+saved', '-saved']);

  store.dispatch(ShowToastMessage({ payload: { id: '2', message: 'failed', type: ToastType.Danger } }));
  open();
  await vi.advanceTimersByTimeAsync(2_000);
  expect(toasts.log.at(-1)).toBe('+failed');
});

it('looks up the texts that are part of another one', async () => {
  const translationParams = { day: { translationKey: 'today' } };
  store.dispatch(ShowTranslatedToast({ payload: { id: '1', translationKey: 'saved', translationParams } }));
  await vi.advanceTimersByTimeAsync(1_000);
  expect(toasts.log).toEqual(['+saved today']);
});

it('lets the user take back what it tells of, for as long as it is asked to stay', async () => {
  const action = { type: 'undo' };
  const button = { translationKey: 'mobile.common.undo', action };
  const dispatch = vi.spyOn(store, 'dispatch');
  store.dispatch(ShowToastMessage({ payload: { id: '1', message: 'gone', duration: 10_000, button } }));
  await vi.advanceTimersByTimeAsync(1_000);
  expect(toasts.created).toMatchObject({ duration: 10_000, buttons: [{ text: 'mobile.common.undo' }] });
  const [undo] = toasts.created!.buttons!;
  if (typeof undo === 'object') void undo.handler?.();
  expect(dispatch).toHaveBeenLastCalledWith(action);
});
