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
