import { DOCUMENT, Injectable, inject } from '@angular/core';
import {
  HALVO_SENDER,
  HostHttpRequest,
  HostHttpResponse,
  HostReply,
  HostTenantValue,
  HostWindow,
  QuillonCommon,
  Stored,
  eventBusRequests,
} from '../../platform/quillon';

const { DATA, UTIL } = QuillonCommon;

const decode = <T>(text: string | undefined): T | undefined => (text ? UTIL.b64DecodeJSON<T>(text) : undefined);

/**
 * The two stores of the host application: the user's own data, and what all its web applications share. A value is read
 * and written as JSON unless its method says text. Every call fails when the host refuses, or doesn't answer in time.
 */
@Injectable({ providedIn: 'root' })
export class QuillonDataService {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;

  async getUserData<T>(key: string): Promise<T | undefined> {
    const { data } = await this.ask((...host) => DATA.getUserData(...host, { key }));
    return decode<T>(data?.value);
  }
  async setUserData(key: string, value: unknown): Promise<void> {
    await this.ask((...host) => DATA.setUserData(...host, { key, value: UTIL.b64EncodeJSON(value) }));
  }
  async deleteUserData(key: string): Promise<void> {
    await this.ask((...host) => DATA.deleteUserData(...host, { key }));
  }

  /** The app's session, which other web views of the host may have renewed. */
  getTokens(): Promise<unknown> {
    return this.getUserData(QuillonCommon.DataKeys.HALVO.tokens);
  }
  /** A sign-out leaves a record without tokens. */
  setTokens(tokens: unknown): Promise<void> {
    const { refreshToken = null, accessToken = null, idToken = null } = (tokens ?? {}) as Record<string, unknown>;
    return this.setUserData(QuillonCommon.DataKeys.HALVO.tokens, { refreshToken, accessToken, idToken });
  }

  async getGlobalData<T>(key: string): Promise<T | undefined> {
    return decode<T>(await this.getGlobalText(key));
  }
  async setGlobalData(key: string, value: unknown): Promise<void> {
    await this.setGlobalText(key, UTIL.b64EncodeJSON(value));
  }
  async deleteGlobalData(key: string): Promise<void> {
    await this.ask((...host) => DATA.deleteGlobalData(...host, { key }));
  }
  /** As it is stored; empty where nothing is. */
  async getGlobalText(key: string): Promise<string> {
    const { data } = await this.ask((...host) => DATA.getGlobalData(...host, { key }));
    return data?.value ?? '';
  }
  async setGlobalText(key: string, value: string): Promise<void> {
    await this.ask((...host) => DATA.setGlobalData(...host, { key, value }));
  }

  /** As the host holds it, or nothing. */
  async getCurrentTenant(): Promise<HostTenantValue | undefined> {
    const { data } = await this.ask<Stored<HostTenantValue>>((...host) => DATA.getCurrentTenant(...host));
    return data?.value;
  }

  /** The host asks with its own cookies: the user is signed in to the company's other products there. */
  async httpRequest(request: HostHttpRequest): Promise<HostHttpResponse> {
    const { data } = await this.ask<HostHttpResponse>((...host) => DATA.httpRequest(...host, request));
    if (!data) throw new Error('The host gave no response.');
    return data;
  }

  private async ask<D>(send: (window: HostWindow, sender: string) => Promise<HostReply<D>>): Promise<HostReply<D>> {
    await eventBusRequests.orvoReady(this.window);
    return send(this.window, HALVO_SENDER);
  }
}
