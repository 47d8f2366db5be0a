import { ApplicationInitStatus } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { provideOverlayFocus } from './overlay-focus.service';

test.each([
  ['ionModalDidPresent', '<ion-title>Terms</ion-title><ion-title>No</ion-title>', 'Terms'],
  ['ionModalDidPresent', '<h1 id="header-title-1"></h1><main><h1>Fire drill</h1></main>', 'Fire drill'],
  ['ionPopoverDidPresent', '<ion-item>Edit</ion-item><ion-item>No</ion-item>', 'Edit'],
  ['ionModalDidPresent', '<p>Nothing to focus</p>', undefined],
])('%s with %s', (event, content, focused) => {
  TestBed.configureTestingModule({ providers: [provideOverlayFocus()] });
  TestBed.inject(ApplicationInitStatus);
  const overlay = document.createElement('div');
  overlay.innerHTML = content;
  document.body.replaceChildren(overlay);
  overlay.dispatchEvent(new CustomEvent(event, { bubbles: true }));
  expect(document.activeElement === document.body ? undefined : document.activeElement?.textContent).toBe(focused);
  document.body.replaceChildren();
});
