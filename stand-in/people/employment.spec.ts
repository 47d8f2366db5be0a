// @vitest-environment node
import { expect, test } from 'vitest';
import { gatewayForTest } from '../test-client';

const gateway = gatewayForTest();

interface Employment {
  jobInfo: { jobCode: { code: string } };
  salaryInfo: { rates: { annual: number }; historicalSalaryInfo: { rates: { annual: number } }[] };
}
interface Event {
  jobHistoryDetail: { jobCode: { newValue: { code: string } } };
  salaryHistoryDetail: { payRates: { annualSalaryRate: { newValue: number } } };
}

test.each(['100245', '100311', '200087', '100326'])('the history of %s ends in today’s pay', async (eeid) => {
  const { salaryInfo } = (await (await gateway(`employees/${eeid}/employment`)).json()) as Employment;
  const history = (await (await gateway(`history/${eeid}`)).json()) as Event[];
  const pays = [
    salaryInfo.historicalSalaryInfo[0]?.rates,
    { annual: history[0]?.salaryHistoryDetail.payRates.annualSalaryRate.newValue },
  ];
  expect(pays.map((pay) => pay?.annual)).toEqual([salaryInfo.rates.annual, salaryInfo.rates.annual]);
});

test('job and pay are told to oneself and one’s managers', async () => {
  const statuses = ['employees/100112/employment', 'history/100112', 'employees/100112/terminate/job-counts'];
  expect(await Promise.all(statuses.map(async (path) => (await gateway(path)).status))).toEqual([403, 403, 403]);
});

async function changeJob(changes: object, day = 18): Promise<number> {
  const job = {
    jobCode: 'J01',
    jobGroupCode: null,
    alternateTitle: null,
    salaryOrHourlyCode: 'S',
    fullOrPartTimeCode: 'F',
    employeeTypeCode: 'REG',
    employeeNumber: null,
    orgLevels: [],
    ...changes,
  };
  const data = {
    reason: 'TRANS',
    comments: '',
    effectiveDate: Date.UTC(2024, 2, day),
    payroll: { payGroupCode: null, scheduledHours: 80 },
    job,
  };
  const headers = { 'content-type': 'application/json', 'high-risk-feature': 'true' };
  const body = JSON.stringify({ data, approvers: [] });
  return (await gateway('employees/100311/job-change', { method: 'POST', headers, body })).status;
}

test('a new job can come with a new manager, who is somebody else', async () => {
  const move = (eeid: string) => changeJob({ manager: { eeid } });
  const manager = async () => {
    const found = (await (await gateway('employees/100311/managers?limit=1')).json()) as { items: { eeid: string }[] };
    return found.items[0]?.eeid;
  };
  expect([await move('100318'), await manager()]).toEqual([200, '100318']);
  expect([await move('100311'), await manager()]).toEqual([400, '100318']);
});

test('a planned change of job can be taken back for the same day', async () => {
  const { jobInfo } = (await (await gateway('employees/100311/employment')).json()) as Employment;
  const planned = async () => {
    const [{ jobHistoryDetail }] = (await (await gateway('history/100311')).json()) as [Event];
    return jobHistoryDetail.jobCode.newValue.code;
  };
  for (const jobCode of ['J02', jobInfo.jobCode.code]) {
    expect([await changeJob({ jobCode }, 25), await planned()]).toEqual([200, jobCode]);
  }
});
