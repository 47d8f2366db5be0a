import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, test, vi } from 'vitest';
import { PageCovers } from '../pages/page-covers';
import { AlertsService } from './alerts.service';
import { TypedTextGuard } from './typed-text-guard';

const askToLoseText = vi.fn<() => Promise<boolean>>();
let covers: PageCovers;

beforeEach(() => {
  askToLoseText.mockReset();
  TestBed.configureTestingModule({ providers: [{ provide: AlertsService, useValue: { askToLoseText } }] });
  covers = TestBed.inject(PageCovers);
});

function open(content: string) {
  const modal = Object.assign(document.createElement('div'), {
    dismiss: vi.fn(() => Promise.resolve(true)),
    canDismiss: true as HTMLIonModalElement['canDismiss'],
  });
  modal.innerHTML = content;
  TestBed.inject(TypedTextGuard).watch(modal as unknown as HTMLIonModalElement);
  modal.dispatchEvent(new Event('ionModalWillPresent'));
  const mayClose = (role?: string) => typeof modal.canDismiss === 'function' && modal.canDismiss(undefined, role);
  return { modal, mayClose };
}

test('who has typed is asked once, and leaves only by agreeing; the form’s own buttons never ask', async () => {
  const { modal, mayClose } = open('<form class="ng-dirty"></form>');
  expect(await mayClose()).toBe(true);
  askToLoseText.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  expect(await Promise.all([mayClose('backdrop'), mayClose('backdrop')])).toEqual([false, false]);
  expect(askToLoseText).toHaveBeenCalledOnce();
  expect([await covers.mayGo(), modal.dismiss.mock.calls.length, covers.holdText]).toEqual([true, 1, false]);
});

test('a page that is a form asks too, but not when it leaves by itself, nor beneath another page', async () => {
  const page = document.createElement('div');
  page.innerHTML = '<form class="ng-dirty"></form>';
  const { canLeave, letGo } = TestBed.inject(TypedTextGuard).watchPage(page, TestBed.inject(DestroyRef));
  const enter = () => page.dispatchEvent(new Event('ionViewWillEnter'));
  const way = { from: '/form', to: '/other' };
  enter();
  askToLoseText.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  expect([await canLeave(way), covers.holdText, await canLeave(way), covers.holdText]).toEqual([
    ...[false, true],
    ...[true, false],
  ]);
  enter();
  expect(covers.holdText).toBe(true);
  letGo();
  expect([await canLeave(way), askToLoseText.mock.calls.length]).toEqual([true, 2]);
});

test('the browser asks before the page goes with what was typed, but not for somebody who has signed out', () => {
  const isAsked = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const { modal } = open('<form></form>');
  expect(isAsked()).toBe(false);
  modal.innerHTML = '<ul class="has-changes"></ul>';
  expect(isAsked()).toBe(true);
  covers.letGo();
  expect(isAsked()).toBe(false);
});

test.each([
  ['a form without changes closes', '<form></form>', true],
  ['a search closes', '<input class="ng-dirty">', true],
  ['a form on its way stays', '<div aria-busy="true"><form class="ng-dirty"></form></div>', false],
])('%s, and nobody is asked', async (_, content, expected) => {
  const { mayClose } = open(content);
  expect([await mayClose('backdrop'), await covers.mayGo()]).toEqual([expected, expected]);
  expect(askToLoseText).not.toHaveBeenCalled();
});
