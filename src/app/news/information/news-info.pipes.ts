import { Pipe, PipeTransform, inject } from '@angular/core';
import { Observable, distinctUntilChanged, of, startWith, switchMap } from 'rxjs';
import { objectUrlOf } from '../../core/browser/object-url';
import { NewsInfoFile } from './news-information.model';
import { NewsInformationService } from './news-information.service';

const PLACEHOLDER = './assets/images/news-info-thumbnail-placeholder.svg';

export const contentOf = ({ data, contentType }: NewsInfoFile): Blob => new Blob([data], { type: contentType ?? '' });

/** A placeholder first, then the picture that the server keeps. */
@Pipe({ name: 'newsInfoThumbnailSrc' })
export class NewsInfoThumbnailSrcPipe implements PipeTransform {
  private readonly news = inject(NewsInformationService);

  transform(reference: string | null | undefined, contentId: number | null | undefined): Observable<string | null> {
    if (!reference || !contentId) return of(null);
    return this.news.getPictureOnce({ contentId, path: reference }).pipe(
      switchMap((file) => (file ? objectUrlOf(contentOf(file)) : of(PLACEHOLDER))),
      startWith(PLACEHOLDER),
      distinctUntilChanged(),
    );
  }
}
