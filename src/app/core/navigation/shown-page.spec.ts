import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Subject } from 'rxjs';
import { expect, test } from 'vitest';
import { PageBeneath, pageBeneath, shownPage, whileOnPage } from './shown-page';

const never = new Promise<boolean>(() => undefined);

test.each([
  ['who stays is led on', [], true, true],
  ['another query is the same page', ['/form?step=2'], true, true],
  ['beside a detail the page is still seen, but its user has tapped on', ['/form(split:help)'], true, false],
  ['whoever goes on is not led away', ['/home'], false, false],
  ['not even while the next page is still on its way', ['/slow'], false, false],
  ['who comes back is there again', ['/home', '/form'], true, true],
])('%s', async (_, tapped, isShown, isLedOn) => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'slow', canActivate: [() => never], children: [] },
        { path: 'help', outlet: 'split', children: [] },
        { path: '**', children: [] },
      ]),
    ],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/form');
  const [page, whileHere] = TestBed.runInInjectionContext(() => [shownPage(), whileOnPage()] as const);
  const answer = new Subject<string>();
  const led: string[] = [];
  answer.pipe(whileHere).subscribe((to) => led.push(to));

  for (const address of tapped)
    await Promise.race([router.navigateByUrl(address), new Promise((go) => setTimeout(go, 20))]);
  answer.next('/next');
  expect(page()).toBe(isShown);
  expect(led).toEqual(isLedOn ? ['/next'] : []);
});

let asked: { readonly page: PageBeneath; readonly wasLeft: boolean };
@Component({ selector: 'app-asking-page', template: '' })
class AskingPage {
  constructor() {
    const page = pageBeneath()();
    asked = { page, wasLeft: page.isLeft() };
  }
}

test.each([
  ['a redirect has led there', '/old', [], true, false],
  ['a detail has come beside it', '/new', ['/new(split:help)'], true, false],
  ['the next page is on its way', '/new', ['/slow'], true, true],
  ['the next page has come', '/new', ['/home'], false, true],
])('what a page opens as it comes belongs to it: %s', async (_, from, tapped, isOpen, isLeft) => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'old', redirectTo: 'new' },
        { path: 'new', component: AskingPage },
        { path: 'slow', canActivate: [() => never], children: [] },
        { path: 'help', outlet: 'split', children: [] },
        { path: '**', children: [] },
      ]),
    ],
  });
  await RouterTestingHarness.create(from);
  const router = TestBed.inject(Router);
  for (const address of tapped)
    await Promise.race([router.navigateByUrl(address), new Promise((go) => setTimeout(go, 20))]);
  expect([asked.wasLeft, asked.page.isOpen(), asked.page.isLeft()]).toEqual([false, isOpen, isLeft]);
});
