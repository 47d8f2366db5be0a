/*
 * Turns the text of a question or option into what the user reads, and draws the label of a
 * question with it. The pipe translates texts that have the shape of a key and returns others
 * unchanged; the label adds a mark to questions that are not optional.
 */
import {
  ChangeDetectionStrategy,
  Component,
  Pipe,
  PipeTransform,
  booleanAttribute,
  inject,
  input,
} from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { Question } from './workforce-continuity.model';

/**
 * Has to match the whole text: "mobile.people.safety.howAreYou" is a key, while "mobile" alone, or
 * a sentence with spaces, is not.
 */
const KEY = /^(?:mobile|pellix)(?:\.\w+)+$/;

/** A check-in asks in the app's own words, named by their key, or in those of the company. */
@Pipe({ name: 'pxaCheckInText', pure: false })
export class CheckInTextPipe implements PipeTransform {
  private readonly texts = inject(ShownTexts);

  /**
   * Runs on each check of the view because the pipe is impure, which lets a changed translation
   * show although the key is the same. Keep it cheap.
   */
  transform(text: string): string {
    return KEY.test(text) ? this.texts.translate(text) : text;
  }
}

@Component({
  selector: 'wfc-question-label',
  imports: [CheckInTextPipe, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-label [attr.position]="position()" [class.group]="!defaultStyle()" [class.with-margin]="addMargin()">
      {{ question().text | pxaCheckInText }}
      @if (!question().optional) {
        <pxa-required-mark />
      }
    </orvo-label>
  `,
  styles: `
    orvo-label {
      white-space: normal;
    }
    .group {
      font-size: 1rem;
    }
    .with-margin {
      display: block;
      margin-bottom: 12px;
    }
  `,
})
export class QuestionLabelComponent {
  readonly question = input.required<Question>();
  readonly position = input('floating');
  /**
   * With booleanAttribute the bare attribute is enough to switch this on, as the widgets do with
   * addMargin. While it is off, the label gets the group style.
   */
  readonly defaultStyle = input(false, { transform: booleanAttribute });
  readonly addMargin = input(false, { transform: booleanAttribute });
}
