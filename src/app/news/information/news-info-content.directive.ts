import { DestroyRef, Directive, ElementRef, effect, inject, input, untracked } from '@angular/core';
import { Subscription, filter, switchMap } from 'rxjs';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { SanitizerConfiguration, UiKitSanitizerDefaults, sanitizeMarkup } from '../../ui-kit/pipes/markup.pipes';
import { addressOf } from './news-info.pipes';
import { NewsInfoItem } from './news-information.model';
import { NewsInformationService } from './news-information.service';

const ALLOWED: SanitizerConfiguration = {
  ...UiKitSanitizerDefaults.DEFAULT,
  allowedAttributes: {
    '*': ['class'],
    a: ['href', 'name', 'target', 'title'],
    img: ['src', 'alt', 'width'],
    span: ['style'],
    p: ['style'],
    iframe: ['src', 'height'],
  },
};
/** A path names a file that lies with the item; everything else is an address of its own. */
const isOwnFile = (address: string): boolean => !/^(?:[a-z][a-z\d+.-]*:|\/\/|#|www\.|$)/i.test(address.trim());

/**
 * The text of an item as markup. The files that it names lie behind the sign-in: its pictures are fetched and put in their
 * places, a link to one downloads it. All other links lead out of the app.
 */
@Directive({ selector: '[newsInfoContentHtml]', host: { '(click)': 'followLink($event)' } })
export class NewsInfoContentDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly news = inject(NewsInformationService);
  private readonly urls = inject(OpenUrlWindowService);
  private pictures = new Subscription();

  readonly newsInfoContentHtml = input.required<NewsInfoItem>();

  constructor() {
    effect(() => {
      const item = this.newsInfoContentHtml();
      untracked(() => this.draw(item));
    });
    inject(DestroyRef).onDestroy(() => this.pictures.unsubscribe());
  }

  private draw({ text, contentId }: NewsInfoItem): void {
    this.pictures.unsubscribe();
    this.pictures = new Subscription();
    // a document without a window asks for no pictures
    const { body } = new DOMParser().parseFromString(sanitizeMarkup(text, ALLOWED), 'text/html');
    for (const picture of body.querySelectorAll('img')) {
      const path = picture.getAttribute('src') ?? '';
      if (!isOwnFile(path)) continue;
      picture.removeAttribute('src');
      const addresses = this.news.getPictureOnce({ contentId, path }).pipe(
        filter((file) => file !== null),
        switchMap(addressOf),
      );
      this.pictures.add(addresses.subscribe((address) => (picture.src = address)));
    }
    this.host.replaceChildren(...body.childNodes);
  }

  protected followLink(event: Event): void {
    const link = (event.target as Element).closest('a');
    const address = link?.getAttribute('href');
    if (!link || !address || address.startsWith('#')) return;
    event.preventDefault();
    if (isOwnFile(address)) this.news.downloadEmbeddedFile(this.newsInfoContentHtml().contentId, address);
    else this.urls.openOuterLink(address);
  }
}
