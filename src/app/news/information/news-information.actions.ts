import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { ListPage } from '../../core/lists/remote-collection';
import {
  NewsContentBox,
  NewsInfoFile,
  NewsInfoFileErrorType,
  NewsInfoFileKey,
  NewsInfoItem,
  NewsInfoSummarySection,
} from './news-information.model';

interface OfBox {
  readonly contentBoxId: number;
}
interface OfItem {
  readonly itemId: number;
}
interface Failure {
  readonly error: unknown;
}

export const newsInformationActions = createActionGroup({
  source: 'News and Information',
  events: {
    'Load Summary': emptyProps(),
    'Load Summary Success': props<{ sections: readonly NewsInfoSummarySection[] }>(),
    'Load Summary Fail': props<Failure>(),
    'Load Latest': emptyProps(),
    'Load Latest Success': props<{ items: readonly NewsInfoItem[] }>(),
    'Load Latest Fail': props<Failure>(),

    'Load Content Box': props<OfBox>(),
    'Load Content Box Success': props<{ contentBox: NewsContentBox }>(),
    'Load Content Box Items': props<OfBox & { readonly refresh: boolean }>(),
    'Load Content Box Items Success': props<OfBox & ListPage<NewsInfoItem>>(),
    'Load Content Box Items Fail': props<OfBox & Failure>(),
    'Open Content Box': props<OfBox>(),

    'Show Content Item': props<OfItem>(),
    'Load Content Item': props<OfItem>(),
    'Load Content Item Success': props<{ item: NewsInfoItem }>(),
    'Load Content Item Fail': props<OfItem & Failure>(),

    /** A picture that is shown in its place. */
    'Load Picture': props<NewsInfoFileKey & { readonly path: string }>(),
    'Load Picture Success': props<{ key: NewsInfoFileKey; file: NewsInfoFile }>(),
    'Load Picture Fail': props<{ key: NewsInfoFileKey; error: unknown }>(),

    /** A file that the user wants to have. */
    'Open File': props<NewsInfoFileKey & { readonly reference: string; readonly fileName?: string }>(),
    'Open File Started': props<{ key: NewsInfoFileKey; fileName: string }>(),
    'Open File Success': props<{ key: NewsInfoFileKey }>(),
    'Open File Fail': props<{ key: NewsInfoFileKey; kind: NewsInfoFileErrorType }>(),
    'Cancel Download': props<OfItem>(),
  },
});
