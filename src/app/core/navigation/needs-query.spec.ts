import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { expect, test } from 'vitest';
import { needsQuery } from './needs-query';

test.each([
  ['/inbox/details?selfHref=7', '/inbox/details?selfHref=7'],
  ['/inbox/details', '/inbox'],
  ['/inbox/pending', '/inbox/pending'],
  // the pane says that nothing is chosen
  ['/inbox(split:inbox/details)', '/inbox(split:inbox/details)'],
])('%s opens %s', async (address, page) => {
  const canActivateChild = [needsQuery('selfHref', ['inbox/details'], '/inbox')];
  const pages = ['inbox/details', 'inbox/pending', 'inbox'].map((path) => ({ path, children: [] }));
  const split = { path: '', outlet: 'split', canActivateChild, children: pages };
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '', canActivateChild, children: pages }, split])],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl(address);
  expect(router.url).toBe(page);
});
