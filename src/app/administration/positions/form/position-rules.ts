import { today } from '../../../core/dates/instant';
import { isFte } from '../shared/fte';
import { PositionStatusCode } from '../shared/position-records';
import { DETAILS_REQUIRED_REASON, PositionField, PositionValues } from './position-values';

export interface FormRules {
  readonly hasEffectiveDating: boolean;
  /** Notes have an end only in a new position. */
  readonly isNew: boolean;
  /** As the service has it, which may know more decimals than can be typed here. */
  readonly storedFte?: string;
}

const LONGEST: Readonly<Partial<Record<PositionField, number>>> = { positionName: 50, alternativePositionNumber: 15 };
const LONGEST_NOTES = 100;
/** Markup in names confuses the reports that are made of them. */
const isPlain = (text: string): boolean => !/[<>]/.test(text);
const isBlank = (text: string): boolean => text !== '' && text.trim() === '';

/** The keys of what is wrong, by field. */
export type PositionProblems = Readonly<Partial<Record<PositionField, string>>>;

const REQUIRED = 'vemp.positionStructure.positions.required';
const NO_DAY = 'vemp.positionStructure.addEditPosition.invalidDateError';
const TOO_LONG = 'vemp.positionStructure.positions.tooLong';
const NAME = 'vemp.positionStructure.addEditPosition.positionNameError';
const NOTES = 'vemp.positionStructure.addEditPosition.notesError';
const FTE = 'vemp.positionStructure.positions.addPositions.fteValidationError';
const DETAILS = 'vemp.positionStructure.addEditPosition.changeDetailsError';

export function problemsOf(
  values: PositionValues,
  { hasEffectiveDating, isNew, storedFte }: FormRules,
): PositionProblems {
  const { positionName, alternativePositionNumber, fte, notes, changeReason, changeDetails } = values;
  const needsDetails = hasEffectiveDating && changeReason === DETAILS_REQUIRED_REASON;
  const found: Partial<Record<PositionField, string | false>> = {
    job: !values.job && REQUIRED,
    fte: fte.trim() === '' ? REQUIRED : fte !== storedFte && !isFte(fte) && FTE,
    positionName:
      positionName === ''
        ? REQUIRED
        : positionName.length > LONGEST.positionName!
          ? TOO_LONG
          : (isBlank(positionName) || !isPlain(positionName)) && NAME,
    alternativePositionNumber: alternativePositionNumber.length > LONGEST.alternativePositionNumber! && TOO_LONG,
    positionStatus: !values.positionStatus && REQUIRED,
    effectiveDate: hasEffectiveDating && !values.effectiveDate && NO_DAY,
    changeReason: hasEffectiveDating && !changeReason && REQUIRED,
    changeDetails: needsDetails && (changeDetails === '' ? REQUIRED : isBlank(changeDetails) && DETAILS),
    notes: isNew && notes.length > LONGEST_NOTES ? TOO_LONG : !isPlain(notes) && NOTES,
  };
  return Object.fromEntries(Object.entries(found).filter(([, key]) => key));
}

/** One message for the whole form, for the first rule that fails. What is merely too long only its field tells. */
export function bannerOf(problems: PositionProblems, { hasEffectiveDating }: FormRules): string | null {
  const { alternativePositionNumber: _number, ...others } = problems;
  const isMissing = Object.entries(others).some(
    ([field, key]) => key === REQUIRED || key === NO_DAY || (field === 'positionName' && key === TOO_LONG),
  );
  if (isMissing) {
    return hasEffectiveDating
      ? 'vemp.positionStructure.addEditPosition.defaultError'
      : 'vemp.positionStructure.requiredFieldError';
  }
  return [NAME, NOTES, FTE, DETAILS].find((key) => Object.values(others).includes(key)) ?? null;
}

type Status = PositionValues['positionStatus'];
type Stored = Pick<PositionValues, 'effectiveDate' | 'positionStatus'>;

/** A position of a day to come is proposed; one that begins today isn't any more. */
export function statusOn(day: string | null, status: Status, stored?: Stored | null): Status {
  if (day && day > today()) {
    // one that is closed by now opens again; one that closes on a day to come also does so on another
    const isClosed = stored?.positionStatus === PositionStatusCode.INACTIVE && (stored.effectiveDate ?? '') <= today();
    const becomesProposed = status === '' || status === PositionStatusCode.ACTIVE || isClosed;
    return becomesProposed ? PositionStatusCode.PROPOSED : status;
  }
  if (status !== PositionStatusCode.PROPOSED) return status;
  // another day was only tried
  return stored && day === stored.effectiveDate ? stored.positionStatus : PositionStatusCode.ACTIVE;
}
