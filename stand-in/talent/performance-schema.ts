import { buildSchema } from 'graphql';
import { feedbackSchema } from './feedback-schema';

/** What the performance service can be asked. A question that doesn't fit is refused, as it would be there. */
export const performanceSchema = buildSchema(`
  type PersonName { firstName: String lastName: String preferredName: String }
  type DirectoryField { email: String job_title: String }
  type CustomFields { PERCEPTION_DIRECTORY_FIELD: DirectoryField }
  type PerformancePerson {
    id: String! businessId: String name: PersonName jobTitle: String email: String customFields: CustomFields
    employment: Employment
  }
  type CustomField { customFieldType: String key: String value: String }
  type PopulationPersonResourceType {
    id: String! businessId: String name: PersonName customFieldsList: [CustomField]
  }
  input PageConfig { size: Int }
  type Position {
    id: String! supervisorPositionId: String supervisorPositionIds: [String] supervisor: PopulationPersonResourceType
    subordinates(pageConfig: PageConfig): [PopulationPersonResourceType]
  }
  type WorkRole { id: String! positionId: String position: Position }
  type Employment { id: String! workRoles: [WorkRole] }
  type UserPermissions { id: String! permissions: [String] }
  type PermissionsByUserIds { permissionsList: [UserPermissions] }
  type ContinuousPerformanceConfig { continuousPerformanceEnabled: Boolean }
  type ToxicWordsConfig { warnEnabled: Boolean blockEnabled: Boolean }
  type TenantConfig {
    continuousPerformanceConfig: ContinuousPerformanceConfig toxicWordsConfig: ToxicWordsConfig
  }
  type PageInfo { number: Int! size: Int! totalElements: Int! totalPages: Int! }
  type ListedPerson {
    uuid: String! name: String first_name: String last_name: String preferred_name: String job_title: String
    email: String
  }
  type View { viewer: String viewedAt: String hasViewedLatest: Boolean }

  type CheckInSchedule { startAt: String endAt: String }
  type CheckInTopic { title: String notes: String }
  type CheckInErasure { type: Int category: String }
  type CheckIn {
    id: String! applicationId: String businessId: String createdAt: String createdBy: String updatedAt: String
    updatedBy: String participants: [String] schedule: CheckInSchedule title: String templateId: String
    topics: [CheckInTopic] views: [View] erasure: CheckInErasure
  }
  type CheckInList { checkInList: [CheckIn] people: [ListedPerson] activeCheckinLocks: [String] }
  type CheckInPage { _embedded: CheckInList page: PageInfo }
  type CheckInLock { id: String available: Boolean lockUntil: String }
  type CheckInSaveResult { id: String! available: Boolean lockUntil: String createdAt: String updatedAt: String }
  type Deleted { id: String }
  type Sent { messageId: String }
  input CheckInScheduleInput { startAt: String! endAt: String }
  input CheckInTopicInput { title: String notes: String }

  type ActionItem {
    id: String! applicationId: String assignee: String businessId: String completedAt: String createdAt: String
    createdBy: String dueDate: String subject: String title: String updatedAt: String updatedBy: String views: [View]
  }
  type ActionItemList { actionItemList: [ActionItem] people: [ListedPerson] }
  type ActionItemPage { _embedded: ActionItemList page: PageInfo }
  type PersonPage { people: [PerformancePerson] page: PageInfo }

  type Query {
    currentUser: PerformancePerson
    userByEeidAndCoid(eeid: String!, coid: String!): PerformancePerson
    performancePersonById(id: String!): PerformancePerson
    searchPerformancePersons(query: String!, feature: String!, permission: String!, page: Int, size: Int): PersonPage
    permissionsByUserIds(userUuids: [String]!): PermissionsByUserIds
    getTenantConfig(id: String!): TenantConfig
    checkIn(id: String!): CheckIn
    checkIns(participant: String, page: Int, size: Int, sort: String): CheckInPage
    myCheckIns(viewType: String!): CheckInPage
    getCheckinLock(checkinId: String!): CheckInLock
    actionItems(
      assignee: String assigneeOrSubject: String subject: String dueDateIsAtOrAfter: String
      dueDateIsAtOrBefore: String dueDateIsBefore: String completed: Boolean includeNoDueDate: Boolean page: Int
      size: Int sort: String
    ): ActionItemPage
  }

  type Mutation {
    createCheckInV2(
      title: String templateId: String participants: [String] schedule: CheckInScheduleInput!
      topics: [CheckInTopicInput]
    ): CheckInSaveResult
    updateCheckInV2(
      id: String! title: String participants: [String] schedule: CheckInScheduleInput! topics: [CheckInTopicInput]
      updatedAtOrBefore: String!
    ): CheckInSaveResult
    deleteCheckIn(id: String!): Deleted
    updateCheckinLock(checkinId: String!): CheckInLock
    deleteCheckinLock(checkinId: String!): Deleted
    checkInsEmail(subjectId: String, note: String, id: String!): Sent
    createActionItem(title: String!, assignee: String!, subject: String!, dueDate: String): ActionItem
    updateActionItem(
      id: String! title: String! assignee: String! subject: String! dueDate: String completedAt: String
    ): ActionItem
    deleteActionItem(id: String!, delete: Boolean!): Deleted
  }
  ${feedbackSchema}
`);
