import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, first, firstValueFrom, from, of, timeout } from 'rxjs';
import { isRecord } from '../../core/storage-sync/state-paths';
import { SecureStorage } from '../../platform';
import { selectAuthStateRestored, selectCodeVerifier } from '../session/auth.selectors';
import { ONE_SECOND } from '../session/session-times';
import { selectCurrentTenantId } from '../tenant/tenant.selectors';
import { stateOf } from './pkce';

const KEY = 'orvo-sign-ins';
/** More than anybody has open in tabs. */
const KEPT = 5;
const STORAGE_LIMIT = 5 * ONE_SECOND;

interface SignIn {
  readonly state: string;
  /** Another tab may have changed to another company meanwhile, whose server must not get the code. */
  readonly tenantId?: string;
  readonly codeVerifier?: string;
  /** What it ended with. It can't be exchanged a second time. */
  readonly usedCode?: string;
}

const isSignIn = (stored: unknown): stored is SignIn => isRecord(stored) && typeof stored['state'] === 'string';

/**
 * The latest sign-ins of this browser. Each tab can be at the identity service's page with one of its own, and the back
 * button leads to the page of one that was completed long ago.
 */
@Injectable({ providedIn: 'root' })
export class KnownSignIns {
  private readonly storage = inject(SecureStorage);
  private readonly store = inject(Store);
  /** The storage may still give them back as open. */
  private readonly completed = new Map<string, SignIn>();

  async begin(codeVerifier: string): Promise<void> {
    const [state, tenantId] = await Promise.all([stateOf(codeVerifier), this.tenantId()]);
    await withinLimit(this.change((known) => [{ state, tenantId, codeVerifier }, ...known].slice(0, KEPT)));
  }

  /** The verifier of the sign-in that the state belongs to; undefined when this device waits for no such sign-in. */
  async pendingVerifier(state = ''): Promise<string | undefined> {
    await firstValueFrom(this.store.select(selectAuthStateRestored).pipe(first(Boolean)));
    const latest = await firstValueFrom(this.store.select(selectCodeVerifier));
    if (latest !== null && (await stateOf(latest)) === state) return latest;
    const [known, tenantId] = await Promise.all([withinLimit(this.find(state)), this.tenantId()]);
    return known?.tenantId === tenantId ? known?.codeVerifier : undefined;
  }

  /** Whether the state is that of a sign-in from here at all, complete or not. */
  async isOwn(state = ''): Promise<boolean> {
    return !!(await this.pendingVerifier(state)) || !!(await withinLimit(this.find(state)));
  }

  /** With the company go the sign-ins that were begun there: whoever ends one now has typed a password for nothing. */
  async forgetOpen(): Promise<void> {
    await this.change((known) => known.map(({ state, usedCode = '' }) => ({ state, usedCode })));
  }

  async complete(codeVerifier: string, usedCode: string): Promise<void> {
    const state = await stateOf(codeVerifier);
    const complete = { state, usedCode };
    this.completed.set(state, complete);
    await this.change((known) => known.map((one) => (one.state === state ? complete : one)));
  }

  /** Somebody has typed a password on the page of a sign-in that was complete. A mere reload brings the code of then. */
  async isRepeated(state: string, code: string | undefined): Promise<boolean> {
    const usedCode = (await withinLimit(this.find(state)))?.usedCode;
    return !!code && usedCode !== undefined && usedCode !== code;
  }

  private async tenantId(): Promise<string | undefined> {
    return (await firstValueFrom(this.store.select(selectCurrentTenantId))) ?? undefined;
  }

  private async find(state: string): Promise<SignIn | undefined> {
    const stored = (await this.read()).find((known) => known.state === state);
    return this.completed.get(state) ?? stored;
  }

  private async change(step: (known: readonly SignIn[]) => readonly SignIn[]): Promise<void> {
    const write = async (): Promise<void> => this.storage.set(KEY, { signIns: step(await this.read()) });
    await ('locks' in navigator ? navigator.locks.request(KEY, write) : write());
  }

  private async read(): Promise<readonly SignIn[]> {
    const stored = await this.storage.get(KEY).catch(() => null);
    const signIns = isRecord(stored) ? stored['signIns'] : null;
    return Array.isArray(signIns) ? signIns.filter(isSignIn) : [];
  }
}

/** A storage that hangs must not keep anybody from signing in. */
const withinLimit = <T>(work: Promise<T>): Promise<T | undefined> =>
  firstValueFrom(
    from(work).pipe(
      timeout(STORAGE_LIMIT),
      catchError(() => of(undefined)),
    ),
  );
