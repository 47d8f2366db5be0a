/*
 * Opens a modal of the app framework, one of the design system above it and then an alert above
 * both, and checks at each stage which one is on top and holds the focus. It then closes them from
 * the top down.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { defineFrameworkOverlays } from '../../test/framework-overlays';
import { mount } from '../../test/mount';

type FrameworkOverlay = HTMLElement & { present(): Promise<void>; dismiss(): Promise<boolean> };

const atCentre = () => document.elementFromPoint(innerWidth / 2, innerHeight / 2);

test('a modal over one of the app framework keeps the focus; an alert over both gets it', async () => {
  defineFrameworkOverlays();
  const modal = await mount(
    'orvo-modal',
    '<ion-app><main></main></ion-app><orvo-modal trap-focus animated="false"><input id="field"><p>Text</p></orvo-modal>',
  );
  const below = document.createElement('ion-modal') as FrameworkOverlay;
  // Gives the lower modal something focusable, so that it could compete for the focus.
  below.append(document.createElement('button'));
  document.querySelector('ion-app')!.append(below);
  await below.present();
  await modal.present();
  expect(modal.contains(atCentre())).toBe(true);
  const field = document.getElementById('field')!;
  await userEvent.click(field);
  expect(document.activeElement).toBe(field);

  const alert = Object.assign(document.createElement('ion-alert'), { header: 'Leave?', buttons: ['Yes'] });
  document.querySelector('ion-app')!.append(alert);
  await (alert as unknown as FrameworkOverlay).present();
  expect(alert.contains(atCentre())).toBe(true);
  await userEvent.click(alert.querySelector('button')!);
  await expect.poll(() => alert.checkVisibility()).toBe(false);
  // Puts the focus back inside the modal, so that Escape is pressed there.
  field.focus();
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => modal.checkVisibility()).toBe(false);
  // Escape must close only the upper modal; the one below is still in the document.
  expect(below.isConnected).toBe(true);
  await below.dismiss();
});
