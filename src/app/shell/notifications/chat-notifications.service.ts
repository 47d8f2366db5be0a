import { DOCUMENT, Injectable, computed, inject, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import { HostTenant, QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { ShownTexts } from '../../core/text/shown-texts';
import { HALVO_SENDER, HostWindow, QuillonCommon, QuillonProductId } from '../../platform/quillon';
import { EmployeeChat } from '../search/employee-chat.service';

/** What the host's messaging product adds to the notifications. Whoever shows it brings its own. */
@Injectable()
export class ChatNotifications {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly persist = inject(QuillonPersistService);
  private readonly chat = inject(EmployeeChat);
  private readonly texts = inject(ShownTexts);
  private readonly logger = inject(LoggerService);
  private readonly tenant = signal<HostTenant | null>(null);
  private readonly isStatusKnown = signal(false);

  readonly hasChatwell = computed(() => this.has(QuillonProductId.Chatwell));
  /** Without a product of ours the company has no gateway, and no channels to wait for. */
  readonly standsAlone = computed(() => this.hasChatwell() && !this.has(QuillonProductId.Halvo));
  /** Null while it isn't known, and where the host doesn't say who the user is. */
  readonly chatwellEnabledStatus = computed(() => {
    if (!this.isStatusKnown() || this.standsAlone()) return null;
    return this.chat.displayChatIcon() ? 'pellix.All' : 'pellix.None';
  });

  constructor() {
    this.load().catch((error: unknown) => this.logger.warn('ChatNotifications: the host named no company.', { error }));
  }

  goToFeedAndChatPage(): void {
    const url = urlJoin(
      this.tenant()?.attributes[QuillonProductId.Chatwell]?.vanityUrl ?? '',
      'settings/notifications',
    );
    const label = this.texts.translate('mobile.notifications.feed.chat.quillon');
    const target = { id: 'halvo.settings.feed-and-chat', type: 'WEB', label, url };
    QuillonCommon.NAV.forward(this.window, HALVO_SENDER, target).catch((error: unknown) =>
      this.logger.warn('ChatNotifications: the host opened no page.', { error }),
    );
  }

  private async load(): Promise<void> {
    this.tenant.set(await firstValueFrom(this.persist.getCurrentTenant()));
    if (!this.hasChatwell() || this.standsAlone()) return;
    await this.chat.getUserProducts();
    this.isStatusKnown.set(true);
  }

  private has(product: QuillonProductId): boolean {
    return this.tenant()?.products.includes(product) ?? false;
  }
}
