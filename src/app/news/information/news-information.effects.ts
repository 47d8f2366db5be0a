import { Injectable, inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatLatestFrom } from '@ngrx/operators';
import { Action, Store } from '@ngrx/store';
import {
  EMPTY,
  Observable,
  catchError,
  concat,
  defer,
  filter,
  finalize,
  from,
  ignoreElements,
  map,
  mergeMap,
  of,
  switchMap,
  takeUntil,
  tap,
  timer,
} from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { showFailure } from '../../core/errors/toast.actions';
import { isOfToday } from '../../core/lists/kept-day';
import { newestOfEach, onceOfEach } from '../../core/lists/of-each';
import { LoggerService } from '../../core/logging/logger.service';
import { navigatedToPage } from '../../core/navigation/navigated-to-page';
import { NavigationService } from '../../core/navigation/navigation.service';
import { NewsItemQueryParam } from '../../core/news/content-search.state';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { DeviceFiles, FileNotShown } from '../../platform';
import { NewsInformationApiService } from './news-information-api.service';
import { newsInformationActions as actions } from './news-information.actions';
import { NewsInfoFile, NewsInfoFileErrorType, NewsInfoFileKey, maxSummaryItemsCount } from './news-information.model';
import { NEWS_CATEGORY_PAGE, NEWS_HUB_PAGE } from './news-information.pages';
import {
  newsInformationFeature,
  selectBoxList,
  selectContentBox,
  selectListedItem,
  textOf,
} from './news-information.state';

const LATEST_ITEMS = 30;
/** A device needs a moment to open a file; who taps again meanwhile means the same one. */
const RELEASED_AFTER = 1000;
/** On a bad line many pictures at once make all of them late. */
const PICTURES_AT_ONCE = 4;

const FILE_TEXTS: Readonly<Record<NewsInfoFileErrorType, string>> = {
  downloadError: 'mobile.news.downloadError',
  storageError: 'mobile.news.storageError',
  fileSupportError: 'mobile.news.fileSupportError',
};

@Injectable()
export class NewsInformationEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(NewsInformationApiService);
  private readonly navigation = inject(NavigationService);
  private readonly overlays = inject(OverlayOpener);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  /** Both tabs, so that none has to be waited for. */
  readonly loadHub$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(NEWS_HUB_PAGE),
      concatLatestFrom(() => [
        this.store.select(newsInformationFeature.selectSummary),
        this.store.select(newsInformationFeature.selectLatest),
      ]),
      mergeMap(([, summary, latest]) => [
        ...(isOfToday(summary) ? [] : [actions.loadSummary()]),
        ...(isOfToday(latest) ? [] : [actions.loadLatest()]),
      ]),
    ),
  );
  readonly loadSummary$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadSummary),
      switchMap(() =>
        this.api.getSummary(maxSummaryItemsCount).pipe(
          map((sections) => actions.loadSummarySuccess({ sections })),
          catchError((error: unknown) => of(actions.loadSummaryFail({ error }))),
        ),
      ),
    ),
  );
  readonly loadLatest$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadLatest),
      switchMap(() =>
        this.api.getLatestItems(LATEST_ITEMS).pipe(
          map((items) => actions.loadLatestSuccess({ items })),
          catchError((error: unknown) => of(actions.loadLatestFail({ error }))),
        ),
      ),
    ),
  );

  readonly loadCategory$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(NEWS_CATEGORY_PAGE),
      map(({ params }) => Number(params['categoryId'])),
      concatLatestFrom((id) => [this.store.select(selectContentBox(id)), this.store.select(selectBoxList(id))]),
      mergeMap(([contentBoxId, box, list]) => [
        ...(box ? [] : [actions.loadContentBox({ contentBoxId })]),
        ...(isOfToday(list) ? [] : [actions.loadContentBoxItems({ contentBoxId, refresh: true })]),
      ]),
    ),
  );
  /** Without it the page only lacks its title. */
  readonly loadContentBox$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadContentBox),
      switchMap(({ contentBoxId }) =>
        this.api.getContentBoxById(contentBoxId).pipe(
          map((contentBox) => actions.loadContentBoxSuccess({ contentBox })),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
  readonly loadContentBoxItems$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadContentBoxItems),
      concatLatestFrom(({ contentBoxId }) => this.store.select(selectBoxList(contentBoxId))),
      newestOfEach(
        ([{ contentBoxId }]) => String(contentBoxId),
        ([{ contentBoxId, refresh }, list]) => this.loadPage(contentBoxId, refresh ? 1 : list.page + 1),
      ),
    ),
  );
  readonly openContentBox$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(actions.openContentBox),
        tap(({ contentBoxId }) =>
          this.navigation.forward(NEWS_CATEGORY_PAGE, { params: { categoryId: contentBoxId } }),
        ),
      ),
    { dispatch: false },
  );

  /** A search outside these pages names the item in the hub's address, which must not open it again later. */
  readonly showWantedItem$ = createEffect(() =>
    this.actions$.pipe(
      navigatedToPage(NEWS_HUB_PAGE),
      map(({ queryParams }) => Number(queryParams[NewsItemQueryParam])),
      filter((itemId) => itemId > 0),
      tap(() => this.navigation.replaceQueryParams({ [NewsItemQueryParam]: null })),
      map((itemId) => actions.showContentItem({ itemId })),
    ),
  );
  readonly showContentItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.showContentItem),
      tap(
        ({ itemId }) =>
          void this.overlays.openModal(async () => ({
            component: (await import('./news-info-detail.component')).NewsInfoDetailComponent,
            componentProps: { itemId },
            cssClass: 'fullscreen-modal',
          })),
      ),
      // it may have been corrected since it was opened last
      concatLatestFrom(({ itemId }) => this.store.select(selectListedItem(itemId))),
      filter(([, listed]) => !listed),
      map(([{ itemId }]) => actions.loadContentItem({ itemId })),
    ),
  );
  readonly loadContentItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadContentItem),
      mergeMap(({ itemId }) =>
        this.api.getContentById(itemId).pipe(
          map((item) => actions.loadContentItemSuccess({ item })),
          catchError((error: unknown) => of(actions.loadContentItemFail({ itemId, error }))),
        ),
      ),
    ),
  );

  private loadPage(contentBoxId: number, page: number): Observable<Action> {
    return this.api.getNewsInfoItemsByContentBox(contentBoxId, page).pipe(
      // the answer doesn't tell whether more follow
      map((items) => ({ contentBoxId, items, page, hasMore: items.length === this.pageSize })),
      map((answer) => actions.loadContentBoxItemsSuccess(answer)),
      catchError((error: unknown) => of(actions.loadContentBoxItemsFail({ contentBoxId, error }))),
    );
  }
}

@Injectable()
export class NewsInformationFileEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly api = inject(NewsInformationApiService);
  private readonly files = inject(DeviceFiles);
  private readonly logger = inject(LoggerService);
  private lastOpened = Promise.resolve();

  readonly loadPicture$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.loadPicture),
      mergeMap(({ contentId, path }) => {
        const key = { contentId, path };
        return this.api.downloadFileFromPath(contentId, path).pipe(
          map((file) => actions.loadPictureSuccess({ key, file })),
          catchError((error: unknown) => of(actions.loadPictureFail({ key, error }))),
        );
      }, PICTURES_AT_ONCE),
    ),
  );

  /** Several may be on their way; who taps again on the same one means that, until the device has opened it. */
  readonly openFile$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.openFile),
      onceOfEach(
        (file) => textOf(file),
        ({ contentId, path, reference, fileName }) => {
          const key = { contentId, path };
          const download = path
            ? this.api.downloadFileFromPath(contentId, path, fileName)
            : this.api.downloadAttachment(contentId, reference);
          const cancelled = this.actions$.pipe(
            ofType(actions.cancelDownload),
            filter(({ itemId }) => itemId === contentId),
          );
          // it may have been replaced since it was opened last
          const steps = download.pipe(
            switchMap((file) => this.show(key, file)),
            catchError((error: unknown) => this.failed(key, NewsInfoFileErrorType.downloadError, error)),
          );
          const started = actions.openFileStarted({ key, fileName: fileName ?? nameIn(reference) });
          return concat(of(started), steps.pipe(takeUntil(cancelled)));
        },
      ),
    ),
  );
  readonly tellFailure$ = createEffect(() =>
    this.actions$.pipe(
      ofType(actions.openFileFail),
      map(({ kind }) => showFailure(FILE_TEXTS[kind])),
    ),
  );

  private show(key: NewsInfoFileKey, { fileName, data, contentType }: NewsInfoFile): Observable<Action> {
    const content = new Blob([data], { type: contentType ?? '' });
    const steps = concat(
      defer(() => from(this.files.show(fileName, content))).pipe(
        map(() => actions.openFileSuccess({ key })),
        catchError((error: unknown) => this.failed(key, kindOf(error), error)),
      ),
      timer(RELEASED_AFTER).pipe(ignoreElements()),
    );
    return this.inTurn(steps);
  }

  /** A device opens one file at a time. */
  private inTurn<T>(steps: Observable<T>): Observable<T> {
    return defer(() => {
      const before = this.lastOpened;
      let release = (): void => undefined;
      this.lastOpened = new Promise((resolve) => (release = resolve));
      return from(before).pipe(
        switchMap(() => steps),
        finalize(() => void before.then(release)),
      );
    });
  }

  private failed(key: NewsInfoFileKey, kind: NewsInfoFileErrorType, error: unknown): Observable<Action> {
    this.logger.warn('Error showing a file of news & info.', { error, context: { contentId: key.contentId, kind } });
    return of(actions.openFileFail({ key, kind }));
  }
}

const nameIn = (reference: string): string => reference.split('/').at(-1) ?? reference;

function kindOf(error: unknown): NewsInfoFileErrorType {
  if (!(error instanceof FileNotShown)) return NewsInfoFileErrorType.downloadError;
  return error.reason === 'storage' ? NewsInfoFileErrorType.storageError : NewsInfoFileErrorType.fileSupportError;
}
