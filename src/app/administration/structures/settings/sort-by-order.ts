import { OrgTypeRule } from '../../shared/structure-records';

/** The levels of a tree that always head it. */
const COMPANY_LEVELS: readonly string[] = ['MAST', 'COMP'];
export const isJob = ({ orgTypeCode }: OrgTypeRule): boolean => orgTypeCode === 'JOB';
export const isCompanyLevel = ({ orgTypeCode }: OrgTypeRule): boolean => COMPANY_LEVELS.includes(orgTypeCode);

type Rules = readonly OrgTypeRule[];

/** Jobs stay the last level. */
export function addRules(chosen: Rules, added: Rules): Rules {
  const place = chosen.findIndex(isJob);
  return place < 0 ? [...chosen, ...added] : [...chosen.slice(0, place), ...added, ...chosen.slice(place)];
}

/** Together with a company level nothing can be removed. One is recognised by its title, also within a longer one. */
export function removeRules(chosen: Rules, removed: Rules): Rules {
  const titles = chosen.filter(isCompanyLevel).map(({ orgTypeTitle }) => orgTypeTitle);
  const isRefused = removed.some(({ orgTypeTitle }) => titles.some((title) => orgTypeTitle.includes(title)));
  return isRefused ? chosen : chosen.filter((rule) => !removed.includes(rule));
}

/** Where the marked level would go: between the company levels and the jobs; undefined where it can't. */
function targetOf(chosen: Rules, marked: Rules, step: -1 | 1): number | undefined {
  const [rule] = marked;
  if (!rule || marked.length > 1 || isCompanyLevel(rule)) return undefined;
  const target = chosen.indexOf(rule) + step;
  const neighbour = chosen[target];
  return neighbour && !isCompanyLevel(neighbour) && !isJob(neighbour) ? target : undefined;
}
export const canMove = (chosen: Rules, marked: Rules, step: -1 | 1): boolean =>
  targetOf(chosen, marked, step) !== undefined;
export function moveRule(chosen: Rules, marked: Rules, step: -1 | 1): Rules {
  const target = targetOf(chosen, marked, step);
  const [rule] = marked;
  if (target === undefined || !rule) return chosen;
  const others = chosen.filter((one) => one !== rule);
  return [...others.slice(0, target), rule, ...others.slice(target)];
}

/**
 * What was changed in a tree by hand is lost when it is made anew: whoever only corrects a name keeps it, also where
 * people have moved since.
 */
export const makesTreeAnew = (save: {
  readonly areRulesModified: boolean;
  readonly areTextsModified: boolean;
  readonly isOutdatedDraft: boolean;
}): boolean => save.areRulesModified || (save.isOutdatedDraft && !save.areTextsModified);
