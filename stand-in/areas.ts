import { ownFiles } from './app-files';
import { branding } from './branding';
import { companies } from './companies';
import { flags } from './flags';
import type { Area } from './frame/area';
import { identity } from './identity/identity';
import { pay } from './pay';
import { people } from './people';
import { publicSite } from './public-site';
import { reports } from './reports';
import { tenantManagement } from './tenants';

/** Everything that the peers know and answer. A new area is one file, added here. */
export const areas: readonly Area[] = [
  ownFiles,
  tenantManagement,
  identity,
  flags,
  branding,
  companies,
  people,
  pay,
  reports,
  publicSite,
];
