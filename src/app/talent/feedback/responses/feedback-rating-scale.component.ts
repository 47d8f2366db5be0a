/*
 * Shows the answers to one rating question in one of three ways. Without answers there is a
 * notice; below the number needed for an average each answer has its own row; from that number on
 * a bar with the average comes first, and the rows follow on demand. The figures come from
 * averageRating, which counts from 0, and the template adds 1 where it prints them. Whether the
 * rows are open is up to the parent.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { formatDecimal } from '../../../core/numbers/number-formatter';
import { roundHalfUp } from '../../../core/numbers/rounding';
import { activeLanguage } from '../../../core/text/active-language';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { InterpolationValues } from '../../performance/performance.model';
import { FeedbackResponseDetailsService, PromptWithResponses } from './feedback-response-details.service';
import { averageRating } from './average-rating';
import { FeedbackResponseDetailsPromptHeaderComponent } from './response-details-prompt-header.component';

/** How people have rated: each of a few, the average of more. */
@Component({
  selector: 'pxa-feedback-rating-scale',
  imports: [FeedbackResponseDetailsPromptHeaderComponent, IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-feedback-response-details-prompt-header
      [questionNumber]="questionNumber()"
      [promptWithResponses]="promptWithResponses()"
      [interpolationValues]="interpolationValues()"
    />
    @if (promptWithResponses().responses.length === 0) {
      <p class="nothing">
        <orvo-icon name="warning" aria-hidden="true" />
        {{ 'mobile.perf.feedback.noResponses.ratingScale' | transloco }}
      </p>
    } @else {
      @if (rating().isShown) {
        <p class="average">{{ rating().avgVerbatimText }}</p>
        <div class="bar"><div data-automation="average-bar" [style.width.%]="rating().gradient"></div></div>
        <p class="marker" data-automation="average-rating" [style.margin-inline-end]="rating().avgIndicatorMargin">
          {{ decimal(rating().avgRating + 1) }} / {{ decimal(rating().maxRating + 1) }}
          {{ 'mobile.common.avg' | transloco }}
        </p>
        <ion-button
          fill="clear"
          shape="round"
          data-automation="toggle-details"
          [attr.aria-expanded]="showDetails()"
          (click)="toggleDetails.emit()"
          >{{ (showDetails() ? 'mobile.common.hideDetails' : 'mobile.common.showDetails') | transloco }}</ion-button
        >
      }
      @if (!rating().isShown || showDetails()) {
        <div class="labels" aria-hidden="true">
          @for (label of rating().ratingScale; track $index) {
            <span>{{ label }}</span>
          }
        </div>
        @for (answer of promptWithResponses().responses; track $index) {
          <p class="author" [attr.data-automation]="'person-name-' + $index">
            {{ details.getAuthorNameForResponse(promptWithResponses(), $index) }}
          </p>
          <p class="chosen" aria-hidden="true">
            {{ rating().ratingScale[answer.promptResponse.selectionIndex ?? -1] }}
          </p>
          <div
            class="points"
            role="img"
            [attr.data-automation]="'person-rating-' + $index"
            [attr.aria-label]="rating().ratingScale[answer.promptResponse.selectionIndex ?? -1]"
          >
            @for (label of rating().ratingScale; track $index) {
              <span [class.filled]="$index <= (answer.promptResponse.selectionIndex ?? -1)"></span>
            }
          </div>
        }
      }
    }
  `,
  styleUrl: './response-card.css',
  styles: `
    :host {
      container-type: inline-size;
    }
    .average {
      font: var(--orvo_sys_type_title);
    }
    .bar {
      overflow: hidden;
      height: 0.75rem;
      margin-top: var(--orvo_sys_space_s);
      border-radius: 0.375rem;
      background: var(--orvo_sys_color_surface_sunken);
    }
    .bar div {
      height: 100%;
      border-radius: inherit;
      background: var(--orvo_sys_color_focus);
    }
    .marker {
      white-space: nowrap;
      text-align: end;
      font: var(--orvo_sys_type_small);
      font-variant-numeric: tabular-nums;
    }
    ion-button {
      margin-inline-start: calc(-1 * var(--orvo_sys_space_m));
    }
    .labels,
    .points {
      display: flex;
    }
    .labels {
      margin-top: var(--orvo_sys_space_m);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_caption);
    }
    .labels span,
    .points span {
      flex: 1 1 0;
      min-width: 0;
      padding-inline-end: 0.25rem;
      hyphens: auto;
      overflow-wrap: anywhere;
    }
    .chosen {
      display: none;
    }
    /* no room for all names of the scale: each answer says its own */
    @container (width < 23rem) {
      .labels {
        display: none;
      }
      .chosen {
        display: block;
      }
      /* below its bar, not below the end of it */
      .marker {
        margin-inline-end: 0 !important;
        white-space: normal;
      }
    }
    .points {
      gap: 0.25rem;
      margin-top: var(--orvo_sys_space_xs);
    }
    .points span {
      box-sizing: border-box;
      height: 0.75rem;
      padding: 0;
      border: 1px solid var(--orvo_sys_color_control_border);
      border-radius: 0.375rem;
    }
    .points .filled {
      border-color: var(--orvo_sys_color_focus);
      background: var(--orvo_sys_color_focus);
    }
    @media (forced-colors: active) {
      .bar div,
      .points .filled {
        background: Highlight;
      }
    }
  `,
})
export class FeedbackRatingScaleComponent {
  /**
   * Gives the name for a row. It is asked with the index of the answer, so the rows must keep the
   * order of the responses.
   */
  protected readonly details = inject(FeedbackResponseDetailsService);
  /**
   * Read at each formatting and not once, so that the numbers follow a change of language.
   */
  private readonly language = activeLanguage();

  readonly promptWithResponses = input.required<PromptWithResponses>();
  /**
   * Only handed on to the header, like the interpolation values: neither has a part in the rating.
   */
  readonly questionNumber = input(1);
  readonly interpolationValues = input<InterpolationValues>();
  /**
   * Has an effect only once there is an average: with fewer answers the rows are shown whatever it
   * says, and there is no button to hide them.
   */
  readonly showDetails = input(false);
  /**
   * The click changes nothing here. Unless the parent answers by flipping showDetails, the rows
   * and the button's label stay as they are.
   */
  readonly toggleDetails = output();

  /**
   * With a scale of 5 labels and the choices 2, 3, 2 and 3, the average is 2.5 of at most 4. The
   * bar is 62.5% wide, the marker's end margin is 37.5% plus 0.5rem, the label is the one at place
   * 3, and the marker reads 3.5 of 5. If all four choose place 0, the average is 0 but the bar
   * still gets 20%. In the rows a choice of 2 fills three points, while a missing one is read as
   * -1: no point is filled and no label is found.
   */
  protected readonly rating = computed(() => averageRating(this.promptWithResponses()));

  /**
   * Rounds before it formats, so the formatter gets a value with one decimal place at most and has
   * no half left to decide on. The choices 2, 2, 2 and 3 average 2.25; the template passes 3.25,
   * which becomes 3.3. The top of the scale goes through the same method, so both numbers of the
   * marker are written alike.
   */
  protected decimal(value: number): string {
    return formatDecimal(roundHalfUp(value, 1), this.language(), 1);
  }
}
