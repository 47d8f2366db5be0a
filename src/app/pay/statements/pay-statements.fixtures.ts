/*
 * Builds valid pay data for tests, each function filling in what the caller leaves out; overrides
 * replace whole top-level fields and are not merged into nested ones.
 */
import { PayStatement, PayStatementDetails, StatementView } from './pay-statements.model';

/**
 * Months count from 0 in Date, so this pay is of 15 January 2024, local time.
 */
export const payStatement = (overrides: Partial<PayStatement> = {}): PayStatement => ({
  payId: 'P1',
  coid: 'C1',
  payDate: new Date(2024, 0, 15),
  netPay: 2429.65,
  ...overrides,
});

export const statementView = (overrides: Partial<StatementView> = {}): StatementView => ({
  summary: {},
  earnings: [],
  deductions: [],
  taxes: [],
  directDeposit: [],
  timeOff: [],
  ...overrides,
});

export const payDetails = (overrides: Partial<PayStatementDetails> = {}): PayStatementDetails => ({
  insights: [],
  current: statementView(),
  ytd: statementView(),
  ...overrides,
});
