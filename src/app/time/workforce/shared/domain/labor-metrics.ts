import { MemberOf, named } from './named';

export const WfmReservedLaborMetric = named(
  'JOB',
  'LOCATION',
  'ORGLVL1',
  'ORGLVL2',
  'ORGLVL3',
  'ORGLVL4',
  'PAY_TYPE',
  'PROJECT',
  'SHIFT',
  'TIME_CODE',
);
export const WfmLaborMetricValueType = named('CHOICE', 'CURRENCY', 'DECIMAL', 'INT', 'MULTI_CHOICE', 'TEXT');
/** The key that the server gives each value type. */
export const LABOR_METRIC_VALUE_KEYS: Readonly<Record<MemberOf<typeof WfmLaborMetricValueType>, string>> = {
  CHOICE: 'domain.laborMetric.valueType.choice',
  CURRENCY: 'domain.laborMetric.valueType.currency',
  DECIMAL: 'domain.laborMetric.valueType.decimal',
  INT: 'domain.laborMetric.valueType.int',
  MULTI_CHOICE: 'domain.laborMetric.valueType.multiChoice',
  TEXT: 'domain.laborMetric.valueType.text',
};
/** What a company's own labor metric holds. */
export const WfmCustomLaborMetricType = {
  CHOICE_TYPE: LABOR_METRIC_VALUE_KEYS.CHOICE,
  NUMERIC_TYPE: LABOR_METRIC_VALUE_KEYS.DECIMAL,
  TEXT_TYPE: LABOR_METRIC_VALUE_KEYS.TEXT,
} as const;
export const WfmLaborMetricDisplayType = named('CODE_AND_NAME', 'CODE', 'NAME');
export const WfmLaborMetricCascadeType = named('CASCADING', 'LINKING');

export interface LaborMetricChoice {
  readonly id: string | number;
  readonly code: string;
  readonly description?: string | null;
}
/** A labor metric that isn't chosen from a list holds a number or a text. */
export const isChoice = (value: unknown): value is LaborMetricChoice =>
  typeof value === 'object' && value !== null && 'code' in value;

export interface LaborMetric {
  readonly id?: string | number;
  readonly code: string;
  readonly nameKey?: string;
  readonly valueTypeNameKey: string;
}
export interface LaborMetricSetting {
  readonly display: boolean;
  readonly laborMetric: LaborMetric;
}

/** One choice of a level, with those of the next level that go with it. */
export interface CascadeDetail {
  readonly lmCode: string;
  readonly laborMetricChoice: LaborMetricChoice;
  readonly cascadeDetails?: readonly CascadeDetail[] | null;
}

/** What a persona can be booked to in a span of time. */
export interface LaborMetricGroup {
  readonly startDate: string;
  readonly endDate?: string | null;
  readonly cascadeType?: MemberOf<typeof WfmLaborMetricCascadeType> | null;
  /** From the top level down. */
  readonly cascadeOrder?: readonly string[] | null;
  readonly cascadeDetails?: readonly CascadeDetail[] | null;
  readonly assignments: readonly {
    readonly laborMetric: LaborMetric;
    /** What the persona is booked to without saying anything, first. */
    readonly primaryChoices: readonly LaborMetricChoice[];
  }[];
}

/** By code of the labor metric: the option whose `value` is the choice. */
export type LaborMetricSelection = Readonly<
  Record<string, { readonly value?: { readonly id?: string | number } | null } | null | undefined>
>;
export type ChoicesByKey = Readonly<Record<string, readonly LaborMetricChoice[]>>;
/** Of somebody of whom it couldn't be learned what they are assigned. */
export const UNKNOWN_CHOICES: ChoicesByKey = {};

export function displayLaborMetricChoice(
  { code, description }: Pick<LaborMetricChoice, 'code' | 'description'>,
  displayType?: string | null,
): string {
  if (displayType === WfmLaborMetricDisplayType.CODE) return code;
  if (displayType === WfmLaborMetricDisplayType.NAME) return description || code;
  return [code, description].filter(Boolean).join(' - ');
}

/**
 * What is left to choose on each level below the first, as far down as the choices made so far can be followed. The
 * first level keeps all its choices.
 */
export function cascadeMask(
  selection: LaborMetricSelection | null | undefined,
  details: readonly CascadeDetail[],
  order: readonly string[] | null | undefined,
  level = 1,
  result: ChoicesByKey = {},
): ChoicesByKey {
  const code = order?.[level - 1];
  if (!selection || !order || code === undefined) return result;
  const chosen = selection[code]?.value?.id;
  const match = details.find(({ lmCode, laborMetricChoice }) => lmCode === code && laborMetricChoice.id === chosen);
  const mask = level === 1 ? result : { ...result, [code]: details.map(({ laborMetricChoice }) => laborMetricChoice) };
  if (!match?.cascadeDetails || level + 1 > order.length) return mask;
  return cascadeMask(selection, match.cascadeDetails, order, level + 1, mask);
}

/** The choices that come with the one just made: of the first configuration that says something about it. */
export function linkedChoices(
  selection: LaborMetricSelection | null | undefined,
  changed: { readonly value?: { readonly id?: string | number } | null },
  configurations: readonly CascadeDetail[] | null | undefined,
  order: readonly string[] | null | undefined,
): Readonly<Record<string, LaborMetricChoice>> {
  if (!selection || !order || !configurations) return {};
  const id = changed.value?.id;
  const code = Object.keys(selection).find((key) => id !== undefined && selection[key]?.value?.id === id);
  for (const configuration of configurations) {
    const linked = linksOf(configuration, code, id, order);
    if (Object.keys(linked).length > 0) return linked;
  }
  return {};
}

function linksOf(
  { lmCode, laborMetricChoice, cascadeDetails }: CascadeDetail,
  code: string | undefined,
  id: string | number | undefined,
  order: readonly string[],
): Readonly<Record<string, LaborMetricChoice>> {
  const below = cascadeDetails ?? [];
  if (lmCode === code && laborMetricChoice.id === id) {
    const taking = below.filter((link) => order.includes(link.lmCode));
    return Object.fromEntries(taking.map((link) => [link.lmCode, link.laborMetricChoice]));
  }
  return below.map((link) => linksOf(link, code, id, order)).find((found) => Object.keys(found).length > 0) ?? {};
}
