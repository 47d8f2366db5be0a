/*
 * Runs the session with the workforce server and offers the operations that depend on it: maps,
 * links to the messaging application and offline punches. Requests go through ask, which sends
 * them by way of the relay to the page held in iframeWindow. That page must therefore be set
 * before anything is asked, and initSession must have finished before methods that need the
 * current session. Punches are stored on the device without asking the server, and are uploaded
 * later by a separate call. Failures meant for the caller are mostly thrown as LibraryFailure,
 * which has the same fields as a successful result.
 */
import { Injectable, inject } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { StoredOfflinePunch, tdorDatabase, valueOf } from '../../platform/plugins/tdor-database';
import { answerOf, hasPlugins } from '../../platform/plugins/native-call';
import {
  DATA_TYPES,
  KNOWN_PLACES_MULTI_ENDPOINT,
  TIMECARD_ENDPOINT,
  sendMapData,
} from '../../platform/plugins/punch-map-data';
import { qarnPunchMap, taldorLocalAuth } from '../../platform/plugins/workforce-plugin';
import { QARN_MESSAGE_SOURCE, ServerEndpoint } from '../frame/protocol';
import { EmbeddedAppStrings } from '../strings/embedded-app-strings';
import { AccurateLocation, AccurateLocationResult } from './accurate-location';
import { HeaderSource, OfflinePunchUpload, OfflineSaveResult } from './offline-punch-upload';
import { StoredUser, offlineUsersOf, rememberUser, setOfflineSession } from './offline-users';
import { TimecardPunch, punchMarker } from './punch-marker';
import { TimeZoneTransition, asMoments } from './punch-time';
import { QarnLogger } from './qarn-logger';
import { refusedAmong } from './refused-punches';
import { QarnSessionInfo, UserDataRecord, sessionOf } from './session-info';
import { ChatwellAuthRequest, UniversalLinkLauncher, UniversalLinks } from './universal-links';
import { WindowRelay } from './window-relay';

export interface SessionParameters {
  readonly appID: string;
  readonly server: string;
  readonly isOrganizationalDevice: boolean;
  readonly iframeWindow: Window;
  readonly mobileAppName: string;
  readonly logger: QarnLogger;
}
export interface LibraryResult {
  readonly status: boolean;
  readonly value: unknown;
}
interface KeptPunch extends StoredOfflinePunch {
  /** For good: it doesn't go out again. */
  readonly isRefused: boolean;
}
export interface ServerPunches {
  readonly serverUrl: string;
  readonly punches: readonly KeptPunch[];
}
interface MapUser {
  readonly punches: readonly TimecardPunch[];
}

/**
 * Whoever catches this can read status and value just as from a resolved result; the value also
 * serves as the error's message.
 */
class LibraryFailure extends Error implements LibraryResult {
  readonly status = false;
  constructor(readonly value: string) {
    super(value);
  }
}

/** As the device's clock on the wall shows it. */
const wallClock = (now: Date): string =>
  new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString().slice(0, -1);

/** The maker's script library: works beside the page of the workforce application and the native plug-in. */
@Injectable({ providedIn: 'root' })
export class WorkforceLibrary {
  private readonly relay = inject(WindowRelay);
  private readonly links = inject(UniversalLinks);
  private readonly location = inject(AccurateLocation);
  private readonly logger = inject(QarnLogger);
  private readonly texts = inject(TranslocoService);
  /**
   * Stays null until the server has answered initSession, and endSession clears it again.
   */
  private session: QarnSessionInfo | null = null;
  /**
   * Besides being the target of requests, its identity shows whether a session that is still
   * starting is the current one.
   */
  private iframeWindow: Window | null = null;

  /**
   * The window is set first because ask needs it. If the request fails, the promise rejects and no
   * new session is stored.
   */
  async initSession({ server, iframeWindow }: SessionParameters): Promise<QarnSessionInfo> {
    this.setIframeWindow(iframeWindow);
    const record = await this.ask<UserDataRecord>(server, ServerEndpoint.USER_DATA);
    // Compares windows at the moment of the call, so it turns true after endSession as well as
    // after another window has been set. Without the check below, a late answer would bring back a
    // session that is already over.
    const hasEnded = () => this.iframeWindow !== iframeWindow;
    if (hasEnded()) throw new Error('The session has ended.');
    const session = sessionOf(record, server);
    this.session = session;
    // The function itself is handed over, not its present result, so that the state can be looked
    // at again while the user is being stored.
    await rememberUser(session, record, hasEnded);
    return session;
  }
  getCurrentSession(): Promise<QarnSessionInfo> {
    return this.session ? Promise.resolve(this.session) : Promise.reject(new Error('There is no session.'));
  }
  /** The page is gone. What the device keeps for its owner stays. */
  endSession(): void {
    // This has to come before the field is cleared, as the relay finds the waiting requests by
    // their window. They then reject at once and don't wait for the time limit.
    if (this.iframeWindow) this.relay.abandon(this.iframeWindow);
    this.iframeWindow = null;
    this.session = null;
  }

  setIframeWindow(window: Window): void {
    // The session is left as it is; only the target of later requests changes. An initSession
    // still waiting on a different window will reject.
    this.iframeWindow = window;
  }
  setAppID(_appId: string): void {
    // one application is one library here
  }
  setMapVariables(window: Window, _isOrganizationalDevice: boolean, appId: string): void {
    this.setIframeWindow(window);
    this.setAppID(appId);
  }

  async launchMapPlugin(employees: unknown, period: unknown, mapId = String(Date.now())): Promise<LibraryResult> {
    // The reason for the rejection is replaced by a LibraryFailure, so the caller gets a text in
    // the usual result form.
    const session = await this.getCurrentSession().catch(() => {
      throw new LibraryFailure('Could not get session data, no map');
    });
    const { serverUrl, mobileExtras } = session;
    // Without word from the server no places are fetched, and the map is launched with false.
    const showsPlaces = mobileExtras.knownPlacesInMap ?? false;
    const body = { employees, period };
    const users = await this.ask<readonly MapUser[]>(serverUrl, TIMECARD_ENDPOINT, body);
    const shown = users.map((user) => ({ ...user, punches: user.punches.map(punchMarker) }));
    // The map's data is sent under mapId and awaited before launchMap gets the same id. A failed
    // request or transfer therefore ends the method before the map opens.
    await sendMapData(mapId, DATA_TYPES.TIMECARD_DATA, shown);
    if (showsPlaces) {
      const places = await this.ask(serverUrl, KNOWN_PLACES_MULTI_ENDPOINT, body);
      await sendMapData(mapId, DATA_TYPES.PUNCH_DATA, places);
    }
    return { status: true, value: await qarnPunchMap.launchMap(mapId, showsPlaces) };
  }

  async launchTileLink(deepLink: string, tenantId: string, vanityUrl: string): Promise<LibraryResult> {
    // A missing session is turned into an empty id, so that it and a session without a person's id
    // end in the same failure below.
    const { personId } = await this.getCurrentSession().catch(() => ({ personId: '' }));
    if (!personId) throw new LibraryFailure('Universal Link from Tile could not be launched.');
    // KOVR is what this library asks for, but openTile replaces it in the partner flavour. The id
    // is passed explicitly, so the one in session storage isn't used.
    this.links.openTile(deepLink, tenantId, vanityUrl, UniversalLinkLauncher.KOVR, personId);
    return { status: true, value: `Universal Link from Tile has been launched: ${deepLink}` };
  }

  async authChatwell(request: ChatwellAuthRequest): Promise<LibraryResult> {
    const { personId, mobileExtras } = await this.getCurrentSession().catch(() => {
      throw new LibraryFailure('Could not authenticate Chatwell user.');
    });
    const { tenantId, vanityUrl } = mobileExtras.chatwell ?? {};
    // All three values must be present and not empty, otherwise no link is opened at all. This
    // differs from a request with wrong criteria, which answerAuthentication does answer, by a
    // link that refuses it.
    if (!personId || !tenantId || !vanityUrl) {
      throw new LibraryFailure(
        `Could not authenticate Chatwell user, invalid params - userId: ${personId} tenantId: ${tenantId} vanityUrl: ${vanityUrl}`,
      );
    }
    this.links.answerAuthentication(request, tenantId, vanityUrl, UniversalLinkLauncher.KOVR, personId);
    // This says that an answer was sent, not that it was a confirmation: a refusal inside
    // answerAuthentication returns normally and ends here too.
    return { status: true, value: 'Chatwell authentication credentials have been generated.' };
  }

  getOfflineUsers(serverUrl: string): Promise<readonly StoredUser[]> {
    return offlineUsersOf(serverUrl);
  }
  setOfflineSession(personId: string) {
    return setOfflineSession(personId, this.texts.getActiveLang());
  }

  /** The device adds its own time to the punch. */
  async doOfflinePunch(
    cancelDeduction: boolean,
    transfer: string | undefined,
    sharesLocation: boolean,
    _needsLocation: boolean,
    authenticationType: string,
  ): Promise<LibraryResult> {
    // Stands first so that a failed check throws before a place is looked up or anything is
    // stored.
    await this.recogniseOwner(authenticationType);
    const place = sharesLocation ? await this.findPlace() : null;
    // by its id the server knows a punch again that comes twice, because the first answer was lost
    const punch = { id: crypto.randomUUID(), transferString: transfer ?? '', cancelDeduction, geoLocation: place };
    const saved = await tdorDatabase.saveOfflinePunch({
      punchXferJson: JSON.stringify(punch),
      punchLocationData: place ? JSON.stringify(place) : '',
    });
    if (!saved.status) throw new LibraryFailure(saved.msg ?? 'The punch could not be stored.');
    const now = new Date();
    // Written only once the punch is stored, so a failed save leaves the previous last punch in
    // place. The wall clock is the UTC time shifted by the device's offset and without its Z: at
    // 10:00 UTC in a zone two hours ahead, getTimezoneOffset gives -120 and the text reads
    // 12:00:00.000. The epoch value keeps the true moment.
    await tdorDatabase.setUserValue('LAST_PUNCH_TS', {
      punchDtm: wallClock(now),
      timeZone: { name: Intl.DateTimeFormat().resolvedOptions().timeZone },
      transferString: transfer ?? '',
      epochTimeMS: now.getTime(),
    });
    return { status: true, value: saved.value };
  }

  /** Those of the current user, by server. */
  async getAllOfflinePunches(): Promise<readonly ServerPunches[]> {
    // a browser keeps none: that is no failure
    if (!hasPlugins()) return [];
    const stored = await tdorDatabase.getOfflinePunches({ serverTime: String(Date.now()) });
    if (!stored.status) throw new LibraryFailure(stored.msg ?? 'The punches could not be read.');
    const all = valueOf<readonly StoredOfflinePunch[]>(stored, []);
    const refused = await refusedAmong(all);
    // The includes test compares objects by identity. It works because refusedAmong filters the
    // very array given to it and returns the same objects; with copies every punch would count as
    // not refused.
    const punches = all.map((punch) => ({ ...punch, isRefused: refused.includes(punch) }));
    const { serverUrl = '' } = valueOf<Partial<StoredUser>>(await tdorDatabase.getCurrentSession(), {});
    // Without punches the list is empty, rather than holding a server with nothing to send.
    return punches.length > 0 ? [{ serverUrl, punches }] : [];
  }

  async submitOfflinePunches(): Promise<OfflineSaveResult> {
    const { serverUrl, mobileExtras } = await this.getCurrentSession();
    // The server's time and zone transitions are needed for the upload, so if this request fails
    // nothing is sent and the punches stay as they are.
    const time = await this.ask<{
      serverTime: string;
      defaultOffset: number;
      transitions: readonly TimeZoneTransition[];
    }>(serverUrl, ServerEndpoint.TIME);
    const upload = new OfflinePunchUpload(this.relay, this.iframeWindow, (level, text, filename) =>
      this.logger[level](text, { filename }),
    );
    // Turns a language such as en-US into en_us.
    const locale = this.texts.getActiveLang().toLowerCase().replace('-', '_');
    const headers: HeaderSource = { xsrf: mobileExtras.xsrf };
    return upload.saveOfflinePunches({ ...time, transitions: asMoments(time.transitions) }, locale, serverUrl, headers);
  }

  private async ask<T>(server: string, endpoint: string, body?: unknown): Promise<T> {
    if (!this.iframeWindow) throw new Error('Iframe not available');
    // Only undefined means that there is no body; null would still be sent by POST.
    const method = body === undefined ? 'GET' : 'POST';
    // the proof of the session before would be a wrong one: this answer brings the new
    const xsrf = endpoint === ServerEndpoint.USER_DATA ? undefined : this.session?.mobileExtras.xsrf;
    const headers = [
      { name: 'Content-Type', value: 'application/json' },
      ...(xsrf ? [{ name: 'X-XSRF-TOKEN', value: xsrf }] : []),
    ];
    const answer = await this.relay.callApi(
      this.iframeWindow,
      QARN_MESSAGE_SOURCE,
      server,
      endpoint,
      method,
      headers,
      body,
    );
    return JSON.parse(answer) as T;
  }

  /**
   * Returns quietly if the owner is recognised or no check is required, and throws a
   * LibraryFailure otherwise, which stops the punch.
   */
  private async recogniseOwner(type: string): Promise<void> {
    if (type === 'notrequired') return;
    const locale = this.texts.getActiveLang().toLowerCase().replace('-', '_');
    const { LOCAL_AUTH } = EmbeddedAppStrings.getLanguageValues(locale);
    const textOf = (id: number) => LOCAL_AUTH.find(({ ID }) => ID === id)?.MSG ?? '';
    // Any type other than 'biometric' that gets this far, even an unknown one, leads to the
    // general check and not to none.
    const check = type === 'biometric' ? taldorLocalAuth.bioAuth : taldorLocalAuth.anyAuth;
    const { PUNCH, ERROR } = EmbeddedAppStrings.LOCAL_AUTH_MSG_CODES;
    const answer = await answerOf((ok, failed) => check(textOf(PUNCH), ok, failed));
    if (!answer.status) throw new LibraryFailure(textOf(ERROR));
  }

  /** A punch counts also where nobody knows the place. */
  private findPlace(): Promise<AccurateLocationResult | null> {
    // Both callbacks resolve, the second with null, so a place that can't be found doesn't reject
    // and the punch is stored without one.
    return new Promise((resolve) => {
      void this.location.getAccurateLocation(resolve, () => resolve(null));
    });
  }
}
