/*
 * Fetches the user's companies for a tenant and takes a user who has chosen none back to the home
 * page. The way home depends on where the app runs: by its own navigation, or, inside the Quillon
 * host, by asking the host for the tenant's home address and having it open that.
 */
import { DOCUMENT, Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { LoggerService } from '../../../core/logging/logger.service';
import { NavigationService } from '../../../core/navigation/navigation.service';
import { QuillonPersistService } from '../../../core/quillon/quillon-persist.service';
import { runningInQuillon } from '../../../core/session/session';
import { ShownTexts } from '../../../core/text/shown-texts';
import { HALVO_SENDER, HostWindow, QuillonCommon } from '../../../platform/quillon';
import { ComponentCompany } from './wfm-company.actions';

/** The companies for which the user works, and the way out for somebody who chooses none. */
@Injectable({ providedIn: 'root' })
export class WfmComponentCompaniesService {
  private readonly gateway = inject(GatewayRequest);
  private readonly navigation = inject(NavigationService);
  private readonly logger = inject(LoggerService);
  private readonly texts = inject(ShownTexts);
  private readonly host = inject(QuillonPersistService);
  private readonly isInHost = inject(runningInQuillon);
  private readonly window = inject(DOCUMENT).defaultView as HostWindow;

  /** The one request that names no company: it finds them. */
  getWfmComponentCompanies(tenantAlias: string): Observable<readonly ComponentCompany[]> {
    // The ids are turned into strings, whatever the answer holds, because they are later compared
    // with ===: 17 becomes "17" and matches a chosen company "17". The other properties are passed
    // on unchanged.
    return this.gateway
      .get<readonly ComponentCompany[]>(gatewayPath`/api/v1/wfm/employees/myself/component-companies`, {
        params: { tenantAlias },
      })
      .pipe(map((companies) => companies.map((company) => ({ ...company, id: String(company.id) }))));
  }

  /**
   * Returns at once and reports nothing to its caller; in the host the way home is still under way
   * by then, and failures end in the log.
   */
  goHomeOnCompany(): void {
    if (!this.isInHost) {
      this.navigation.home();
      return;
    }
    // The home address belongs to the tenant, so it is looked up at each call and not kept.
    this.host.getCurrentTenant().subscribe({
      next: ({ attributes }) => this.goHomeInHost(attributes.halvo?.homeHubUrl),
      error: (error: unknown) => this.logger.error('[component-companies.service] The host knows no tenant', { error }),
    });
  }

  private goHomeInHost(url: string | undefined): void {
    // Without an address there is nothing to forward to, so the user stays on the page.
    if (!url) {
      this.logger.error('[component-companies.service] Current tenant received from Quillon is undefined');
      return;
    }
    const about = '[component=companies.service] goHomeOnCompany() :: Modal event';
    // The outcome is only logged. The forward below doesn't wait for it, so a modal call that
    // fails doesn't keep the user from getting home.
    QuillonCommon.UI.modal(this.window, HALVO_SENDER, false).then(
      (answer) => this.logger.info(`${about} success ${JSON.stringify(answer)}`),
      (error: unknown) => this.logger.error(`${about} failed ${JSON.stringify(error)}`),
    );
    // clearPageStack is set so that the page without a company isn't left behind the home page.
    void QuillonCommon.NAV.forward(this.window, HALVO_SENDER, {
      id: 'halvo.company',
      type: 'WEB_CORDOVA',
      label: this.texts.translate('pellix.Home'),
      url,
      showToolbar: false,
      clearPageStack: true,
    });
  }
}
