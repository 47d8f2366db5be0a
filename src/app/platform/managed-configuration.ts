import { Observable } from 'rxjs';

/** What those who manage a company's devices have set for the app. */
export abstract class ManagedConfiguration {
  /** Each time that something is found: at the start, and when the app comes to the front again. */
  abstract readonly settings: Observable<Readonly<Record<string, unknown>>>;
}
