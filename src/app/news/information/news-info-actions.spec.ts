import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { ShareSheet } from '../../platform';
import { NewsInfoActionType as place, NewsInfoActionsService } from './news-info-actions.service';
import { NewsInformationService } from './news-information.service';

const native = vi.hoisted(() => ({ isShell: false }));
vi.mock('../../platform/provide-platform', () => ({ runsInNativeShell: () => native.isShell }));

const urls = { open: vi.fn(), openMailTo: vi.fn() };
const news = { downloadAttachment: vi.fn() };
let actions: NewsInfoActionsService;
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      { provide: OpenUrlWindowService, useValue: urls },
      { provide: ShareSheet, useValue: {} },
      { provide: NewsInformationService, useValue: news },
    ],
  });
  actions = TestBed.inject(NewsInfoActionsService);
});
afterEach(() => void (native.isShell = false));
const item = (dataType: string) => ({ contentId: 1, title: 'Shoes', url: 'shop.example', dataType });

test.each([
  ['LINK', place.NAVHEADER, false, ['new-window']],
  ['LINK', place.NAVHEADER, true, ['new-window', 'share']],
  ['LINK', place.LISTITEM, true, ['new-window']],
  ['EMAIL', place.LISTITEM, false, ['email']],
  ['FILE', place.DETAIL, false, ['attach']],
  ['ARTICLE', place.NAVHEADER, true, []],
  ['constructor', place.NAVHEADER, true, []],
])('%s in %s, on a device: %s, offers %o', (dataType, where, isShell, icons) => {
  native.isShell = isShell;
  const offered = actions.getActions(item(dataType), where);
  expect(offered.map(({ icon }) => icon)).toEqual(icons);
  // only below the text there is room for words
  expect(offered.map(({ label }) => !!label)).toEqual(icons.map(() => where === place.DETAIL));
});

test('each kind goes its own way', () => {
  for (const dataType of ['LINK', 'EMAIL', 'FILE', 'ARTICLE']) actions.invokeAction(item(dataType));
  expect(urls.open.mock.calls).toEqual([['shop.example', { external: true }]]);
  expect(urls.openMailTo.mock.calls).toEqual([['shop.example']]);
  expect(news.downloadAttachment.mock.calls).toEqual([[item('FILE')]]);
});
