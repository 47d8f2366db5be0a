import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { beforeEach, expect, it, test } from 'vitest';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { kelqRenderStyle } from '../../ui-kit/kelq-page/kelq-services';
import { mayReadNews } from './may-read-news';
import { WebPermissionsService, provideWebPermissions } from './web-permissions.service';

let peers: ReturnType<typeof gatewayForTests>;
const style = { isEmbedded$: of(true) };
beforeEach(() => {
  style.isEmbedded$ = of(true);
  peers = gatewayForTests();
  TestBed.configureTestingModule({
    providers: [...peers.providers, provideWebPermissions(), { provide: kelqRenderStyle, useValue: style }],
  });
});
const asked = (url: string) => TestBed.inject(HttpTestingController).match(url);

test.each([
  [{ read: true }, true],
  [{ read: false, update: true }, false],
  [undefined, true],
])('inside the suite, %o lets the news be read: %s', (permissions, mayRead) => {
  const answer = TestBed.runInInjectionContext(mayReadNews);
  const [request] = asked('/services/unified/v1/authz/permissions');
  expect([request.request.method, request.request.body]).toEqual(['POST', { authz: [4559] }]);
  if (permissions) request.flush({ authz: [{ rerId: 4559, permissions }] });
  else request.flush(null, { status: 500, statusText: 'Down' });
  expect(answer()).toBe(mayRead);
  expect(peers.logger.lines()).toEqual(permissions ? [] : ['error Unable to retrieve permissions']);
});

it('asks nothing where the app stands by itself', () => {
  style.isEmbedded$ = of(false);
  expect(TestBed.runInInjectionContext(mayReadNews)()).toBe(true);
  expect(asked('/services/unified/v1/authz/permissions')).toEqual([]);
});

it('one role is enough, and it counts for one employee only', () => {
  const permissions = TestBed.inject(WebPermissionsService);
  permissions.loadUserQualifiedRolesForEmployee('1', '23', 7);
  const [request] = asked('/services/unified/v1/authz/rerids/7/employees/1/companies/23/roles');
  request.flush({ Roles: { Manager: ['view'], Payroll: ['pay'] } });
  const isQualified = (eeid: string, coid: string, permission: string) => {
    let answer: boolean | undefined;
    permissions.getEmployeeQualifiedForUserRole$(eeid, coid, permission).subscribe((now) => (answer = now));
    return answer;
  };
  expect([isQualified('1', '23', 'pay'), isQualified('1', '23', 'hire'), isQualified('12', '3', 'pay')]).toEqual([
    true,
    false,
    false,
  ]);
});
