import { nativeAlert } from '../app/embedded/plugin/native-alert';
import { EmbeddedAppStrings } from '../app/embedded/strings/embedded-app-strings';
import { PluginAnswer, answerOf } from '../app/platform/plugins/native-call';
import { DATA_TYPES } from '../app/platform/plugins/punch-map-data';
import {
  PluginSession,
  StoredOfflinePunch,
  tdorDatabase,
  tdorUtilities,
  valueOf,
} from '../app/platform/plugins/tdor-database';
import { taldorWifiLocation } from '../app/platform/plugins/workforce-plugin';
import { QuillonSdkUtils } from '../app/platform/quillon/quillon-sdk-utils';
import { showMap, tdorAppReview } from './plugins';
import { GLOBAL_PROPERTIES, PLACES, SERVERS, TIMECARDS, TestServer } from './settings';

const NONE = 99;
const FROM_DATABASE = 'Response From Database';
const { checkPropByPath, getPropByPath, isEmpty } = QuillonSdkUtils;
type Field = 'server' | 'user' | 'databaseUser' | 'offline' | 'reset' | 'clear';
type GlobalProperty = keyof typeof GLOBAL_PROPERTIES;

/** Drives the device's plug-ins by hand. `show` puts a value on the page; every answer comes in an alert. */
export class PluginRunner {
  private server: TestServer = SERVERS['S1']!;
  private isDatabaseMode = false;
  private isOffline = false;
  private wasReset = false;
  private clearsProperties = false;
  private person = '';
  private counter = 0;
  private serverUrls: readonly string[] = [];
  private users: readonly PluginSession[] = [];
  private serverCursor = NONE;
  private userCursor = NONE;

  constructor(
    private readonly show: (field: Field, text: string) => void,
    private readonly enable: (button: string, isOn: boolean) => void,
  ) {}

  tell(message: string, title = FROM_DATABASE): void {
    nativeAlert(
      EmbeddedAppStrings.getLanguageValues(navigator.language.toLowerCase().replace('-', '_')),
      message,
      title,
    );
  }
  /** The answer as it is, or as `describe` puts it. */
  async report(answering: Promise<PluginAnswer>, describe?: (answer: PluginAnswer) => string): Promise<boolean> {
    const answer = await answering;
    if (answer.status) this.tell(describe?.(answer) ?? answer.msg ?? answer.value ?? '');
    else this.tell(answer.msg ?? '', 'Error');
    return answer.status;
  }

  showPunchMap = () => this.report(showMap(DATA_TYPES.PUNCH_DATA, PLACES, true));
  showTimecardMap = () => this.report(showMap(DATA_TYPES.TIMECARD_DATA, TIMECARDS, false));
  readReview = () => this.reportCall(tdorAppReview.readConfig());
  sendReviewEvent = () => this.reportCall(tdorAppReview.saveEvent('login'));
  findPlace = () =>
    this.reportCall(
      new Promise((resolve, reject) => {
        navigator.geolocation.getCurrentPosition(
          ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy }),
          ({ message }) => reject(new Error(message)),
        );
      }),
    );
  findWifi = () => this.report(answerOf((ok, failed) => taldorWifiLocation.getWiFiLocation(ok, failed)));

  selectServer(choice: string): void {
    const known = SERVERS[choice];
    this.server = known ?? { url: choice, path: 'bogus/path-fail', id: 'ServerDB' };
    if (known && this.isDatabaseMode) {
      this.users = [];
      this.userCursor = NONE;
      this.show('databaseUser', 'none');
    }
    this.isDatabaseMode = !known;
    this.show('server', this.server.url);
  }
  toggleOffline(): void {
    this.isOffline = !this.isOffline;
    this.show('offline', this.isOffline ? 'YES' : 'NO');
  }
  toggleReset(wasReset = !this.wasReset): void {
    this.wasReset = wasReset;
    this.show('reset', wasReset ? 'YES' : 'NO');
  }
  async setSession(server: string, personName: string, personId: string): Promise<void> {
    this.selectServer(server);
    if (!this.isOffline) this.toggleReset(false);
    const serverTime = this.isOffline ? '' : String(Date.now());
    const session = { serverUrl: this.server.url, personName, personId, offlineUser: 'true', serverTime };
    this.person = personName;
    if (await this.report(tdorDatabase.setCurrentSession(session))) this.show('user', personName);
  }
  getSession = () =>
    this.report(tdorDatabase.getCurrentSession(), (answer) => {
      const name = checkPropByPath(valueOf<unknown>(answer, null), 'personName');
      this.show('user', typeof name === 'string' ? name : 'none');
      return answer.value ?? '';
    });
  async clearSession(): Promise<void> {
    if (await this.report(tdorDatabase.setCurrentSession(null))) this.show('user', 'none');
  }

  listServers = () =>
    this.report(tdorDatabase.getAllServerUrls(), (answer) => {
      this.serverUrls = valueOf<readonly string[]>(answer, []);
      this.serverCursor = NONE;
      return this.serverUrls.map((url) => `URL: ${url}`).join('\n');
    });
  listUsers = () =>
    this.report(tdorDatabase.getAllUsersByServer(this.server.url), (answer) => {
      this.users = valueOf<readonly PluginSession[]>(answer, []);
      this.userCursor = NONE;
      return this.users.map(nameAndId).join('\n');
    });
  listUsersWithPunches = () =>
    this.report(tdorDatabase.getUsersWithOfflinePunchesForServer(this.server.url), (answer) =>
      valueOf<readonly PluginSession[]>(answer, []).map(nameAndId).join('\n'),
    );
  nextServer(): void {
    if (this.serverUrls.length === 0) return this.tell('list the servers first', 'try again');
    this.serverCursor = this.serverCursor === NONE ? 0 : (this.serverCursor + 1) % this.serverUrls.length;
    this.selectServer(this.serverUrls[this.serverCursor]);
  }
  nextUser(): void {
    if (this.users.length === 0) return this.tell('list the users first', 'try again');
    this.userCursor = this.userCursor === NONE ? 0 : (this.userCursor + 1) % this.users.length;
    this.show('databaseUser', this.users[this.userCursor].personName);
  }
  async setDatabaseSession(): Promise<void> {
    if (!this.isDatabaseMode || this.userCursor === NONE)
      return this.tell('choose a server and a user first', 'try again');
    const { personName, personId } = this.users[this.userCursor];
    await this.setSession(this.server.url, personName, personId);
  }

  async savePunch(): Promise<void> {
    if (this.isDatabaseMode) return this.tell('no save with DB session', 'try again');
    if (!this.isOffline) return this.tell('no save with ONLINE session', 'try again');
    const name = `${this.server.id}-${this.person}-${++this.counter}`;
    const punchInvalid = this.wasReset ? 'yes' : '';
    const punch = { punchLocationData: `p-LOC-${name}`, punchXferJson: `p-XFER-${name}`, punchInvalid };
    await this.report(tdorDatabase.saveOfflinePunch(punch));
  }
  listPunches = () => {
    const serverTime = this.wasReset ? 'punchUploadNoRevalidate' : String(Date.now());
    return this.report(tdorDatabase.getOfflinePunches({ serverTime }), (answer) => {
      const punches = valueOf<readonly StoredOfflinePunch[]>(answer, []);
      this.counter = punches.length;
      return punches
        .map(
          ({ punchValid, punchTime, punchXferJson, punchLocationData }) =>
            `valid: ${punchValid}, time: ${punchTime}\nxfer: ${punchXferJson}\nloc: ${punchLocationData}\n\n`,
        )
        .join('');
    });
  };
  deletePunches = () => this.report(tdorDatabase.deleteOfflinePunches());
  getUserValue = (name: 'FACP' | 'MRU' | 'LAST_PUNCH_TS' | 'OFFLINE_PATH') =>
    this.report(tdorDatabase.getUserValue(name), (answer) => {
      const stored = valueOf<unknown>(answer, null);
      return typeof stored !== 'string' && isEmpty(stored) ? `${name}: nothing is stored` : (answer.value ?? '');
    });

  toggleClear(): void {
    this.clearsProperties = !this.clearsProperties;
    this.show('clear', this.clearsProperties ? 'YES' : 'NO');
  }
  setProperty = (name: GlobalProperty) =>
    this.report(tdorDatabase.setGlobalProperty(name, this.clearsProperties ? '' : GLOBAL_PROPERTIES[name]));
  getProperty = (name: string) => this.report(tdorDatabase.getGlobalProperty(name));

  control = (action: string, value?: string) =>
    this.report(tdorUtilities.perform(value === undefined ? 'READ' : 'WRITE', action, value));
  canShowOptIn = async () => {
    const answer = await tdorUtilities.canShowOptInDialog();
    if (!answer.status) return this.tell(answer.msg ?? '', 'Error');
    const values = valueOf<unknown>(answer, {});
    const names = ['canShowOptinDialog', 'currentPermissionSetting', 'notificationOptinCounter'];
    const lines = names.map((name) => `${name}: ${String(getPropByPath(values, name, 'unknown'))}`);
    this.tell(lines.join('\n'), 'Response From Utils');
  };
  async readTraceOptions(): Promise<void> {
    const buttons = ['START_TRACE', 'STOP_TRACE', 'SHARE_TRACE'];
    for (const button of buttons) this.enable(button, false);
    const answer = await tdorUtilities.getTraceMenuOptions();
    if (!answer.status) return this.tell(answer.msg ?? '', 'Error');
    for (const option of valueOf<readonly string[]>(answer, []))
      if (buttons.includes(option)) this.enable(option, true);
  }

  private reportCall(call: Promise<unknown>): Promise<boolean> {
    return this.report(
      call.then(
        (value) => ({ status: true, value: JSON.stringify(value) }),
        (error: unknown) => ({ status: false, msg: error instanceof Error ? error.message : String(error) }),
      ),
    );
  }
}

const nameAndId = ({ personName, personId }: PluginSession): string => `${personName} : ${personId}`;
