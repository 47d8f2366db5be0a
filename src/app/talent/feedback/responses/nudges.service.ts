import { Injectable, inject } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { Changes } from '../../../core/changes/changes.service';
import { Refusal } from '../../../core/http/retry-with-backoff';
import { AlertsService } from '../../../core/overlays/alerts.service';
import { CurrentPerson } from '../../performance/performance-user.service';
import { firstNameOf, fullNameOf } from '../../performance/performance.model';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackType } from '../shared/feedback.codes';
import { FeedbackModel, FeedbackRequestModel } from '../shared/feedback.model';
import { NudgeNotificationService } from './nudge-notification.service';

type Requests = readonly FeedbackRequestModel[];
const noNote = { of: '', note: '' };

/** Asks what to write to those who haven't answered, and sends it. For the page that names them. */
@Injectable()
export class Nudges {
  private readonly notifications = inject(NudgeNotificationService);
  private readonly alerts = inject(AlertsService);
  private readonly changes = inject(Changes);
  private readonly texts = inject(FeedbackTexts);
  /** What was written to people who couldn't all be nudged. */
  private unsent = noNote;

  async onNudge(feedback: FeedbackModel, requests: Requests, currentUser: CurrentPerson): Promise<void> {
    if (requests.length === 0) return;
    const note = await this.askForNote(feedback, requests);
    if (note === undefined) return;
    const sent$ = feedback.isAnonymous
      ? () => forkJoin([this.notifications.sendAnonymousNudgeNotification(feedback.feedbackId)])
      : () => forkJoin(requests.map((request) => this.sendNudgeNotification(request, note, currentUser)));
    this.unsent = { of: idsOf(requests), note };
    this.changes
      .run('Feedback: nudge', [feedback.feedbackId, idsOf(requests), note], {
        send: () =>
          sent$().pipe(
            map((answers) => {
              if (answers.includes(null)) throw new Refusal('A nudge was not sent.');
            }),
          ),
        saved: { value: this.buildNudgeToastMessage(feedback, requests) },
        refused: 'mobile.perf.feedback.nudge.error',
        lookAt: 'mobile.perf.feedback.myFeedbackRequestTitle',
        loadAnew: () => undefined,
      })
      .subscribe(({ kind }) => {
        if (kind === 'saved') this.unsent = noNote;
      });
  }

  /** Undefined: the user has thought again. Nobody writes to people who answer anonymously. */
  private async askForNote(feedback: FeedbackModel, requests: Requests): Promise<string | undefined> {
    const answers = { cancel: 'mobile.common.cancel', confirm: 'mobile.perf.feedback.nudge' };
    const [header, values] = this.headerOf(feedback, requests);
    if (feedback.isAnonymous) return (await this.alerts.ask({ header, message: '', values }, answers)) ? '' : undefined;
    const usual = this.getNudgeDefaultMessage(feedback);
    const message = 'mobile.perf.feedback.header.note';
    const typedBefore = this.unsent.of === idsOf(requests) ? this.unsent.note : usual;
    const typed = await this.alerts.askForText({ header, message, values }, answers, undefined, typedBefore);
    return typed === undefined ? undefined : typed.trim() || usual;
  }

  private headerOf({ isAnonymous }: FeedbackModel, requests: Requests): [key: string, values: Record<string, string>] {
    if (requests.length > 1) return ['mobile.perf.feedback.nudge.multiple', { number: String(requests.length) }];
    if (isAnonymous) return ['mobile.perf.feedback.nudge.single.anonymous', {}];
    return ['mobile.perf.feedback.nudge.single', { name: firstNameOf(requests[0]?.author) }];
  }

  private buildNudgeToastMessage({ isAnonymous }: FeedbackModel, requests: Requests): string {
    const number = requests.length;
    if (number > 1) return this.texts.translate('mobile.perf.feedback.nudge.success.multiple', { number });
    return isAnonymous
      ? this.texts.translate('mobile.perf.feedback.nudge.success.single.anonymous', { number })
      : this.texts.translate('mobile.perf.feedback.nudge.success.single', { name: fullNameOf(requests[0]?.author) });
  }

  private getNudgeDefaultMessage(feedback: FeedbackModel): string {
    const { skillName, projectName } = feedback.context;
    const dueDate = feedback.dueDate();
    switch (feedback.topicVersion?.type) {
      case FeedbackType.SKILL_FEEDBACK_FIRST_PERSON:
        return this.texts.translate('mobile.perf.feedback.reminder.placeholder.skills', { skillName, dueDate });
      case FeedbackType.PROJECT_ASSESSMENT_FIRST_PERSON:
        return this.texts.translate('mobile.perf.feedback.reminder.placeholder.project', { projectName, dueDate });
      default:
        return this.texts.translate('mobile.perf.feedback.reminder.placeholder.general', { dueDate });
    }
  }

  private sendNudgeNotification({ requestId, author }: FeedbackRequestModel, note: string, currentUser: CurrentPerson) {
    return this.notifications.sendNudgeNotification({
      recipientEmail: author?.customFields?.PERCEPTION_DIRECTORY_FIELD?.email ?? undefined,
      recipientId: author?.id ?? '',
      note,
      senderFullName: fullNameOf(currentUser),
      // the service puts in its own address
      buttonURL: `\${host}/performance/feedback-response/${requestId}?t=${currentUser.businessId ?? ''}`,
    });
  }
}

const idsOf = (requests: Requests): string => requests.map(({ requestId }) => requestId).join();
