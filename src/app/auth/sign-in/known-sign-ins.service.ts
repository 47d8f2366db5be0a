import { Injectable, inject } from '@angular/core';
import { isRecord } from '../../core/storage-sync/state-paths';
import { SecureStorage } from '../../platform';
import { stateOf } from './pkce';

const KEY = 'orvo-sign-ins';
/** More than anybody has open in tabs. */
const KEPT = 5;

interface SignIn {
  readonly state: string;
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
  /** The storage may still give them back as open. */
  private readonly completed = new Map<string, SignIn>();

  async begin(codeVerifier: string): Promise<void> {
    const state = await stateOf(codeVerifier);
    await this.change((known) => [{ state, codeVerifier }, ...known].slice(0, KEPT));
  }

  async verifierOf(state: string): Promise<string | undefined> {
    return (await this.find(state))?.codeVerifier;
  }

  async complete(codeVerifier: string, usedCode: string): Promise<void> {
    const state = await stateOf(codeVerifier);
    const complete = { state, usedCode };
    this.completed.set(state, complete);
    await this.change((known) => known.map((one) => (one.state === state ? complete : one)));
  }

  /** Somebody has typed a password on the page of a sign-in that was complete. A mere reload brings the code of then. */
  async isRepeated(state: string, code: string | undefined): Promise<boolean> {
    const usedCode = (await this.find(state))?.usedCode;
    return !!code && usedCode !== undefined && usedCode !== code;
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
