import {
  EnvironmentProviders,
  Injectable,
  InjectionToken,
  inject,
  makeEnvironmentProviders,
  provideAppInitializer,
} from '@angular/core';
import { BehaviorSubject, Observable, catchError, filter, map, of, take, takeWhile } from 'rxjs';
import { AppFileRequests } from './app-file-requests';

/** What differs from one installation of the app to the next. An absent key leaves the build's own setting in force. */
export interface AppConfig {
  /** Tenant management by the prefix of the access code; `default` serves codes without a known one. */
  readonly tmsUrls?: { readonly default?: string; readonly byPrefix?: Readonly<Record<string, string>> };
  /** The tenant of an access code with the prefix "authn", for which no service is asked. */
  readonly builtInTenant?: Readonly<Record<string, unknown>>;
  readonly loggingDefaultUrl?: string;
  readonly analyticsUrl?: string;
  readonly crashReportUrl?: string;
  readonly publicSiteUrl?: string;
  readonly brandAssetsUrl?: string;
  /** From where reminders to give feedback are sent. Each installation of the performance service has one of its own. */
  readonly nudgeMailbox?: string;
  /** Offers the developers' playground, to everybody who can open the app. */
  readonly playground?: boolean;
}

export const APP_CONFIG_PATH = new InjectionToken<string>('APP_CONFIG_PATH');

/** Whoever needs an address waits for the file, but no longer than this. */
const LOAD_LIMIT = 10_000;
const REPETITIONS = 5;

const isRecord = (value: unknown): value is AppConfig =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

@Injectable({ providedIn: 'root' })
export class RuntimeAppConfigService {
  private readonly path = inject(APP_CONFIG_PATH, { optional: true });
  private readonly files = inject(AppFileRequests);
  private readonly current = new BehaviorSubject<AppConfig | null>(null);

  readonly config: Observable<AppConfig | null> = this.current.asObservable();
  /** False while nothing is loaded, then true, then it ends. */
  readonly loaded: Observable<boolean> = this.current.pipe(
    map((config) => config !== null),
    takeWhile((loaded) => !loaded, true),
  );

  /**
   * Returns at once. A file that is missing or broken counts as an empty one. So does one that is too slow, until it comes:
   * whoever asks after that gets what it holds.
   */
  loadConfig(): void {
    if (!this.path) {
      throw new Error(
        'Could not load app config, no config path provided. Please provide a valid path to the RuntimeAppConfigModule.forRoot() or remove this module.',
      );
    }
    const limit = setTimeout(() => this.current.next({}), LOAD_LIMIT);
    this.files
      .fetch<unknown>(this.path, REPETITIONS)
      .pipe(catchError(() => of({})))
      .subscribe((content) => {
        clearTimeout(limit);
        this.current.next(isRecord(content) ? content : {});
      });
  }

  /** Answers once, after the load; null when the file doesn't hold the key. */
  get<K extends keyof AppConfig>(key: K): Observable<NonNullable<AppConfig[K]> | null> {
    return this.current.pipe(
      filter((config) => config !== null),
      take(1),
      map((config) => (Object.hasOwn(config, key) ? (config[key] ?? null) : null)),
    );
  }
}

export const RuntimeAppConfigModule = {
  /** The file is fetched beside everything else; the start doesn't wait for it. */
  forRoot: (path = 'assets/config/app.config.json'): EnvironmentProviders =>
    makeEnvironmentProviders([
      { provide: APP_CONFIG_PATH, useValue: path },
      provideAppInitializer(() => inject(RuntimeAppConfigService).loadConfig()),
    ]),
};
