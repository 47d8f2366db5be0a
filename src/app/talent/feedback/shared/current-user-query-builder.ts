import { TypedDocumentNode } from '@apollo/client';
import { gql } from 'apollo-angular';
import { PerformancePerson } from '../../performance/performance.model';

export interface CurrentUserOptions {
  readonly withEmployment?: boolean;
  readonly withSupervisor?: boolean;
  /** So many of them. */
  readonly withSubordinates?: number;
}
type CurrentUserDocument = TypedDocumentNode<{ currentUser?: PerformancePerson | null }, { subordinateSize?: number }>;

const PERSON = `
  fragment performancePerson on PerformancePerson {
    id
    businessId
    name { firstName lastName preferredName }
  }
`;
const PERSON_BESIDE = `
  fragment supervisorOrSubordinatePerson on PopulationPersonResourceType {
    id
    businessId
    name { firstName lastName preferredName }
    customFieldsList { customFieldType key value }
  }
`;
const employmentSchema = (people: string): string => `
  employment {
    id
    workRoles { id positionId position { id supervisorPositionId supervisorPositionIds ${people} } }
  }
`;
const supervisorSchema = 'supervisor { ...supervisorOrSubordinatePerson }';
const subordinatesSchema = 'subordinates(pageConfig: { size: $subordinateSize }) { ...supervisorOrSubordinatePerson }';

/** The question who the user is, with as much of their position as is wanted. Nothing from outside goes into its text. */
export const CurrentUserQueryBuilder = {
  build({ withEmployment, withSupervisor, withSubordinates }: CurrentUserOptions): CurrentUserDocument {
    const people = `${withSupervisor ? supervisorSchema : ''} ${withSubordinates ? subordinatesSchema : ''}`;
    const employment = withEmployment || people.trim() ? employmentSchema(people) : '';
    return gql(`
      query currentUser${withSubordinates ? '($subordinateSize: Int)' : ''} {
        currentUser { ...performancePerson ${employment} }
      }
      ${PERSON}
      ${people.trim() ? PERSON_BESIDE : ''}
    `);
  },
};
