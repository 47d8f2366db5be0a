import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { vi } from 'vitest';
import { TenantDataService } from '../../auth/tenant/tenant-data.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { NavigationService } from '../../core/navigation/navigation.service';
import { TenantIdToken } from '../../core/session/session';

const SERVICE = 'https://performance.example';

interface Asked {
  readonly operationName: string;
  readonly variables: Readonly<Record<string, unknown>>;
}

/** The performance service, whose answers the test gives. Needs fake timers. */
export function performanceForTests() {
  const peers = gatewayForTests();
  const serviceUrl = new BehaviorSubject<string | undefined>(`${SERVICE}/`);
  const tenantId = new BehaviorSubject<string | null>('tenant-1');
  const navigation = { setRootPage: vi.fn(), forward: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      ...peers.providers,
      { provide: TenantDataService, useValue: { getPerformanceGatewayUrl: () => serviceUrl } },
      { provide: TenantIdToken, useValue: tenantId },
      { provide: NavigationService, useValue: navigation },
    ],
  });
  const settle = () => vi.advanceTimersByTimeAsync(20);
  const sent = () => TestBed.inject(HttpTestingController).match(`${SERVICE}/graphql`);
  return {
    ...peers,
    serviceUrl,
    tenantId,
    navigation,
    settle,
    sent,
    /** Answers all that was asked, by the name of the operation; gives what was asked. A number is a failure. */
    async answer(answers: Readonly<Record<string, unknown>>): Promise<Asked[]> {
      await settle();
      const requests = sent();
      for (const request of requests) {
        const data = answers[(request.request.body as Asked).operationName];
        if (typeof data === 'number') request.flush('', { status: data, statusText: 'Failed' });
        else request.flush({ data });
      }
      await settle();
      return requests.map(({ request }) => {
        const { operationName, variables } = request.body as Asked;
        return { operationName, variables };
      });
    },
  };
}
