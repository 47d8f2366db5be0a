import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import {
  ConfigurationData,
  ConfigurationDto,
  IntegrationConfiguration,
  SecurityRightFlag,
  SetupStatus,
} from './job-mapping.model';

const CONFIGURATION = gatewayPath`/api/v1/job-configuration`;
const INTEGRATION = gatewayPath`/api/v1/job-integration`;

interface WireConfiguration extends Omit<ConfigurationDto, 'autoMappingValue'> {
  readonly autoMappingValue: string;
}

/** A proxy answers with a page of its own, and a good status. */
function record<T extends object>(answer: T | null, ...members: readonly (keyof T)[]): T {
  if (!answer || members.some((member) => answer[member] === undefined))
    throw new Error('Not the answer of the service');
  return answer;
}

/** How the jobs of this company relate. */
@Injectable({ providedIn: 'root' })
export class ConfigurationApiService {
  private readonly gateway = inject(GatewayRequest);

  getConfiguration(): Observable<ConfigurationData> {
    return this.gateway
      .get<{ readonly configuration: WireConfiguration | null }>(CONFIGURATION, {
        caller: 'ConfigurationApiService.getConfiguration',
      })
      .pipe(
        map((answer) => record(answer, 'configuration')),
        map(({ configuration }) => ({
          configuration: configuration && {
            ...configuration,
            autoMappingValue: configuration.autoMappingValue === 'true',
          },
        })),
      );
  }

  addConfiguration(configuration: ConfigurationDto): Observable<unknown> {
    return this.gateway.post(CONFIGURATION, {
      ...configuration,
      autoMappingValue: String(configuration.autoMappingValue),
    });
  }
}

@Injectable({ providedIn: 'root' })
export class SecurityRightsApiService {
  private readonly gateway = inject(GatewayRequest);

  /** The names of those that are on; of two entries with one name the first counts. */
  getSecurityRights(): Observable<readonly string[]> {
    return this.gateway
      .get<readonly SecurityRightFlag[]>(gatewayPath`/api/v1/jobsservice/featureflags`, {
        caller: 'SecurityRightsApiService.getSecurityRights',
      })
      .pipe(
        map((flags) => {
          if (!Array.isArray(flags)) throw new Error('Not the answer of the service');
          const all = flags as readonly SecurityRightFlag[];
          return all
            .filter(({ name, active }, place) => active && all.findIndex((one) => one.name === name) === place)
            .map(({ name }) => name);
        }),
      );
  }
}

@Injectable({ providedIn: 'root' })
export class StatusApiService {
  private readonly gateway = inject(GatewayRequest);

  getStatus(): Observable<SetupStatus> {
    return this.gateway
      .get<SetupStatus>(gatewayPath`/api/v1/check-setup`, { caller: 'StatusApiService.getStatus' })
      .pipe(map((answer) => record(answer, 'jobConfigComplete', 'apiConfigComplete')));
  }
}

/** How this company is linked with the workforce product. */
@Injectable({ providedIn: 'root' })
export class IntegrationConfigurationApiService {
  private readonly gateway = inject(GatewayRequest);

  /** Null while there is none. */
  getIntegrationConfiguration(): Observable<{ readonly configuration: IntegrationConfiguration | null }> {
    return this.gateway
      .get<Partial<IntegrationConfiguration>>(INTEGRATION, {
        caller: 'IntegrationConfigurationApiService.getIntegrationConfiguration',
      })
      .pipe(map((answer) => ({ configuration: answer?.tenantId ? (answer as IntegrationConfiguration) : null })));
  }

  addIntegrationConfiguration(configuration: IntegrationConfiguration): Observable<unknown> {
    return this.gateway.post(INTEGRATION, configuration);
  }

  getQgwyUrl(): Observable<string> {
    return this.gateway
      .get<{ readonly baseUrl: string }>(gatewayPath`/qgwy/url`, {
        caller: 'IntegrationConfigurationApiService.getQgwyUrl',
      })
      .pipe(map((answer) => record(answer, 'baseUrl').baseUrl));
  }

  getKVCMCredentialsExist(): Observable<{ readonly credentialsExist: boolean }> {
    return this.gateway
      .get<{ readonly credentialsExist: boolean }>(gatewayPath`/api/v1/service-tenants/kvcm-credentials/exist`, {
        caller: 'IntegrationConfigurationApiService.getKVCMCredentialsExist',
      })
      .pipe(map((answer) => record(answer, 'credentialsExist')));
  }
}
