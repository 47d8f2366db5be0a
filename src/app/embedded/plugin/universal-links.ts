/*
 * Builds links to the messaging application, packs their content into one query parameter and
 * opens them in the system browser. A link starts either from a tile or as the answer to a request
 * for authentication, which is checked first and then confirmed with a user or refused with a
 * message. Both ways end in the private open method, where the launcher named in the link also
 * selects the path. The user comes from the caller or from session storage, depending on the
 * launcher and on what is stored.
 */
import { Injectable, inject } from '@angular/core';
import { UrlOpenerService } from '../../core/browser/url-opener.service';
import { QuillonCommon } from '../../platform/quillon';
import { EMBEDDED_SETTINGS } from '../embedded-settings';
import { QarnLogger } from './qarn-logger';

export enum UniversalLinkFeature {
  TILE_CLICK = 'TILE_CLICK',
  AUTH = 'AUTH',
}
export enum UniversalLinkLauncher {
  QARN = 'QARN',
  DAYBOOK = 'DAYBOOK',
  CHATWELL = 'CHATWELL',
  CHATWELL_TESSEL = 'CHATWELL_TESSEL',
  KOVR = 'KOVR',
}
export enum UniversalLinkStatus {
  REQUEST = 'REQUEST',
  SUCCESS = 'SUCCESS',
  ERROR = 'ERROR',
}

interface ChatwellUser {
  readonly userId: string;
  readonly tenantId: string;
  readonly vanityUrl: string;
}
/**
 * The user's fields are optional because a refusal is sent without them.
 */
interface UniversalLink extends Partial<ChatwellUser> {
  readonly feature: UniversalLinkFeature;
  readonly launchedBy: UniversalLinkLauncher;
  readonly status?: UniversalLinkStatus;
  readonly statusMsg?: string;
  readonly redirectUrl: string;
}
/** The messaging application wants to know who is signed in here. */
export interface ChatwellAuthRequest {
  readonly feature: string;
  readonly launchedBy: string;
  readonly status: string;
}

const TAG = { filename: 'UniversalLinks' };
/** The log needn't know who it is. */
const namesOf = (record: object): string => Object.keys(record).join();

/** What this app and the messaging application tell each other, by addresses that open the other one. */
@Injectable({ providedIn: 'root' })
export class UniversalLinks {
  private readonly opener = inject(UrlOpenerService);
  private readonly logger = inject(QarnLogger);

  /**
   * The default for userId is read from session storage at each call that leaves it out, so it
   * follows a change of user.
   */
  openTile(
    redirectUrl: string,
    tenantId: string,
    vanityUrl: string,
    launcher = UniversalLinkLauncher.QARN,
    userId = sessionStorage.getItem('mobilePersonId') ?? '',
  ): void {
    // In this flavour the launcher that the caller passed is ignored, and the link takes the
    // DAYBOOK path.
    const isPartner = sessionStorage.getItem('mobileAppFlavor') === 'tessel';
    this.open(
      {
        feature: UniversalLinkFeature.TILE_CLICK,
        launchedBy: isPartner ? UniversalLinkLauncher.DAYBOOK : launcher,
        userId,
        vanityUrl,
        tenantId,
        redirectUrl,
      },
      'launchUniversalLink',
    );
  }

  /** Also who asks wrongly gets an answer. */
  answerAuthentication(
    request: ChatwellAuthRequest,
    tenantId: string,
    vanityUrl: string,
    context = UniversalLinkLauncher.QARN,
    userId = '',
  ): void {
    // The request carries plain strings, so valueOf turns the enum member into a string that
    // TypeScript lets it be compared with.
    const isFromPartner = request.launchedBy === UniversalLinkLauncher.CHATWELL_TESSEL.valueOf();
    // A request from CHATWELL_TESSEL is answered as DAYBOOK even if the context is KOVR; one from
    // CHATWELL keeps the context.
    const launchedBy = isFromPartner ? UniversalLinkLauncher.DAYBOOK : context;
    const asked = `feature: ${request.feature} && launchedBy: ${request.launchedBy}`;
    // All three conditions must hold: AUTH from CHATWELL with status SUCCESS is refused, because
    // only REQUEST asks for something.
    const isRequest =
      request.feature === UniversalLinkFeature.AUTH.valueOf() &&
      (isFromPartner || request.launchedBy === UniversalLinkLauncher.CHATWELL.valueOf()) &&
      request.status === UniversalLinkStatus.REQUEST.valueOf();
    const criteria = `${asked} && status: ${request.status}`;
    if (!isRequest) {
      this.logger.error(`authenticateChatwell - params did not meet criteria for parsing - ${criteria}`, TAG);
      return this.refuse(launchedBy, 'params did not meet criteria for parsing');
    }
    this.logger.info(`authenticateChatwell - params criteria for parsing - ${criteria}`, TAG);

    const stored = sessionStorage.getItem('chatwellCriteria');
    // Stored criteria go before the arguments, but only for these two launchers. A CHATWELL
    // request in the KOVR context skips them and uses the user passed in, even if something is
    // stored.
    if (stored && [UniversalLinkLauncher.QARN, UniversalLinkLauncher.DAYBOOK].includes(launchedBy)) {
      this.logger.info(`authenticateChatwell - ${launchedBy} context`, TAG);
      const user = JSON.parse(stored) as ChatwellUser;
      this.logger.info(`chatwellCriteria - ${namesOf(user)}`, TAG);
      return this.confirm(launchedBy, user);
    }
    // This tests the context and not launchedBy, so a CHATWELL_TESSEL request in KOVR with nothing
    // stored is still confirmed, with launchedBy set to DAYBOOK.
    if (context === UniversalLinkLauncher.KOVR) {
      this.logger.info('authenticateChatwell - KOVR context', TAG);
      return this.confirm(launchedBy, { userId, tenantId, vanityUrl });
    }
    // Reached, for example, in the QARN context while session storage holds no criteria.
    this.logger.error(`authenticateChatwell - Unknown app has tried launching this code. ${asked}`, TAG);
    this.refuse(launchedBy, 'Unknown app has tried launching this code.');
  }

  private confirm(launchedBy: UniversalLinkLauncher, { userId, tenantId, vanityUrl }: ChatwellUser): void {
    const status = UniversalLinkStatus.SUCCESS;
    const user = { userId, vanityUrl, tenantId };
    const reply = { feature: UniversalLinkFeature.AUTH, launchedBy, status, ...user, redirectUrl: '/' };
    this.logger.info(`chatwellReturnPayload - ${namesOf(reply)}`, TAG);
    this.open(reply, 'authenticateChatwell');
  }

  private refuse(launchedBy: UniversalLinkLauncher, statusMsg: string): void {
    const status = UniversalLinkStatus.ERROR;
    this.open(
      { feature: UniversalLinkFeature.AUTH, launchedBy, status, statusMsg, redirectUrl: '/' },
      'authenticateChatwell',
    );
  }

  private open(link: UniversalLink, name: string): void {
    const path = link.launchedBy === UniversalLinkLauncher.DAYBOOK ? '/tesselchatwell/' : '/chatwell/';
    // Characters such as +, / and = have a meaning of their own in a query, so the payload is
    // escaped before it is appended.
    const payload = encodeURIComponent(QuillonCommon.UTIL.b64EncodeJSON(link));
    const place = `${EMBEDDED_SETTINGS.chatwellLinkBase}${path}`;
    // The address is logged without its payload, and the link by its field names alone, which
    // keeps the user's values out of the log.
    this.logger.info(`${name} - launching universal link to Chatwell: ${place} ${namesOf(link)}`, TAG);
    this.opener.openInSystemBrowser(`${place}?payload=${payload}`);
  }
}
