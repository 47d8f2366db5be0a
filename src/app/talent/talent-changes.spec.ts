import { inject, provideEnvironmentInitializer } from '@angular/core';
import { provideEffects } from '@ngrx/effects';
import { of } from 'rxjs';
import { TenantDataService } from '../auth/tenant/tenant-data.service';
import { Changes } from '../core/changes/changes.service';
import { testChanges } from '../core/changes/changes.fixtures';
import { TenantIdToken } from '../core/session/session';
import { undoDelete } from './action-items/action-item.actions';
import { ActionItemEffects } from './action-items/action-item.effects';
import { ACTION_ITEMS } from './action-items/action-item.model';
import { ActionItemsService } from './action-items/action-items.service';
import { CHECK_INS } from './check-ins/check-in.documents';
import { CheckinSaves } from './check-ins/checkin-saves';
import { CheckinsService } from './check-ins/checkins.service';
import { FeedbackRequestUpdateStatus } from './feedback/shared/feedback.codes';
import { FEEDBACK_ATTENTION, FEEDBACK_TOPICS } from './feedback/shared/feedback.documents';
import { PerformanceFeedbackService } from './feedback/shared/performance-feedback.service';
import { LiveQuery } from './performance/live-query';

const answer = { id: 'F1', requestId: 'R1', status: FeedbackRequestUpdateStatus.SUBMITTED, responses: [] };
const request = {
  topicId: 'T1',
  authors: ['P2'],
  entityType: 'PERSON',
  entityId: 'P1',
  startDate: '2024-03-18',
  dueDate: '2024-03-25',
  context: {},
};
const reads = {
  feedbackTopics: { data: { feedbackTopics: null } },
  feedbackAttention: { data: { feedbackAttention: null } },
  actionItems: { data: { actionItems: null } },
  checkIns: { data: { checkIns: null } },
};
const meeting = { title: 'Stock', participants: ['P1', 'P2'], schedule: {}, topics: [] };
const item = { id: 'A1', title: 'Call the supplier', assignee: 'P1', subject: 'P2', dueDate: null };

testChanges(
  [
    { provide: TenantDataService, useValue: { getPerformanceGatewayUrl: () => of('https://performance.example') } },
    { provide: TenantIdToken, useValue: of('tenant-1') },
    CheckinSaves,
    provideEffects(ActionItemEffects),
    // the lists on show
    provideEnvironmentInitializer(() => {
      new LiveQuery(ACTION_ITEMS, (data) => data).ask({});
      new LiveQuery(CHECK_INS, (data) => data).ask({ participant: 'P2' });
      new LiveQuery(FEEDBACK_TOPICS, (data) => data).ask({});
      new LiveQuery(FEEDBACK_ATTENTION, (data) => data).ask({ page: 0, size: 5 });
    }),
  ],
  {
    'add an action item': {
      begin: () => inject(Changes).run('add', item, inject(ActionItemsService).creation(item)),
      sends: 'createActionItem',
      answer: { createActionItem: { id: 'A1' } },
      needsAnswer: true,
      reads,
      loadsAnew: ['actionItems'],
    },
    'change an action item': {
      begin: () => inject(Changes).run('change', item, inject(ActionItemsService).update(item, {})),
      sends: 'updateActionItem',
      answer: { updateActionItem: { id: 'A1' } },
      reads,
      loadsAnew: ['actionItems'],
    },
    'tick an action item': {
      begin: () => inject(ActionItemsService).markComplete(item, true),
      sends: 'updateActionItem',
      answer: { updateActionItem: { id: 'A1' } },
      isSilent: true,
      reads,
      // the row stays under the finger
      loadsAnew: [],
    },
    'ask for feedback': {
      begin: () => inject(Changes).run('ask', request, inject(PerformanceFeedbackService).creation(request)),
      sends: 'createFeedback',
      answer: { createFeedback: { id: 'F1' } },
      needsAnswer: true,
      reads,
      loadsAnew: ['feedbackTopics'],
    },
    'give feedback': {
      begin: () => inject(Changes).run('give', answer, inject(PerformanceFeedbackService).answer(answer)),
      sends: 'answerFeedbackRequest',
      answer: { answerFeedbackRequest: { id: 'R1' } },
      needsAnswer: true,
      reads,
      loadsAnew: ['feedbackAttention'],
    },
    'save a meeting': {
      begin: () => inject(CheckinSaves).save(meeting, false),
      sends: 'createCheckInV2',
      answer: { createCheckInV2: { id: 'M1' } },
      needsAnswer: true,
      isSilent: true,
      failsOnPage: true,
      reads,
      loadsAnew: ['checkIns'],
    },
    'send the notes of a meeting': {
      begin: () => inject(Changes).run('mail', 'M1', inject(CheckinsService).emailNotes('M1', 'P2', 'Thank you')),
      sends: 'checkInsEmail',
      answer: { checkInsEmail: { messageId: '1' } },
      isSilent: true,
      failsOnPage: true,
      reads,
      loadsAnew: [],
    },
    'delete a meeting': {
      begin: () => inject(Changes).run('delete', 'M1', inject(CheckinsService).deletion('M1')),
      sends: 'deleteCheckIn',
      answer: { deleteCheckIn: { id: 'M1' } },
      needsAnswer: true,
      isSilent: true,
      reads,
      loadsAnew: ['checkIns'],
    },
    'delete an action item': {
      begin: () => inject(ActionItemsService).delete('A1'),
      sends: 'deleteActionItem',
      answer: { deleteActionItem: { id: 'A1' } },
      needsAnswer: true,
      reads,
      loadsAnew: ['actionItems'],
    },
    'bring a deleted action item back': {
      begin: undoDelete({ payload: { id: 'A1' } }),
      sends: 'deleteActionItem',
      answer: { deleteActionItem: { id: 'A1' } },
      isSilent: true,
      reads,
      loadsAnew: ['actionItems'],
    },
  },
);
