import { DOCUMENT, Injectable, inject, signal } from '@angular/core';
import { filter, firstValueFrom } from 'rxjs';
import { MyselfDataService } from '../../core/employee-data/myself/myself-data.service';
import { Employee } from '../../core/employee-data/people/employee.model';
import { LoggerService } from '../../core/logging/logger.service';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { HALVO_SENDER, HostWindow, QuillonCommon, QuillonProductId } from '../../platform/quillon';

/** Where the host keeps the user's session at the messaging product. */
export const ChatwellTokenKey = 'chatwell.auth.token';
const CHAT_SCREEN = 'android://com.brevlo.milestone.home.chats.ChatFragment';

/** Whether somebody can be chatted with, as the messaging service tells it. */
interface ChatPreferencesResponse {
  readonly success?: boolean;
  readonly result: {
    readonly _id: string;
    readonly username: string;
    readonly profileImage: string;
    readonly blocked?: boolean;
    readonly preferences: {
      readonly chat_enabled?: boolean;
      /** The service spells it so. */
      readonly one_1_chat_disbled?: boolean;
    };
  };
}

const mayChat = ({ blocked, preferences }: ChatPreferencesResponse['result']): boolean =>
  preferences.chat_enabled === true && preferences.one_1_chat_disbled !== true && blocked !== true;

/**
 * Chat with the people that a search has found, where the company has the messaging product too. The host carries all of
 * it: the token, the request, the chat itself. A search page brings its own.
 */
@Injectable()
export class EmployeeChat {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly persist = inject(QuillonPersistService);
  private readonly myself = inject(MyselfDataService);
  private readonly overlays = inject(OverlayOpener);
  private readonly logger = inject(LoggerService);
  private currentChatwellVanityUrl = '';

  readonly hasHalvo = signal(false);
  readonly displayChatIcon = signal(false);

  async getUserProducts(): Promise<void> {
    try {
      const { products, attributes } = await firstValueFrom(this.persist.getCurrentTenant());
      this.hasHalvo.set(products.includes(QuillonProductId.Halvo));
      const vanityUrl = attributes[QuillonProductId.Chatwell]?.vanityUrl;
      if (!this.hasHalvo() || !products.includes(QuillonProductId.Chatwell) || !vanityUrl) return;
      this.currentChatwellVanityUrl = vanityUrl;
      await this.getLoginUserPermission();
    } catch (error) {
      this.logger.error('SearchPage: getCurrentTenant error', { error });
    }
  }

  async chatWithEmployee({ id, fullName }: Employee): Promise<void> {
    try {
      const { success, result } = await this.getEmployeeChatPermission(id);
      if (success !== true || result.blocked === true || result.preferences.one_1_chat_disbled === true)
        await this.showNoChatPermissionModal(fullName);
      else await this.navigateToChatPage(result);
    } catch (error) {
      this.logger.error(`SearchPage: get employee[${id}] chat permission failed`, { error });
    }
  }

  private async getLoginUserPermission(): Promise<void> {
    const id = await firstValueFrom(this.myself.getMyDefaultId().pipe(filter((known) => !!known)));
    const failed = `SearchPage: get current login employee[${id}] chat permission failed`;
    try {
      const answer = await this.getEmployeeChatPermission(id!);
      if (answer.success === true && mayChat(answer.result)) this.displayChatIcon.set(true);
      else this.logger.warn(failed, { context: { ...answer } });
    } catch (error) {
      this.logger.error(failed, { error });
    }
  }

  private async getEmployeeChatPermission(employeeId: string): Promise<ChatPreferencesResponse> {
    const { data: stored } = await QuillonCommon.DATA.getUserData(this.window, HALVO_SENDER, { key: ChatwellTokenKey });
    if (!stored?.value) throw new Error(`SearchPage: get ${ChatwellTokenKey} failed.`);
    const token = QuillonCommon.UTIL.b64DecodeJSON<{ readonly token: string }>(stored.value);
    const { data } = await QuillonCommon.DATA.httpRequest(this.window, HALVO_SENDER, {
      url: `${this.currentChatwellVanityUrl}/core-svc/user/chat/preferences`,
      method: 'POST',
      configData: {
        headers: [
          { name: 'x-orvo-auth-access', value: `Bearer ${token.token}` },
          { name: 'Content-Type', value: 'application/json' },
        ],
        body: { employeeId, ...token },
      },
    });
    return JSON.parse(data?.body ?? '') as ChatPreferencesResponse;
  }

  private async navigateToChatPage(result: ChatPreferencesResponse['result']): Promise<void> {
    const { _id, username, profileImage } = result;
    const url = `${CHAT_SCREEN}?userId=${btoa(_id)}&userName=${btoa(username)}&userProfileImage=${btoa(profileImage)}`;
    await QuillonCommon.NAV.forward(this.window, HALVO_SENDER, {
      id: 'halvo.search',
      type: 'NATIVE',
      label: username,
      url,
    });
  }

  private showNoChatPermissionModal(noChatPermissionName: string): Promise<void> {
    return this.overlays.openModal(async () => ({
      component: (await import('./no-chat-permission.component')).NoChatPermissionComponent,
      componentProps: { noChatPermissionName },
      cssClass: 'lum-form',
      backdropDismiss: false,
    }));
  }
}
