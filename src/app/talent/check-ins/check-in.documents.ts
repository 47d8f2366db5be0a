import { gql } from 'apollo-angular';
import { CheckIn, CheckInChange, CheckInLock, CheckInPage, CheckInSaveResult } from './check-in.model';

/** All lists read the same fields: they share what the client remembers of a check-in. */
const LIST = gql`
  fragment checkInPage on CheckInPage {
    _embedded {
      checkInList {
        applicationId
        businessId
        createdAt
        createdBy
        erasure {
          type
          category
        }
        id
        participants
        schedule {
          endAt
          startAt
        }
        templateId
        title
        topics {
          title
          notes
        }
        updatedAt
        updatedBy
      }
      people {
        first_name
        last_name
        name
        preferred_name
        uuid
      }
      activeCheckinLocks
    }
    page {
      number
      size
      totalElements
      totalPages
    }
  }
`;

export interface CheckInsVariables {
  readonly participant: string;
  readonly page?: number;
  readonly size?: number;
  readonly sort?: string;
}
export interface CheckInsData {
  readonly checkIns?: CheckInPage | null;
}
export const CHECK_INS = gql<CheckInsData, CheckInsVariables>`
  query checkIns($participant: String, $page: Int, $size: Int, $sort: String) {
    checkIns(participant: $participant, page: $page, size: $size, sort: $sort) {
      ...checkInPage
    }
  }
  ${LIST}
`;

/** One check-in with each person, of those that the user stands in this relation to. */
export interface MyCheckInsData {
  readonly myCheckIns?: CheckInPage | null;
}
export interface MyCheckInsVariables {
  readonly viewType: string;
}
export const MY_CHECK_INS = gql<MyCheckInsData, MyCheckInsVariables>`
  query myCheckIns($viewType: String!) {
    myCheckIns(viewType: $viewType) {
      ...checkInPage
    }
  }
  ${LIST}
`;

export const CHECK_IN = gql<{ checkIn: CheckIn }, { id: string }>`
  query checkIn($id: String!) {
    checkIn(id: $id) {
      applicationId
      businessId
      createdAt
      createdBy
      id
      participants
      schedule {
        endAt
        startAt
      }
      title
      topics {
        title
        notes
      }
      updatedAt
      updatedBy
      views {
        hasViewedLatest
        viewedAt
        viewer
      }
    }
  }
`;

export const CREATE_CHECK_IN = gql<{ createCheckInV2: CheckInSaveResult }, CheckInChange>`
  mutation createCheckInV2(
    $title: String
    $templateId: String
    $participants: [String]
    $schedule: CheckInScheduleInput!
    $topics: [CheckInTopicInput]
  ) {
    createCheckInV2(
      title: $title
      templateId: $templateId
      participants: $participants
      schedule: $schedule
      topics: $topics
    ) {
      id
      lockUntil
      createdAt
      updatedAt
      available
    }
  }
`;

export const UPDATE_CHECK_IN = gql<{ updateCheckInV2: CheckInSaveResult }, CheckInChange>`
  mutation updateCheckInV2(
    $id: String!
    $title: String
    $participants: [String]
    $schedule: CheckInScheduleInput!
    $topics: [CheckInTopicInput]
    $updatedAtOrBefore: String!
  ) {
    updateCheckInV2(
      id: $id
      title: $title
      participants: $participants
      schedule: $schedule
      topics: $topics
      updatedAtOrBefore: $updatedAtOrBefore
    ) {
      id
      available
      lockUntil
      createdAt
      updatedAt
    }
  }
`;

export const DELETE_CHECK_IN = gql<{ deleteCheckIn?: { id: string } | null }, { id: string }>`
  mutation deleteCheckIn($id: String!) {
    deleteCheckIn(id: $id) {
      id
    }
  }
`;

export const GET_LOCK = gql<{ getCheckinLock?: CheckInLock | null }, { checkinId: string }>`
  query getCheckinLock($checkinId: String!) {
    getCheckinLock(checkinId: $checkinId) {
      available
      lockUntil
    }
  }
`;

export const UPDATE_LOCK = gql<{ updateCheckinLock?: CheckInLock | null }, { checkinId: string }>`
  mutation updateCheckinLock($checkinId: String!) {
    updateCheckinLock(checkinId: $checkinId) {
      id
      available
      lockUntil
    }
  }
`;

export const DELETE_LOCK = gql<{ deleteCheckinLock?: { id: string } | null }, { checkinId: string }>`
  mutation deleteCheckinLock($checkinId: String!) {
    deleteCheckinLock(checkinId: $checkinId) {
      id
    }
  }
`;

export const EMAIL_NOTES = gql<
  { checkInsEmail?: { messageId: string } | null },
  { subjectId: string; note: string; id: string }
>`
  mutation checkInsEmail($subjectId: String, $note: String, $id: String!) {
    checkInsEmail(subjectId: $subjectId, note: $note, id: $id) {
      messageId
    }
  }
`;
