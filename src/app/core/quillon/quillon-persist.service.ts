import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Observable, defer, map } from 'rxjs';
import { HALVO_SENDER, HostWindow, QuillonCommon, QuillonProductId, orvoReady } from '../../platform/quillon';
import { LoggerService } from '../logging/logger.service';

/** The company as the host keeps it for all its web applications. */
export interface HostTenant {
  readonly name: string;
  readonly products: readonly string[];
  readonly attributes: {
    readonly parentProduct?: string;
    readonly [QuillonProductId.Halvo]?: {
      readonly tmsTenant?: unknown;
      readonly companyAccessCode?: string;
      readonly prod?: boolean;
      readonly homeHubUrl?: string;
    };
    readonly [QuillonProductId.Meridane]?: { readonly vanityUrl?: string };
    readonly [QuillonProductId.Chatwell]?: { readonly tenantId?: string; readonly vanityUrl?: string };
  };
}

@Injectable({ providedIn: 'root' })
export class QuillonPersistService {
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;
  private readonly logger = inject(LoggerService);

  /** Asks once, when somebody subscribes. */
  getCurrentTenant(): Observable<HostTenant> {
    return defer(async () => {
      await orvoReady(this.window);
      return QuillonCommon.DATA.getCurrentTenant(this.window, HALVO_SENDER);
    }).pipe(
      map(({ data }) => {
        const { name = '', products = [], attributes } = data?.value ?? {};
        const decoded = typeof attributes === 'string' ? QuillonCommon.UTIL.b64DecodeJSON(attributes) : attributes;
        return { name, products, attributes: decoded ?? {} };
      }),
    );
  }

  upsertTenant({ name, products, attributes }: HostTenant): void {
    const tenant = { name, products, attributes: QuillonCommon.UTIL.b64EncodeJSON(attributes) };
    this.tell('upsertTenant', () => QuillonCommon.DATA.upsertTenant(this.window, HALVO_SENDER, tenant));
  }

  /** The host decides what the user sees of it. */
  handleFatalError(error: unknown): void {
    const details = error instanceof Error ? error.message : ((error as { msg?: string } | null)?.msg ?? String(error));
    this.tell('handleFatalError', () => QuillonCommon.UI.fatalError(this.window, HALVO_SENDER, details));
  }

  private tell(what: string, send: () => Promise<unknown>): void {
    orvoReady(this.window)
      .then(send)
      .catch((error: unknown) => this.logger.warn(`QuillonPersistService.${what}() failed.`, { context: { error } }));
  }
}
