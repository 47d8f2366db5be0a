// @vitest-environment node
import { expect, test } from 'vitest';
import { gatewayForTest } from '../test-client';

const gateway = gatewayForTest();

interface Salary {
  salaryInfo: { rates: { annual: number }; historicalSalaryInfo: { rates: { annual: number } }[] };
}
interface Event {
  salaryHistoryDetail: { payRates: { annualSalaryRate: { newValue: number } } };
}

test.each(['100245', '100311', '200087', '100326'])('the history of %s ends in today’s pay', async (eeid) => {
  const { salaryInfo } = (await (await gateway(`employees/${eeid}/employment`)).json()) as Salary;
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

test('a new job can come with a new manager, who is somebody else', async () => {
  const move = async (manager: string): Promise<number> => {
    const job = {
      jobCode: 'J01',
      jobGroupCode: null,
      alternateTitle: null,
      salaryOrHourlyCode: 'S',
      fullOrPartTimeCode: 'F',
      employeeTypeCode: 'REG',
      employeeNumber: null,
      manager: { eeid: manager },
      orgLevels: [],
    };
    const data = {
      reason: 'TRANS',
      comments: '',
      effectiveDate: Date.UTC(2024, 2, 18),
      payroll: { payGroupCode: null, scheduledHours: 80 },
      job,
    };
    const headers = { 'content-type': 'application/json', 'high-risk-feature': 'true' };
    const body = JSON.stringify({ data, approvers: [] });
    return (await gateway('employees/100311/job-change', { method: 'POST', headers, body })).status;
  };
  const manager = async () => {
    const found = (await (await gateway('employees/100311/managers?limit=1')).json()) as { items: { eeid: string }[] };
    return found.items[0]?.eeid;
  };
  expect([await move('100318'), await manager()]).toEqual([200, '100318']);
  expect([await move('100311'), await manager()]).toEqual([400, '100318']);
});
