import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { InterpolationValues } from '../../performance/performance.model';
import { PerformancePipesModule } from '../../performance/performance.pipes';
import { PromptWithResponses } from './feedback-response-details.service';

@Component({
  selector: 'pxa-feedback-response-details-prompt-header',
  imports: [PerformancePipesModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h3 data-automation="feedback-prompt">
      {{ questionNumber() }}.
      {{ promptWithResponses().prompt.content | performanceInterpolation: interpolationValues() }}
    </h3>
  `,
  styleUrl: '../shared/question.css',
})
export class FeedbackResponseDetailsPromptHeaderComponent {
  readonly questionNumber = input(1);
  readonly promptWithResponses = input.required<PromptWithResponses>();
  readonly interpolationValues = input<InterpolationValues>();
}
