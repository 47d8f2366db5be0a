import { FeedbackCardCarouselComponent } from '../home/feedback-card-carousel.component';
import { FeedbackCardComponent } from '../home/feedback-card.component';
import { LongTextComponent } from './long-text.component';
import { RatingQuestionComponent } from './rating-question.component';

export const FeedbackWidgetsModule = [
  FeedbackCardCarouselComponent,
  FeedbackCardComponent,
  LongTextComponent,
  RatingQuestionComponent,
] as const;
