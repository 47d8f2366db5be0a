/*
 * Exercises the popover in a browser: focus, the state of the page behind it, what each way of
 * closing reports, overlapping calls, a failing animation and a small window. Most tests make the
 * popover through the controller with `openFrom`; those about overlapping calls mount the element
 * itself, with its text in the slot. Polls cover what settles only some time after the awaited
 * call.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { popoverController } from '../../foundation/popover-controller';
import { getPresentedOverlays } from '../../foundation/overlay-controller';
import { mount } from '../../../test/mount';

const popovers = () => document.querySelectorAll('orvo-interactive-popover');

/**
 * `options` is spread last, so a test can replace any of the defaults.
 */
async function openFrom(opener: HTMLElement, options: Partial<HTMLOrvoInteractivePopoverElement> = {}) {
  const content = document.createElement('div');
  content.innerHTML = '<button>First</button><button>Last</button>';
  const popover = await popoverController.create(
    { targetSource: opener, component: content, componentProps: { focusOnPresent: true }, ...options },
    true,
  );
  await popover.present();
  return popover;
}

const opener = async () => mount('orvo-button', '<orvo-button>Open</orvo-button><main><a href="#x">Behind</a></main>');

test('a made popover takes the focus, closes on Escape, gives the focus back and is gone', async () => {
  const button = await opener();
  button.focus();
  const popover = await openFrom(button);
  const box = popover.querySelector('.popover-content')!.getBoundingClientRect();
  expect(box.top).toBeGreaterThanOrEqual(button.getBoundingClientRect().bottom);
  await expect.poll(() => document.activeElement?.textContent).toBe('First');
  expect(getPresentedOverlays(document)).toEqual([popover]);
  expect(document.querySelector('main')!.inert).toBe(true);

  // Asked for before the key is pressed: the promise waits for an event, and would miss one that
  // has already passed.
  const dismissed = popover.onDidDismiss();
  await userEvent.keyboard('{Escape}');
  expect(await dismissed).toEqual({ data: undefined, role: undefined });
  await expect.poll(() => popovers().length).toBe(0);
  expect(document.activeElement).toBe(button);
  expect(document.querySelector('main')!.inert).toBe(false);
});

test('a page that takes it away while it is open can be used on, also by keyboard', async () => {
  const button = await opener();
  const popover = await openFrom(button);
  await expect.poll(() => document.activeElement?.textContent).toBe('First');
  // Nothing calls `dismiss` here. The page is released by the disconnect callback, which waits for
  // a microtask, hence the poll.
  popover.remove();
  await expect.poll(() => document.querySelector('main')!.inert).toBe(false);
  button.focus();
  // The link comes right after the button, so reaching it shows that the page is neither inert nor
  // held by a focus trap.
  await userEvent.tab();
  expect(document.activeElement?.textContent).toBe('Behind');
});

test('a tap beside it reports the backdrop and what was ticked so far; a request of the content its data', async () => {
  const cases: [string, (popover: HTMLElement) => void, object][] = [
    ['backdrop', (popover) => press(popover), { data: { value: undefined }, role: 'backdrop' }],
    [
      'ticked',
      (popover) => {
        // The event bubbles from the content to the popover, which remembers its detail until the
        // press on the backdrop closes it.
        popover
          .querySelector('button')!
          .dispatchEvent(new CustomEvent('orvoValueChanged', { bubbles: true, detail: ['a'] }));
        press(popover);
      },
      { data: { value: ['a'] }, role: undefined },
    ],
    [
      'content',
      (popover) =>
        popover.querySelector('button')!.dispatchEvent(new CustomEvent('orvoDismiss', { bubbles: true, detail: 7 })),
      { data: 7, role: 'DISMISS' },
    ],
  ];
  // The cases above use `press` before its definition, which works because they are run only in
  // the loop below.
  const press = (popover: HTMLElement) =>
    popover.querySelector('orvo-backdrop')!.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  for (const [name, close, detail] of cases) {
    const popover = await openFrom(await opener());
    // Stencil adds `hydrated` once a component has loaded; a press before that could find no
    // listener.
    await expect.poll(() => popover.querySelector('orvo-backdrop.hydrated')).not.toBeNull();
    const dismissed = popover.onDidDismiss();
    close(popover);
    // The backdrop's data also holds the original event, so only the listed fields are compared.
    expect(await dismissed, name).toMatchObject(detail);
  }
});

test('two calls open one popover; one opened again while it leaves comes back', async () => {
  const popover = await mount(
    'orvo-interactive-popover',
    '<orvo-interactive-popover animated>Text</orvo-interactive-popover>',
  );
  const presented = vi.fn();
  popover.addEventListener('orvoPopoverDidPresent', presented);
  await Promise.all([popover.present(), popover.present()]);
  expect(presented).toHaveBeenCalledOnce();
  const gone = popover.dismiss();
  // Called without waiting for the dismissal: both promises must still resolve, and the second
  // opening must win.
  const back = popover.present();
  expect(await gone).toBe(true);
  await back;
  expect(presented).toHaveBeenCalledTimes(2);
  expect(popover.checkVisibility()).toBe(true);
  expect(popover.textContent).toContain('Text');
  expect(await popover.dismiss()).toBe(true);
  // Nothing is open any more, so there is nothing to dismiss.
  expect(await popover.dismiss()).toBe(false);
  expect(popover.checkVisibility()).toBe(false);
});

test('a dismissal in the middle of the enter animation leaves nothing behind', async () => {
  const popover = await mount(
    'orvo-interactive-popover',
    '<orvo-interactive-popover animated>Text</orvo-interactive-popover>',
  );
  const presented = vi.fn();
  popover.addEventListener('orvoPopoverDidPresent', presented);
  const presenting = popover.present();
  // Waits for a running animation, so that the dismissal falls into the middle of it and not
  // before its start.
  await expect.poll(() => document.getAnimations().length).toBeGreaterThan(0);
  expect(await popover.dismiss()).toBe(true);
  // The interrupted opening has to resolve, but without reporting that the popover was presented.
  await presenting;
  expect(presented).not.toHaveBeenCalled();
  expect(getPresentedOverlays(document)).toEqual([]);
});

test('who waits for its end hears of it also when its movement fails', async () => {
  // Silences the expected error and counts it at the same time.
  const logged = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const popover = await openFrom(await opener(), { leaveAnimation: () => Promise.reject(new Error('no connection')) });
  const dismissed = popover.onDidDismiss();
  await popover.dismiss('chosen');
  expect(await dismissed).toMatchObject({ data: 'chosen' });
  expect(logged).toHaveBeenCalledOnce();
  logged.mockRestore();
});

test('a small window shows it in full, with a way out', async () => {
  // The popover is opened only after the resize event has arrived, since a resize while it is open
  // would dismiss it.
  const resized = new Promise((resolve) => addEventListener('resize', resolve, { once: true }));
  // 380 is the default breakpoint, and the comparison includes it, so this is the widest window
  // that still gives full screen.
  await page.viewport(380, 700);
  await resized;
  const popover = await openFrom(await opener());
  expect(popover.querySelector('.popover-content')!.getBoundingClientRect()).toMatchObject({ width: 380, height: 700 });
  expect(popover.querySelector('orvo-backdrop')).toBeNull();
  const close = () => popover.querySelector<HTMLElement>('orvo-nav-header orvo-button');
  await expect.poll(close).not.toBeNull();
  const dismissed = popover.onDidDismiss();
  close()!.click();
  expect(await dismissed).toEqual({ data: undefined, role: undefined });
  // Leaves a window wider than the breakpoint behind.
  await page.viewport(390, 844);
});
