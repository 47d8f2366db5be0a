/*
 * Offers the suggested spellings of a name as radio buttons, with an own spelling as the last
 * choice, and writes the answer into a form group that the parent hands in. A new name or stored
 * spelling starts a new lookup; when it ends, the stored spelling is put back into the group
 * before the list appears. What the template shows of the own spelling, its length and errors, is
 * derived from that group's events, so the answer itself lives in the group alone.
 */
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { rxResource, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { from, map, startWith, switchMap, tap, merge } from 'rxjs';
import { RadioValueAccessor } from '../../elements/radio-value-accessor';
import { TextValueAccessor } from '../../elements/text-value-accessor';
import { ListSpinnerComponent } from '../../ui-kit/list/list-spinner.component';
import { OrvoAssistiveMessage } from '../../../ds/orvo-assistive-message';
import { OrvoDivider } from '../../../ds/orvo-divider';
import { OrvoInputContainer } from '../../../ds/orvo-input-container';
import { OrvoLabel } from '../../../ds/orvo-label';
import { OrvoRadioButton } from '../../../ds/orvo-radio-button';
import { OrvoRadioGroup } from '../../../ds/orvo-radio-group';
import { OrvoTextarea } from '../../../ds/orvo-textarea';
import { CUSTOM_SELECTION, SPELLING_ERRORS, SpellingGroup, namePronunciationConstants } from './pronunciation-form';
import { PronouncingDictionary } from './pronouncing-dictionary.service';

/** How one name is spelled as it is spoken: one of the suggestions, or a spelling of the user's own. */
@Component({
  selector: 'pxa-phonetic-spelling',
  imports: [
    ListSpinnerComponent,
    OrvoAssistiveMessage,
    OrvoDivider,
    OrvoInputContainer,
    OrvoLabel,
    OrvoRadioButton,
    OrvoRadioGroup,
    OrvoTextarea,
    RadioValueAccessor,
    ReactiveFormsModule,
    TextValueAccessor,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = group().controls;
    @if (suggestions.hasValue()) {
      <orvo-radio-group fullWidth [formControl]="fields.chosen" [label]="name() || label()">
        @for (option of suggestions.value(); track option) {
          <orvo-radio-button [id]="idPrefix() + option" [value]="option">{{ option }}</orvo-radio-button>
          <orvo-divider />
        }
        <orvo-radio-button [id]="idPrefix() + custom" [value]="custom">{{
          'mobile.people.namePronunciation.phoneticSpelling.custom' | transloco
        }}</orvo-radio-button>
      </orvo-radio-group>
      @if (state().isCustom) {
        <orvo-input-container block noBottomMargin>
          <orvo-label>{{ 'mobile.people.namePronunciation.phoneticSpelling.own' | transloco }}</orvo-label>
          <orvo-textarea rows="2" [error]="state().isWrong" [formControl]="fields.custom" [maxlength]="limit" />
          @for (text of state().errors; track text) {
            <orvo-assistive-message slot="message" type="error">{{ text | transloco }}</orvo-assistive-message>
          }
          <orvo-assistive-message slot="assistive">{{ state().length }}/{{ limit }}</orvo-assistive-message>
        </orvo-input-container>
      }
    } @else {
      <pxa-list-spinner rows="2" [wrapInCard]="false" />
    }
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--orvo_sys_space_xl);
    }
  `,
})
export class PhoneticSpellingComponent {
  private readonly dictionary = inject(PronouncingDictionary);

  readonly name = input.required<string>();
  /** Stands in for an empty name. */
  readonly label = input('');
  /**
   * Null, undefined and blanks alike count as nothing stored, since the value is trimmed and then
   * tested for being empty.
   */
  readonly existing = input<string | null>();
  readonly group = input.required<SpellingGroup>();
  /**
   * The button for the own spelling has the same value in each instance, so two instances on one
   * page need different prefixes to keep their element ids apart.
   */
  readonly idPrefix = input('');

  protected readonly custom = CUSTOM_SELECTION;
  /**
   * Taken from the constant that the validator uses, so the counter, the field and the rule agree.
   */
  protected readonly limit = namePronunciationConstants.phoneticNameMaxLength;

  /**
   * The dictionary answers a failed lookup with an empty list, which still counts as a value: the
   * spinner goes and the own spelling can be chosen. `choose` runs in `tap`, before the resource
   * has its value, so the radio group is first drawn with the choice already made. The group isn't
   * among the params; replacing it alone starts no lookup.
   */
  protected readonly suggestions = rxResource({
    params: () => ({ name: this.name(), existing: this.existing()?.trim() }),
    stream: ({ params: { name, existing } }) =>
      from(this.dictionary.getPronunciationSuggestions(name)).pipe(tap((options) => this.choose(existing, options))),
  });

  /** What was stored stands there again. */
  readonly isFilled = signal(false);

  /**
   * `switchMap` drops the events of a replaced group, and `startWith` reads the new one at once
   * instead of waiting for its first event.
   */
  protected readonly state = toSignal(
    toObservable(this.group).pipe(
      switchMap((group) =>
        // a group that marks its fields as touched tells of it before it does so
        merge(group.events, group.controls.custom.events).pipe(
          startWith(null),
          map(() => {
            const { chosen, custom } = group.controls;
            // A field that was neither edited nor left shows no error, so the empty one isn't
            // marked the moment it appears. A disabled control isn't invalid either, so the errors
            // go when a suggestion is chosen.
            const isChecked = custom.invalid && (custom.dirty || custom.touched);
            return {
              isCustom: chosen.value === CUSTOM_SELECTION,
              length: custom.value.length,
              isWrong: isChecked,
              errors: isChecked
                ? SPELLING_ERRORS.flatMap(({ error, text }) => (custom.hasError(error) ? text : []))
                : [],
            };
          }),
        ),
      ),
    ),
    { initialValue: { isCustom: false, length: 0, isWrong: false, errors: [] as string[] } },
  );

  /** What was stored earlier is chosen again; what isn't on offer was the user's own. */
  private choose(existing: string | undefined, options: readonly string[]): void {
    // Set before the early return, so it also becomes true when nothing was stored: it tells that
    // this step is done, not that a spelling was found.
    this.isFilled.set(true);
    if (!existing) return;
    const { chosen, custom } = this.group().controls;
    // The comparison is exact, capitals included: a stored "my-uh" doesn't match an offered
    // "MY-uh" and is treated as the user's own.
    const isOffered = options.includes(existing);
    // The text goes in before the choice. Choosing the own spelling enables the field, and it is
    // then validated with the stored text instead of as an empty one.
    if (!isOffered) custom.setValue(existing);
    chosen.setValue(isOffered ? existing : CUSTOM_SELECTION);
  }
}
