import { GatewayPath } from '../core/http/gateway-address';

/** What the tenant's form engine does with one of its forms. A form's path has several segments. */
export function formEnginePath(tenantId: string, operation: string, formPath: string): GatewayPath {
  const [first = '', ...others] = formPath.split('/');
  return {
    texts: ['/api/v1/form-engine/', `/${operation}/`, ...others.map(() => '/'), ''],
    ids: [tenantId, first, ...others],
  };
}
