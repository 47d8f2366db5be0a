import { DEFAULT_LOCALE_CODE } from '../../shared/structure-shared.service';
import { toFte } from '../shared/fte';
import { EnteredTexts } from '../../shared/localised-texts';
import {
  DETAILS_REQUIRED_REASON,
  JobRecord,
  LocalisedFieldName,
  PositionRecord,
  PositionTranslation,
  PositionValues,
} from './position-values';

/** Where the position hangs, and how the company has its texts. */
export interface PayloadContext {
  readonly structureId: string;
  readonly parentStructureNodeId: string;
  readonly job: Pick<JobRecord, 'jobOrgUnitId'> & Partial<JobRecord>;
  readonly hasEffectiveDating: boolean;
  readonly hasLocalisation: boolean;
  readonly localeCode: string;
  readonly entered: EnteredTexts<LocalisedFieldName>;
  readonly stored?: PositionRecord | null;
}

const NAMES = {
  positionName: 'title',
  notes: 'description',
  alternativePositionNumber: 'alternatePositionNumber',
  changeDetails: 'reasonDescription',
} as const satisfies Record<LocalisedFieldName, keyof PositionTranslation>;
const FIELDS = Object.keys(NAMES) as LocalisedFieldName[];

const detailsOf = ({ changeReason, changeDetails }: PositionValues): string =>
  changeReason === DETAILS_REQUIRED_REASON ? changeDetails : '';

/** As the form shows it: what is typed there is kept as the texts of this language, so it must begin with them. */
export function inLanguage(position: PositionRecord, localeCode: string): PositionRecord {
  const textsIn = (code: string) => position.translations?.find((one) => one.localeCode === code);
  const [own, other] = [textsIn(localeCode), textsIn(DEFAULT_LOCALE_CODE)];
  if (!own && !other) return position;
  return {
    ...position,
    title: own?.title || other?.title || '',
    description: own?.description ?? '',
    alternatePositionNumber: own?.alternatePositionNumber ?? '',
    reason: own?.reason || other?.reason || '',
    reasonDescription: own?.reasonDescription || other?.reasonDescription || '',
  };
}

/**
 * In the user's own language as the form has them; in another one as they were typed there, else as they are stored.
 * English, on which others fall back, always has a title, and of a new position the reason as well.
 */
export function translationsOf(values: PositionValues, context: PayloadContext): readonly PositionTranslation[] {
  const { localeCode: own, entered, stored } = context;
  const texts = { ...values, changeDetails: detailsOf(values) };
  const known = new Map((stored?.translations ?? []).map((one) => [one.localeCode, one]));
  const typedIn = FIELDS.flatMap((field) => Object.keys(entered[field] ?? {}));
  const isForAll = (field: LocalisedFieldName) =>
    field === 'positionName' || (field === 'changeDetails' && !stored && typedIn.length === 0);
  const textOf = (field: LocalisedFieldName, code: string): string => {
    if (code === own) return texts[field];
    const typed = entered[field];
    const text = typed ? (typed[code] ?? '') : (known.get(code)?.[NAMES[field]] ?? '');
    return text || (isForAll(field) && code === DEFAULT_LOCALE_CODE ? texts[field] : '');
  };
  return [...new Set([own, DEFAULT_LOCALE_CODE, ...known.keys(), ...typedIn])].map((code) => {
    const before = known.get(code);
    if (before && code !== own && !typedIn.includes(code)) return before;
    return {
      title: textOf('positionName', code),
      description: textOf('notes', code),
      alternatePositionNumber: textOf('alternativePositionNumber', code),
      reason: values.changeReason,
      reasonDescription: textOf('changeDetails', code),
      localeCode: code,
    };
  });
}

/** What is sent of a position, new or not. */
export function positionPayload(values: PositionValues, context: PayloadContext) {
  const { structureId, parentStructureNodeId, job, stored, hasEffectiveDating, hasLocalisation } = context;
  return {
    ...(stored && { positionId: stored.positionId }),
    structureId,
    fte: toFte(values.fte),
    jobCode: job.jobCode,
    jobOrgUnitId: job.jobOrgUnitId,
    parentStructureNodeId,
    effectiveDate: values.effectiveDate,
    statusCode: values.positionStatus,
    ...(hasLocalisation
      ? { translations: translationsOf(values, context) }
      : {
          alternatePositionNumber: values.alternativePositionNumber,
          title: values.positionName,
          description: values.notes,
          ...(hasEffectiveDating && { reason: values.changeReason, reasonDescription: detailsOf(values) }),
        }),
  };
}
export type PositionPayload = ReturnType<typeof positionPayload>;

/** What a submitted form asks for. */
export interface PositionSave {
  readonly payload: PositionPayload;
  readonly employees: readonly { readonly employeeId: string; readonly employeeFte: number }[];
  readonly isPositionChanged: boolean;
  readonly isEmployeesChanged: boolean;
}

/** An empty text is none, and "1" is 1: a form that nobody touched makes no new version. */
export function isChanged(values: PositionValues, before: PositionValues, entered: EnteredTexts<LocalisedFieldName>) {
  const plain = ({ assignEmployees: _, fte, ...rest }: PositionValues) => JSON.stringify({ ...rest, fte: toFte(fte) });
  const people = ({ assignEmployees }: PositionValues) =>
    assignEmployees
      .map(({ employeeId, employeeFte }) => `${employeeId}:${employeeFte}`)
      .sort()
      .join();
  return {
    position: plain(values) !== plain(before) || Object.keys(entered).length > 0,
    employees: people(values) !== people(before),
  };
}
