import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Observable, from, switchMap } from 'rxjs';
import { Change } from '../../core/changes/change';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { urlJoin } from '../../core/http/url-join';
import { LoggerService } from '../../core/logging/logger.service';
import { QuillonDataService } from '../../core/quillon/quillon-data.service';
import { QuillonPersistService } from '../../core/quillon/quillon-persist.service';
import { runningInQuillon } from '../../core/session/session';
import { HALVO_SENDER, HostWindow, QuillonCommon, QuillonProductId } from '../../platform/quillon';

interface PasswordChange {
  readonly currentPassword: string;
  readonly newPassword: string;
}

/** Changes the password of the signed-in user, where their company keeps it. */
@Injectable({ providedIn: 'root' })
export class PasswordService {
  private readonly gateway = inject(GatewayRequest);
  private readonly isInHost = inject(runningInQuillon);
  private readonly persist = inject(QuillonPersistService);
  private readonly data = inject(QuillonDataService);
  private readonly logger = inject(LoggerService);
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;

  /** Its page tells how it ends: no other shows which password is in force. */
  changeTo(change: PasswordChange): Change {
    return {
      send: () => this.send(change),
      saved: 'mobile.changePassword.success',
      lookAt: 'mobile.common.changePassword',
      loadAnew: () => undefined,
    };
  }

  private send(change: PasswordChange): Observable<unknown> {
    if (!this.isInHost) return this.atGateway(change);
    return this.persist.getCurrentTenant().pipe(
      switchMap(({ products, attributes }) => {
        // a company that has only the host's other products knows no gateway
        const vanityUrl = products.includes(QuillonProductId.Halvo)
          ? undefined
          : attributes[QuillonProductId.Meridane]?.vanityUrl;
        return vanityUrl ? from(this.atWorkforceProduct(vanityUrl, change)) : this.atGateway(change);
      }),
    );
  }

  private atGateway(change: PasswordChange): Observable<unknown> {
    return this.gateway.put(gatewayPath`api/v1/password`, change);
  }

  /** Fails with what the product has to say. */
  private async atWorkforceProduct(vanityUrl: string, change: PasswordChange): Promise<void> {
    const url = urlJoin(vanityUrl, '/userProfile/restcall/changePassword');
    const request = { url, method: 'POST', configData: { body: change } } as const;
    const { responseCode, body } = await this.data.httpRequest(request).catch((cause: unknown) => {
      throw new Error('The host gave no answer.', { cause });
    });
    // eslint-disable-next-line @typescript-eslint/only-throw-error -- as the gateway's problems come
    if (responseCode !== 200) throw { status: responseCode, ...readProblem(body) };
    // the host signs the user in to its other parts
    QuillonCommon.APP_FLOW.onMrdnChangePassword(this.window, HALVO_SENDER).catch((error: unknown) =>
      this.logger.warn('PasswordService: the host was not told.', { error }),
    );
  }
}

function readProblem(body: string): object {
  try {
    return JSON.parse(body) as object;
  } catch {
    return {};
  }
}
