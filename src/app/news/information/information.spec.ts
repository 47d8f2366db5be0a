/*
 * Checks how file names and content types are found, then runs the news service, its effects and
 * its state together against a fake gateway. Only the device's file display and the overlay opener
 * are mocked; requests are answered by hand through the testing controller. So each test goes from
 * a service call or a shown page, through the store, to what the service's signals tell. The order
 * of calls and answers within a test matters, because later steps build on what earlier ones
 * stored.
 */
import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState } from '@ngrx/store';
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { AppNavigationReady } from '../../core/app-state/app.actions';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { pageShown } from '../../core/navigation/navigation.fixtures';
import { navigationFeature } from '../../core/navigation/navigation.state';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { DeviceFiles, FileNotShown } from '../../platform';
import { getFileNameFromDispositionHeader, normalizeContentType } from '../../core/http/file-name';
import { NewsInformationEffects, NewsInformationFileEffects } from './news-information.effects';
import { NewsInfoItem } from './news-information.model';
import { NewsInformationService } from './news-information.service';
import { newsInformationFeature } from './news-information.state';

// The encoded filename* wins over the plain name, but only if it can be decoded: %E9 alone is not
// valid UTF-8, so a.pdf is taken instead. In ISO-8859-1 the same byte is an é. A missing or empty
// name, a null header and a disposition other than attachment or inline all end in the fallback
// "attachment".
test.each([
  ['attachment; filename="Benefits Guide.pdf"', 'Benefits Guide.pdf'],
  ["attachment; filename='a.pdf'; size=3", 'a.pdf'],
  ['inline; filename=menu.pdf; size=3', 'menu.pdf'],
  ["inline; filename=a.pdf; filename*=UTF-8''B%C3%A9n%C3%A9fices.pdf", 'Bénéfices.pdf'],
  ["inline; filename*=ISO-8859-1'fr'B%E9n%E9fices.pdf", 'Bénéfices.pdf'],
  ["inline; filename=a.pdf; filename*=UTF-8''B%E9", 'a.pdf'],
  ['attachment; filename="Employee\'s Guide.pdf"', "Employee's Guide.pdf"],
  // UTF-8 as a browser hands it over
  ['attachment; filename="Cong\u00c3\u00a9s.pdf"', 'Congés.pdf'],
  ['attachment; filename="Congés.pdf"', 'Congés.pdf'],
  ['attachment', 'attachment'],
  ['attachment; filename=""', 'attachment'],
  ['form-data; filename="a.pdf"', 'attachment'],
  [null, 'attachment'],
])('%s names the file "%s"', (header, name) => {
  expect(getFileNameFromDispositionHeader(header)).toBe(name);
});

// The last extension counts, in any case. "constructor" has no extension and is also a name that
// every plain object inherits, so a bare lookup in a table would find something; the given type
// must come back instead.
test.each([
  ['a.b.PDF', 'application/pdf'],
  ['constructor', 'text/x'],
  ['a.unknown', 'text/x'],
])('%s is of the type %s', (name, type) => {
  expect(normalizeContentType(name, 'text/x')).toBe(type);
});

describe('the news', () => {
  const show = vi.fn<DeviceFiles['show']>();
  const openModal = vi.fn();
  let store: Store;
  let news: NewsInformationService;

  // Resetting also takes away what the mocks return, so show gets its resolved promise again
  // before each test.
  beforeEach(() => {
    vi.resetAllMocks();
    show.mockResolvedValue();
    TestBed.configureTestingModule({
      providers: [
        ...gatewayForTests().providers,
        provideState(navigationFeature),
        provideState(newsInformationFeature),
        provideEffects(NewsInformationEffects, NewsInformationFileEffects),
        { provide: DeviceFiles, useValue: { show } },
        { provide: OverlayOpener, useValue: { openModal } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    store.dispatch(AppNavigationReady());
    news = TestBed.inject(NewsInformationService);
  });
  // match() also removes what it finds from the open requests. A second call with the same pattern
  // therefore sees only requests sent since the first, and the tests rely on that to count new
  // ones.
  const sent = (path: RegExp): TestRequest[] =>
    TestBed.inject(HttpTestingController).match(({ urlWithParams }) => path.test(urlWithParams));
  const item = (contentId: number): NewsInfoItem => ({ contentId, title: `No. ${contentId}`, url: 'Guide.pdf' });
  // The header that names the file. Without it a download counts as failed, as the last test
  // shows.
  const asFile = { headers: { 'Content-Disposition': 'attachment; filename="Guide.pdf"' } };

  // Follows two items through different sources: 7 comes by a request of its own, 8 with the
  // latest list.
  it('shows an item from a search, which no list has brought, and one of a list without asking', () => {
    store.dispatch(pageShown('NewsInformationHubPage', {}, { newsItemId: '7' }));
    expect(openModal).toHaveBeenCalledOnce();
    // The page named item 7 in its parameters, and no list had brought it, so it had to be asked
    // for by itself.
    sent(/content\/7$/)[0].flush(item(7));
    expect(news.newsInfoItemById(7)().value?.title).toBe('No. 7');
    sent(/latest/)[0].flush([item(8)]);
    news.showContentItem(8);
    // Item 8 is already there from the list, so showing it sends nothing.
    expect(sent(/content\/8$/)).toEqual([]);

    // corrected since
    news.showContentItem(7);
    // Item 7 was never in a list, so showing it again asks again, and the newer title replaces the
    // old one.
    sent(/content\/7$/)[0].flush({ ...item(7), title: 'No. 7b' });
    expect(news.newsInfoItemById(7)().value?.title).toBe('No. 7b');
    news.loadLatest();
    sent(/latest/)[0].flush([{ ...item(7), title: 'No. 7c' }]);
    // The list now brings item 7 as well, and its title wins over the one from the single request.
    expect(news.newsInfoItemById(7)().value?.title).toBe('No. 7c');
    // still being read, though the list has come anew without it
    expect(news.newsInfoItemById(8)().value?.title).toBe('No. 8');
  });

  it('goes on with the next page of a box, and anew from the first', () => {
    // Exactly as many items as the limit of 30, so the box can't know yet whether another page
    // follows.
    const page = Array.from({ length: 30 }, (_, at) => item(at + 1));
    store.dispatch(pageShown('NewsInformationCategoryPage', { categoryId: '4' }));
    sent(/content-boxes\/4\/items\?page=1&limit=30/)[0].flush(page);
    news.loadContentBoxItems(4);
    sent(/page=2/)[0].flush([item(31)]);
    // 30 items and 1 make 31. The second page has fewer than 30, so there is no more to load.
    expect([news.newsInfoItemsByContentBoxId(4)().length, news.listOfContentBox(4)().hasMore]).toEqual([31, false]);
    news.loadContentBoxItems(4, true);
    // Starting anew replaces all 31 items by the one that came. Its words are the text without
    // tags, with &amp; decoded and a space where one paragraph ends and the next begins.
    sent(/page=1/)[0].flush([{ ...item(9), text: '<p>Tea &amp;</p><p>cake</p>' }]);
    expect(news.newsInfoItemsByContentBoxId(4)()).toMatchObject([{ contentId: 9, words: 'Tea & cake' }]);
  });

  it('several files come side by side, the device opens one after the other, and each is asked for anew', async () => {
    // Only these timers are faked; the promises between download and display still settle by
    // themselves.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
    try {
      // Item 2 is asked for twice while its download is still running, so three calls make two
      // requests.
      for (const id of [1, 2, 2]) news.downloadAttachment(item(id));
      const downloads = sent(/attachment/);
      // Each request carries the timeout header "none", so a long download isn't cut off by the
      // usual limit.
      expect(downloads.map(({ request }) => request.headers.get('timeout'))).toEqual(['none', 'none']);
      for (const download of downloads) download.flush(new Blob(['%PDF']), asFile);
      await vi.waitFor(() => expect(show).toHaveBeenCalledOnce());
      const [name, content] = show.mock.calls[0];
      expect([name, content.type]).toEqual(['Guide.pdf', 'application/pdf']);
      // Both files have arrived, yet the second is held back: still one display after 900 ms, two
      // after 1000 ms.
      await vi.advanceTimersByTimeAsync(900);
      expect(show).toHaveBeenCalledOnce();
      await vi.advanceTimersByTimeAsync(100);
      expect(show).toHaveBeenCalledTimes(2);
      expect(news.openedFile()).toBeNull();
      news.downloadAttachment(item(1));
      // The first download of item 1 is over, so the same item may be fetched again; a finished
      // file isn't kept for reuse.
      expect(sent(/attachment/)).toHaveLength(1);
    } finally {
      // In finally, so a failed expectation doesn't leave the fake clock to the tests after it.
      vi.useRealTimers();
    }
  });

  it('gives up a download that the user cancels, and is free for the next', () => {
    news.downloadAttachment(item(1));
    const [download] = sent(/attachment/);
    news.cancelDownload(1);
    // Cancelling must end the request itself and leave neither a file nor an error behind.
    expect([download.cancelled, news.openedFile()]).toEqual([true, null]);
    news.downloadAttachment(item(2));
    expect(sent(/content\/2\/attachment/)).toHaveLength(1);
  });

  // The content is the same each time; the header and the display decide. Without the header the
  // download itself counts as failed, and with it the error comes from show, whose kind "storage"
  // or "support" picks the message.
  it.each([
    ['downloadError', undefined, {}],
    ['storageError', new FileNotShown('storage', 'full'), asFile],
    ['fileSupportError', new FileNotShown('support', 'no app'), asFile],
  ])('tells of a %s', async (kind, error, headers) => {
    if (error) show.mockRejectedValue(error);
    news.downloadAttachment(item(1));
    sent(/attachment/)[0].flush(new Blob(['<html>']), headers);
    // The error arrives only after promises have settled, so the test waits for it instead of
    // reading it at once.
    await vi.waitFor(() => expect(news.openedFile()?.error).toBe(kind));
  });
});
