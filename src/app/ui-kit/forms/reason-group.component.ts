/*
 * Renders a reason select, a text area with a character count and a date field, all bound by name
 * to a group that the parent builds and owns. The values stay in that group; a change of the date
 * is also emitted for parents that must react to it. The list of reasons comes in as a stream,
 * which a computed wraps into the configuration of the select.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Observable, map, of } from 'rxjs';
import { CalendarDay } from '../../core/dates/time-kinds';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { TextValueAccessor } from '../../elements/text-value-accessor';
import { OrvoInputContainer } from '../../../ds/orvo-input-container';
import { OrvoLabel } from '../../../ds/orvo-label';
import { OrvoTextarea } from '../../../ds/orvo-textarea';
import { DateLike } from '../date-input/date-field';
import { DateInputComponent } from '../date-input/date-input.component';
import { fixedOptions } from '../selector/fixed-options';
import { OptionSelectorMode, SelectorConfig } from '../selector/selector.model';
import { SelectComponent } from '../selector/select.component';
import { FormItemComponent } from './form-item.component';

/** Why something about a person changes, and from when on. The group holds the reason's code. */
@Component({
  selector: 'pxa-reason-group',
  imports: [
    DateInputComponent,
    FormItemComponent,
    OrvoInputContainer,
    OrvoLabel,
    OrvoTextarea,
    ReactiveFormsModule,
    SelectComponent,
    TextValueAccessor,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [formGroup]="reasonForm()">
      <pxa-form-item>
        <pxa-select formControlName="reason" required [label]="'pellix.Reason' | transloco" [config]="reasons()" />
      </pxa-form-item>
      <pxa-form-item>
        <orvo-input-container block noBottomMargin>
          <orvo-label>{{ 'pellix.Comments' | transloco }}</orvo-label>
          <orvo-textarea formControlName="comments" [maxlength]="commentMaxLength()" />
        </orvo-input-container>
        <p>{{ reasonForm().value.comments?.length ?? 0 }} / {{ commentMaxLength() }}</p>
      </pxa-form-item>
      <pxa-form-item>
        <pxa-date-input
          formControlName="effectiveDate"
          [label]="'pellix.EffectiveDate' | transloco"
          [defaultToPickableStartDate]="defaultToPickableStartDate()"
          [pickableStartDate]="pickableStartDate()"
          [pickableEndDate]="pickableEndDate()"
          (dateChange)="selectedEffectiveDate.emit($event)"
        />
      </pxa-form-item>
    </div>
  `,
  styles: `
    div {
      display: flex;
      flex-direction: column;
      gap: 20px;
    }
    p {
      margin: 0;
      text-align: end;
    }
  `,
})
export class ReasonGroupComponent {
  /** With the fields `reason`, `comments` and `effectiveDate`. */
  readonly reasonForm = input.required<FormGroup>();
  /**
   * Unset, null and a stream that gives null or undefined all lead to an empty list of options.
   * Another observable rebuilds the whole configuration, so hand in the same one for as long as
   * the source is the same.
   */
  readonly reasons$ = input<Observable<readonly CodeDescription[] | null | undefined> | null>();
  /**
   * Serves both as the limit of the text area and as the second number of the count: 12 characters
   * show as 12 / 500. No validator is added to the group here.
   */
  readonly commentMaxLength = input(500);
  /**
   * The bare attribute counts as true, and the text "false" as false.
   */
  readonly defaultToPickableStartDate = input(false, { transform: booleanAttribute });
  readonly pickableStartDate = input<DateLike>();
  readonly pickableEndDate = input<DateLike>();
  /** After the field holds it. */
  readonly selectedEffectiveDate = output<CalendarDay | null>();

  /**
   * Of the inputs it reads only the stream, so a new date limit doesn't rebuild the options. The
   * code becomes the value that the control holds. An empty description falls back to the code,
   * which is why this uses || and not ??: code A1 with an empty description is shown as A1.
   */
  protected readonly reasons = computed((): SelectorConfig => ({
    mode: OptionSelectorMode.SINGLE_SELECT,
    title: { translationKey: 'pellix.Reason' },
    useClientSearchLogic: true,
    optionsSource: fixedOptions(
      (this.reasons$() ?? of([])).pipe(
        map((reasons) =>
          (reasons ?? []).map(({ code, description }) => ({
            value: code,
            label: { value: description || code || '' },
          })),
        ),
      ),
    ),
  }));
}
