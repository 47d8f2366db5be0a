import { jobMapping } from './administration/job-mapping';
import { structures } from './administration/structures';
import { companies } from './companies';
import type { Area } from './frame/area';
import { inLanguageOfUser } from './french-texts';
import { giving } from './giving/giving';
import { host } from './host/host';
import { workforceWeb } from './host/workforce-web';
import { hrHelp } from './hr-help/hr-help';
import { identity } from './identity/identity';
import { password } from './identity/password';
import { inbox } from './inbox/inbox';
import { news } from './news/news';
import { teamNews } from './news/team-news';
import { directDeposit } from './pay/direct-deposit';
import { modelMyPay } from './pay/model-my-pay';
import { pay } from './pay/pay';
import { savings } from './pay/savings';
import { taxForms } from './pay/tax-forms';
import { thirdPartyPay } from './pay/third-party-pay';
import { changes } from './people/changes';
import { codeTables } from './people/code-tables';
import { documents } from './people/documents';
import { emergencyContacts } from './people/emergency-contacts';
import { employment } from './people/employment';
import { jobChanges } from './people/job-changes';
import { licenses } from './people/licenses';
import { people } from './people/people';
import { photos } from './people/photos';
import { profileChanges } from './people/profile-changes';
import { team } from './people/team';
import { terminations } from './people/terminations';
import { ownFiles } from './shell/app-files';
import { appRating } from './shell/app-rating';
import { appUsage } from './shell/app-usage';
import { branding } from './shell/branding';
import { flags } from './shell/flags';
import { handOver } from './shell/hand-over';
import { languagesArea } from './shell/languages';
import { publicSite } from './shell/public-site';
import { push } from './shell/push';
import { reports } from './shell/reports';
import { checkIns } from './talent/check-ins';
import { insights } from './talent/insights';
import { opportunities } from './talent/opportunities';
import { development } from './talent/development';
import { graphql } from './talent/graphql';
import { performance } from './talent/performance';
import { tenantManagement } from './tenants';
import { coreTimeOff } from './time/core-time-off';
import { selmo } from './time/selmo/selmo';
import { selmoSchedules } from './time/selmo/selmo-schedules';
import { selmoTimeOff } from './time/selmo/selmo-time-off';
import { selmoTimesheets } from './time/selmo/selmo-timesheets';
import { tavro } from './time/tavro/tavro';
import { tavroTimeOff } from './time/tavro/tavro-time-off';
import { tavroTimesheets } from './time/tavro/tavro-timesheets';
import { workforceSchedules } from './time/workforce/workforce-schedules';
import { workforceTime } from './time/workforce/workforce-time';
import { workforceTimeOff } from './time/workforce/workforce-time-off';
import { workforceTimesheets } from './time/workforce/workforce-timesheets';
import { workforceApp } from './time/workforce-app/workforce-app';

/** Everything that the peers know and answer. A new area is one file, added here. */
export const areas: readonly Area[] = [
  ownFiles,
  tenantManagement,
  structures,
  identity,
  flags,
  branding,
  companies,
  codeTables,
  people,
  profileChanges,
  changes,
  inLanguageOfUser(inbox),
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
  development,
  insights,
  opportunities,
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
  ...[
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
  ].map(inLanguageOfUser),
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
