import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { InterpolationValues } from '../../performance/performance.model';
import { PerformancePipesModule } from '../../performance/performance.pipes';
import { FeedbackTexts } from '../shared/feedback-texts.service';
import { FeedbackTopicPromptModel } from '../shared/feedback-topic.model';

/** The questions of a topic, as those who are asked will read them. */
@Component({
  selector: 'pxa-feedback-prompt-list',
  imports: [PerformancePipesModule, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-section-heading data-automation="prompts-header" [label]="getPromptLabel(prompts())" />
    <ul pxaRows>
      @if (anonymous()) {
        <li>
          <div pxaRow>{{ 'mobile.perf.feedback.anonymous.noNames.self' | transloco }}</div>
        </li>
      }
      @for (entry of prompts(); track entry.id) {
        <li>
          <div pxaRow>
            <span [attr.data-automation]="'prompt-list-content-' + $index"
              >{{ $index + 1 }}. {{ entry.prompt?.content | performanceInterpolation: interpolationValues() }}</span
            >
            <span rowLine [attr.data-automation]="'prompt-list-description-' + $index">{{
              entry.prompt?.responseTypeText
            }}</span>
          </div>
        </li>
      }
    </ul>
  `,
})
export class FeedbackPromptListComponent {
  private readonly texts = inject(FeedbackTexts);

  readonly anonymous = input(false);
  readonly prompts = input<readonly FeedbackTopicPromptModel[]>([]);
  readonly interpolationValues = input<InterpolationValues>();

  protected getPromptLabel(prompts: readonly FeedbackTopicPromptModel[] | null | undefined): string {
    if (!prompts?.length) return '';
    return prompts.length === 1
      ? this.texts.translate('mobile.perf.feedback.promptLabelSingular')
      : this.texts.translate('mobile.perf.feedback.promptLabelPlural', { numQuestions: prompts.length });
  }
}
