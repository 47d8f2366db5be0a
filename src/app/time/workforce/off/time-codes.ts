import { PolicyTimeCodes, PolicyWithRevisions, WfmTimeCode } from './toa.model';

type Revision = PolicyWithRevisions['policyRevisionInfoDtos'][number];

/** A policy is revised now and then, and offers other codes from that day on. */
function covers({ startDate, endDate }: Revision, from: string, to: string): boolean {
  if (startDate && endDate) return from >= startDate && to <= endDate;
  if (endDate) return from <= endDate && to <= endDate;
  return !!startDate && from >= startDate && to >= startDate;
}

/** What each policy offers for these days. Days that lie across a revision get no codes. */
export const codesOf = (
  policies: readonly PolicyWithRevisions[],
  startDate: string,
  endDate: string,
): readonly PolicyTimeCodes[] =>
  policies.map(({ id: policyId, policyRevisionInfoDtos: revisions }) => ({
    policyId,
    timeCodes: revisions
      .filter((revision) => revisions.length === 1 || covers(revision, startDate, endDate))
      .flatMap(({ policyRevisionTimeCodes }): readonly WfmTimeCode[] => policyRevisionTimeCodes),
  }));
