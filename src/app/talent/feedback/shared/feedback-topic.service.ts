import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { recordIn } from '../../../core/http/expected-answer';
import { PerformanceGraphQLClient } from '../../performance/performance-graphql.client';
import { FeedbackTexts } from './feedback-texts.service';
import { FeedbackTopicModel } from './feedback-topic.model';
import { FEEDBACK_TOPIC } from './feedback.documents';

@Injectable({ providedIn: 'root' })
export class FeedbackTopicService {
  private readonly client = inject(PerformanceGraphQLClient);
  private readonly texts = inject(FeedbackTexts);

  getTopicById(id: string): Observable<FeedbackTopicModel> {
    return this.client.query({ query: FEEDBACK_TOPIC, variables: { id }, fetchPolicy: 'network-only' }).pipe(
      map(({ data }) => {
        const { feedbackTopic } = recordIn(data, 'feedbackTopic');
        // an address can name any
        if (!feedbackTopic) throw Object.assign(new Error('No such topic.'), { status: 404 });
        return new FeedbackTopicModel(feedbackTopic, this.texts);
      }),
    );
  }
}
