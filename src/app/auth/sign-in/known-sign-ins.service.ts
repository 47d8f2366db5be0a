import { Injectable, inject } from '@angular/core';
import { isRecord } from '../../core/storage-sync/state-paths';
import { SecureStorage } from '../../platform';
import { stateOf } from './pkce';

const KEY = 'orvo-sign-ins';
/** More than anybody has open in tabs. */
const KEPT = 5;

interface SignIn {
  readonly state: string;
  /** Null once its code was exchanged. */
  readonly codeVerifier: string | null;
}

const isSignIn = (stored: unknown): stored is SignIn => isRecord(stored) && typeof stored['state'] === 'string';

/**
 * The latest sign-ins of this browser. Each tab can be at the identity service's page with one of its own, and the back
 * button leads to the page of one that was completed long ago.
 */
@Injectable({ providedIn: 'root' })
export class KnownSignIns {
  private readonly storage = inject(SecureStorage);
  /** States that the storage may still give back as open. */
  private readonly completed = new Set<string>();

  async begin(codeVerifier: string): Promise<void> {
    const state = await stateOf(codeVerifier);
    await this.change((known) => [{ state, codeVerifier }, ...known].slice(0, KEPT));
  }

  /** The verifier; null when the sign-in is complete, undefined when this browser has asked for none of that state. */
  async verifierOf(state: string): Promise<string | null | undefined> {
    if (this.completed.has(state)) return null;
    return (await this.read()).find((known) => known.state === state)?.codeVerifier;
  }

  async complete(codeVerifier: string): Promise<void> {
    const state = await stateOf(codeVerifier);
    this.completed.add(state);
    await this.change((known) => known.map((one) => (one.state === state ? { state, codeVerifier: null } : one)));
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
