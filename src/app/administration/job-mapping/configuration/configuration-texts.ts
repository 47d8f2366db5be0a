import { LocalizedString } from '../../../core/text/localized-string';
import { ConfigurationDto, JobRelationshipType } from '../job-mapping.model';

/** The keys of the texts for what can be chosen. */
export const RELATIONSHIPS = [
  { value: JobRelationshipType.OneToOne, label: 'vemp.job.oneToOne' },
  { value: JobRelationshipType.ManyToOne, label: 'vemp.job.manyToOne' },
] as const;
export const AUTO_MAPPING = [
  { value: 'true', label: 'vemp.job.autoMappingOn' },
  { value: 'false', label: 'vemp.job.autoMappingOff' },
] as const;
export const HALVO_VALUES = [{ value: 'name', label: 'vemp.job.jobTitle' }] as const;
export const MERIDANE_VALUES = [
  { value: 'fullName', label: 'vemp.job.jobTitle' },
  { value: 'name', label: 'vemp.job.jobName' },
  { value: 'code', label: 'vemp.job.jobCode' },
] as const;

const labelIn = (options: readonly { readonly value: string; readonly label: string }[], value: string) => {
  const translationKey = options.find((option) => option.value === value)?.label;
  return translationKey ? { translationKey } : undefined;
};

/** What was chosen, line by line. */
export const configurationLines = (
  configuration: ConfigurationDto,
): readonly { readonly label: string; readonly value: LocalizedString }[] => [
  {
    label: 'vemp.job.relationshipType',
    value: labelIn(RELATIONSHIPS, configuration.jobRelationshipValue) ?? { translationKey: RELATIONSHIPS[1].label },
  },
  {
    label: 'vemp.job.autoMapping',
    value: { translationKey: AUTO_MAPPING[configuration.autoMappingValue ? 0 : 1].label },
  },
  {
    label: 'vemp.job.halvoJobValue',
    // a value that this version doesn't know stands as it is
    value: labelIn(HALVO_VALUES, configuration.halvoJobValue) ?? { value: configuration.halvoJobValue },
  },
  {
    label: 'vemp.job.meridaneJobValue',
    value: labelIn(MERIDANE_VALUES, configuration.meridaneJobValue) ?? { value: '' },
  },
];
