import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { PageFocus } from './page-focus.service';

test.each([
  { by: 'a key', detail: 0, meanwhile: '', then: 'next' },
  { by: 'a key', detail: 0, meanwhile: 'field', then: 'field' },
  { by: 'a tap', detail: 1, meanwhile: '', then: '' },
])('used by $by, then off: "$meanwhile" is focused meanwhile, "$then" at last', async ({ detail, meanwhile, then }) => {
  TestBed.inject(PageFocus);
  document.body.innerHTML = '<button id="next">Next</button><input id="field" />';
  const button = document.querySelector('button')!;
  button.dispatchEvent(new MouseEvent('click', { detail, bubbles: true, composed: true }));
  button.disabled = true;
  document.getElementById(meanwhile)?.focus();
  await Promise.resolve();
  button.disabled = false;
  await Promise.resolve();
  expect(document.activeElement!.id).toBe(then);
});
