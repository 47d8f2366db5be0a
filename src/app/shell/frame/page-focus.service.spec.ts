import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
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

test('what is decided beside its list takes the focus along: it goes to the list, unless the user is somewhere', () => {
  vi.useFakeTimers();
  const events = new Subject<unknown>();
  const url = '/inbox(split:inbox/details)?selfHref=1';
  TestBed.configureTestingModule({ providers: [{ provide: Router, useValue: { url, events } }] });
  TestBed.inject(PageFocus);
  document.body.innerHTML = `<ion-router-outlet><div class="ion-page"><h1 data-page-title>Inbox</h1><input /></div></ion-router-outlet>
    <pxa-detail-pane><h1 data-page-title></h1></pxa-detail-pane>`;
  // nothing is laid out here
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList);
  const field = document.querySelector('input')!;
  field.focus();
  events.next(new NavigationEnd(1, url, '/inbox(split:inbox/details)?selfHref=2'));
  vi.runAllTimers();
  expect(document.activeElement).toBe(field);
  field.blur();
  events.next(new NavigationEnd(2, url, '/inbox(split:inbox/details)?selfHref='));
  vi.runAllTimers();
  expect(document.activeElement!.textContent).toBe('Inbox');
  vi.useRealTimers();
});

test('what has opened a modal and is off while its page loads anew gets the focus back; a modal beneath gets it at once', async () => {
  TestBed.inject(PageFocus);
  document.body.innerHTML = `<ion-router-outlet><div class="ion-page"><button>Add time</button></div></ion-router-outlet>
    <ion-modal><h1 data-page-title>Swap a shift</h1><button>Save</button></ion-modal>`;
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList);
  const [add, save] = document.querySelectorAll('button');
  const dismissed = async () => {
    document.dispatchEvent(new Event('ionModalDidDismiss'));
    await new Promise((resolve) => setTimeout(resolve));
  };
  for (const button of [add, save]) button.dispatchEvent(new MouseEvent('click', { bubbles: true, composed: true }));
  await dismissed();
  expect(document.activeElement!.textContent).toBe('Swap a shift');

  document.querySelector('ion-modal')!.remove();
  add.disabled = true;
  await dismissed();
  add.disabled = false;
  await Promise.resolve();
  expect(document.activeElement).toBe(add);
});

test('a modal whose opener has gone gives the focus to the page', () => {
  vi.useFakeTimers();
  TestBed.inject(PageFocus);
  document.body.innerHTML = `<ion-router-outlet><div class="ion-page"><h1 data-page-title>Drafts</h1></div></ion-router-outlet>`;
  document.dispatchEvent(new Event('ionModalDidDismiss'));
  vi.runAllTimers();
  expect(document.activeElement!.textContent).toBe('Drafts');
  vi.useRealTimers();
});
