/*
 * Decides which buttons a news item gets and what they do, by the item's data type. A table gives
 * icon and text for each known type, and an item of another type has no action at all. The
 * buttons' handlers come back to this service, which opens a link, starts a mail or hands a file
 * to the news service for download. The place where the buttons stand decides on the label and on
 * sharing.
 */
import { Injectable, inject } from '@angular/core';
import { OpenUrlWindowService } from '../../core/browser/open-url-window.service';
import { ShareSheet } from '../../platform';
import { runsInNativeShell } from '../../platform/provide-platform';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { NewsInfoDataType, NewsInfoItem } from './news-information.model';
import { NewsInformationService } from './news-information.service';

/** Where the actions of an item stand. */
export enum NewsInfoActionType {
  /**
   * The value isn't spelled like the member, so compare with the member and not with a string.
   */
  NAVHEADER = 'NAVBAR',
  DETAIL = 'DETAIL',
  LISTITEM = 'LISTITEM',
}

interface ActionLook {
  readonly icon: string;
  /** On a card. */
  readonly cardIcon: string;
  readonly translationKey: string;
}
/**
 * Typed as a full record, so a new data type doesn't compile until it has a look here.
 */
const LOOKS: Readonly<Record<NewsInfoDataType, ActionLook>> = {
  LINK: { icon: 'new-window', cardIcon: 'new-window', translationKey: 'mobile.common.openLink' },
  EMAIL: { icon: 'email', cardIcon: 'email', translationKey: 'pellix.SendEmail' },
  FILE: { icon: 'attach', cardIcon: 'download', translationKey: 'mobile.common.viewAttachment' },
};

/** What can be done with an item, beside reading it. */
@Injectable({ providedIn: 'root' })
export class NewsInfoActionsService {
  private readonly urls = inject(OpenUrlWindowService);
  private readonly sheet = inject(ShareSheet);
  private readonly news = inject(NewsInformationService);

  /**
   * Gives no button, one, or two. A link in the header of the native shell gets open and share;
   * the same link in a browser, or in a list, gets open alone. A file in the detail place gets one
   * button labelled with its url, or with the translated text beside an undefined value if the url
   * is null.
   */
  getActions(item: NewsInfoItem, place: NewsInfoActionType): readonly PageAction[] {
    const look = this.lookOf(item);
    if (!look) return [];
    const text = { translationKey: look.translationKey };
    // only there is room for words: of a mail and a file, who gets it and what it is
    const label = this.isLink(item) ? text : { value: item.url ?? undefined, ...text };
    // The label is spread in only for the detail place; elsewhere the property is missing
    // altogether and the description has to tell what the icon means.
    const open: PageAction = {
      icon: look.icon,
      isPrimary: true,
      description: text,
      handler: () => this.invokeAction(item),
      ...(place === NewsInfoActionType.DETAIL && { label }),
    };
    const canShare = this.isLink(item) && place === NewsInfoActionType.NAVHEADER && runsInNativeShell();
    const share: PageAction = {
      icon: 'share',
      isPrimary: true,
      description: { translationKey: 'mobile.news.share' },
      handler: () => this.shareLink(item),
    };
    return canShare ? [open, share] : [open];
  }

  hasAction(item: NewsInfoItem): boolean {
    return this.lookOf(item) !== undefined;
  }

  /**
   * For cards, which have their own icon: a file shows "download" here but "attach" among the page
   * actions.
   */
  getActionIcon(item: NewsInfoItem): { readonly icon: string; readonly translationKeyDescription: string } | null {
    const look = this.lookOf(item);
    return look ? { icon: look.cardIcon, translationKeyDescription: look.translationKey } : null;
  }

  /**
   * An item of an unknown or missing type falls through all three and nothing happens, in line
   * with hasAction.
   */
  invokeAction(item: NewsInfoItem): void {
    if (this.isLink(item)) this.openLink(item);
    else if (this.isEmail(item)) this.openMailToLink(item);
    else if (this.isFile(item)) this.news.downloadAttachment(item);
  }

  isLink(item: NewsInfoItem | null | undefined): boolean {
    return item?.dataType === NewsInfoDataType.LINK;
  }
  isEmail(item: NewsInfoItem | null | undefined): boolean {
    return item?.dataType === NewsInfoDataType.EMAIL;
  }
  isFile(item: NewsInfoItem | null | undefined): boolean {
    return item?.dataType === NewsInfoDataType.FILE;
  }

  openLink({ url }: NewsInfoItem): void {
    this.urls.open(url, { external: true });
  }
  openMailToLink({ url }: NewsInfoItem): void {
    // Without an address there is no mail to start, so a null or empty url is passed over.
    if (url) this.urls.openMailTo(url);
  }
  shareLink({ url }: NewsInfoItem): void {
    // a sheet that was closed again fails too
    if (url) void this.sheet.share({ message: url }).catch(() => undefined);
  }

  private lookOf({ dataType }: NewsInfoItem): ActionLook | undefined {
    // Only the table's own keys count. With a plain lookup, a type such as "constructor" would
    // find an inherited function, and the item would seem to have an action.
    return dataType && Object.hasOwn(LOOKS, dataType) ? LOOKS[dataType as NewsInfoDataType] : undefined;
  }
}
