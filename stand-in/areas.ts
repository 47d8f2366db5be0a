import { jobMapping } from './administration/job-mapping';
import { ownFiles } from './app-files';
import { appUsage } from './app-usage';
import { branding } from './branding';
import { changes } from './changes';
import { checkIns } from './check-ins';
import { codeTables } from './code-tables';
import { companies } from './companies';
import { coreTimeOff } from './core-time-off';
import { directDeposit } from './direct-deposit';
import { documents } from './documents';
import { emergencyContacts } from './emergency-contacts';
import { employment } from './employment';
import { appRating } from './app-rating';
import { flags } from './flags';
import type { Area } from './frame/area';
import { giving } from './giving';
import { handOver } from './hand-over';
import { graphql } from './graphql';
import { host } from './host/host';
import { workforceWeb } from './host/workforce-web';
import { hrHelp } from './hr-help/hr-help';
import { inbox } from './inbox';
import { identity } from './identity/identity';
import { jobChanges } from './job-changes';
import { languagesArea } from './languages';
import { modelMyPay } from './model-my-pay';
import { news } from './news';
import { licenses } from './licenses';
import { password } from './password';
import { pay } from './pay';
import { people } from './people';
import { performance } from './performance';
import { photos } from './photos';
import { profileChanges } from './profile-changes';
import { publicSite } from './public-site';
import { push } from './push';
import { reports } from './reports';
import { savings } from './savings';
import { selmo } from './selmo';
import { selmoSchedules } from './selmo-schedules';
import { selmoTimeOff } from './selmo-time-off';
import { selmoTimesheets } from './selmo-timesheets';
import { taxForms } from './tax-forms';
import { tavro } from './tavro';
import { tavroTimeOff } from './tavro-time-off';
import { tavroTimesheets } from './tavro-timesheets';
import { team } from './team';
import { teamNews } from './team-news';
import { tenantManagement } from './tenants';
import { terminations } from './terminations';
import { thirdPartyPay } from './third-party-pay';
import { workforceApp } from './workforce-app/workforce-app';
import { workforceSchedules } from './workforce-schedules';
import { workforceTime } from './workforce-time';
import { workforceTimeOff } from './workforce-time-off';
import { workforceTimesheets } from './workforce-timesheets';

/** Everything that the peers know and answer. A new area is one file, added here. */
export const areas: readonly Area[] = [
  ownFiles,
  tenantManagement,
  identity,
  flags,
  branding,
  companies,
  codeTables,
  people,
  profileChanges,
  changes,
  inbox,
  checkIns,
  emergencyContacts,
  jobChanges,
  terminations,
  employment,
  photos,
  documents,
  licenses,
  team,
  teamNews,
  languagesArea,
  push,
  password,
  pay,
  modelMyPay,
  directDeposit,
  thirdPartyPay,
  savings,
  giving,
  taxForms,
  tavro,
  tavroTimeOff,
  tavroTimesheets,
  coreTimeOff,
  selmo,
  selmoSchedules,
  selmoTimeOff,
  selmoTimesheets,
  workforceTime,
  workforceTimeOff,
  workforceTimesheets,
  workforceSchedules,
  workforceApp,
  appRating,
  graphql,
  performance,
  appUsage,
  news,
  handOver,
  hrHelp,
  jobMapping,
  host,
  workforceWeb,
  reports,
  publicSite,
];
