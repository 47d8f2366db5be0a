/*
 * Builds a swap request from the user's shift, a coworker's shift and an optional comment. The
 * user may first shorten their own part, then picks a coworker and a shift in a modal, and may
 * shorten that part as well. Both parts start as the whole shift and carry their own errors, which
 * block choosing and submitting. Submitting collects the data, asks for confirmation and
 * dispatches the request through the form's change object.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { formChange } from '../../../../core/changes/form-change';
import { toLocalText } from '../../../../core/dates/clock-time';
import { clockTimeAt, now, today } from '../../../../core/dates/instant';
import { ClockTime } from '../../../../core/dates/time-kinds';
import { AlertsService } from '../../../../core/overlays/alerts.service';
import { OverlayOpener } from '../../../../core/overlays/overlay-opener.service';
import { PageAction } from '../../../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../../../ui-kit/ui-kit.module';
import { SelmoShiftSwapActions } from '../selmo-schedule.actions';
import { SelmoShift } from '../selmo-schedule.model';
import { ShiftSwapDto, shiftSwapType } from '../selmo-shift-swap.model';
import type { ChosenCoworkerShift } from './select-coworker.component';
import { SelmoShiftPartFieldsComponent } from './shift-part-fields.component';
import { ShiftPart, isWrong, swapTimeOf, wholeShift } from './shift-part';

/**
 * Limits the text area and is the second number of the counter below it.
 */
const MAX_LENGTH = 100;

/**
 * Renames start and end to the field names of the request, for the user's part and the coworker's
 * alike.
 */
const sentTimeOf = (part: ShiftPart) => {
  const { start: startTime, end: endTime } = swapTimeOf(part);
  return { startTime, endTime };
};

/** Asks a coworker to swap shifts. */
@Component({
  selector: 'selmo-shift-swap-request',
  imports: [SelmoShiftPartFieldsComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="'selmo.mob_swap_confirm_header' | transloco" [actions]="actions()">
      <pxa-section-heading [label]="'selmo.mob_swap_shift' | transloco" />
      <selmo-shift-part-fields [shift]="shift()" [showsPart]="!!selectShift()" [(part)]="part" />
      @if (selectShift(); as choice) {
        <pxa-section-heading [label]="choice.coworker.fullName" [actions]="otherCoworker()" />
        <selmo-shift-part-fields [shift]="choice.shift" [(part)]="coworkerPart" />
      } @else if (part()) {
        <pxa-section-heading [label]="'mobile.selmo.schedule.swapWith' | transloco" />
        <ul pxaRows>
          <li>
            <button
              pxaRow
              type="button"
              data-automation="choose-coworker"
              [disabled]="hasInputError()"
              (click)="chooseCoworker()"
            >
              <orvo-icon rowIcon name="people-outline" aria-hidden="true" />
              {{ 'selmo.mob_giveaway_action_text' | transloco }}
            </button>
          </li>
        </ul>
      }
      <!-- whoever leaves past the buttons is asked about what was typed and chosen -->
      <div class="comment" [attr.aria-busy]="change.isSaving() || null">
        <form [formGroup]="form">
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'selmo.pto.comment_optional' | transloco }}</orvo-label>
            <orvo-textarea rows="3" autocapitalize="sentences" formControlName="comments" [maxlength]="maxLength" />
          </orvo-input-container>
          <orvo-assistive-message
            ><orvo-label>{{ typed().length }} / {{ maxLength }}</orvo-label></orvo-assistive-message
          >
        </form>
      </div>
    </pxa-sheet>
  `,
  styles: `
    .comment {
      padding: var(--orvo_sys_space_xl) var(--orvo_sys_page_side);
    }
  `,
})
export class SelmoShiftSwapRequestComponent {
  private readonly overlays = inject(OverlayOpener);
  private readonly alerts = inject(AlertsService);

  readonly shift = input.required<SelmoShift>();

  protected readonly change = formChange();
  protected readonly maxLength = MAX_LENGTH;
  /**
   * Starts as the whole shift, is overwritten by the fields through the two-way binding, and
   * starts again if the shift changes. Null for a shift that can't be swapped, and then the button
   * for choosing a coworker isn't shown.
   */
  protected readonly part = linkedSignal(() => wholeShift(this.shift()));
  protected readonly selectShift = signal<ChosenCoworkerShift | null>(null);
  /**
   * Each new choice starts again with the whole of the coworker's shift, so times set for an
   * earlier choice don't carry over. Null before a choice, and also for a chosen shift that can't
   * be swapped.
   */
  protected readonly coworkerPart = linkedSignal(() => {
    const choice = this.selectShift();
    return choice && wholeShift(choice.shift);
  });
  private readonly comments = new FormControl('', { nonNullable: true });
  protected readonly form = new FormGroup({ comments: this.comments });
  /**
   * The control emits only on changes, so the counter needs a starting value to show 0.
   */
  protected readonly typed = toSignal(this.comments.valueChanges, { initialValue: '' });
  /**
   * A missing part isn't an error: before a coworker is chosen only the user's own times can
   * block.
   */
  protected readonly hasInputError = computed(() =>
    [this.part(), this.coworkerPart()].some((part) => part !== null && isWrong(part)),
  );

  protected readonly otherCoworker = computed((): readonly PageAction[] => {
    const [label, part] = [{ translationKey: 'mobile.selmo.schedule.changeCoworker' }, this.part()];
    // Looks only at the user's own part, since the search depends on those times. An error in the
    // coworker's times doesn't stop the user from choosing someone else.
    return [{ label, isPrimary: true, disabled: !part || isWrong(part), handler: () => this.chooseCoworker() }];
  });
  protected readonly actions = computed((): readonly PageAction[] => {
    // There is no submit button until a coworker's shift is chosen.
    if (!this.selectShift()) return [];
    const isSaving = this.change.isSaving();
    const label = { translationKey: isSaving ? 'mobile.common.saving' : 'selmo.mob_submit' };
    // Disabled while saving, so that a second tap can't send the request twice.
    const disabled = isSaving || this.hasInputError();
    return [{ label, isPrimary: true, disabled, handler: () => void this.handleSubmit() }];
  });

  protected chooseCoworker(): void {
    // Read once, so the part that was checked is the one the modal searches with.
    const part = this.part();
    if (!part || isWrong(part)) return;
    const selectedCoworkerShift = (choice: ChosenCoworkerShift) => {
      this.selectShift.set(choice);
      // The choice isn't a form control, so without this the form would still count as untouched
      // when only a coworker was picked.
      this.form.markAsDirty();
    };
    void this.overlays.openModal(async () => {
      const { SelmoShiftSwapSelectCoworkerComponent: component } = await import('./select-coworker.component');
      const componentProps = { shift: this.shift(), chosen: swapTimeOf(part), selectedCoworkerShift };
      return { component, componentProps, cssClass: 'fullscreen-modal' };
    });
  }

  protected async handleSubmit(): Promise<void> {
    // Built before the question, so what is sent is what stood in the form at the tap. If
    // something is missing the user isn't asked at all.
    const shiftSwap = this.createShiftSwapDto();
    if (!shiftSwap) return;
    const isSure = await this.alerts.ask(
      { header: 'selmo.schedule.shift_swap_acknowledgement', message: 'selmo.mob_swap_shift_note' },
      { cancel: 'selmo.mob_cancel', confirm: 'selmo.schedule.shift_swap_acknowledge' },
    );
    // A refusal sends nothing and leaves the form as it was.
    if (isSure) this.change.dispatch(SelmoShiftSwapActions.postShiftSwap({ payload: { shiftSwap } }));
  }

  private createShiftSwapDto(): ShiftSwapDto | null {
    const [part, choice, coworkerPart] = [this.part(), this.selectShift(), this.coworkerPart()];
    // The coworker's part is checked apart from the choice, because a chosen shift without times
    // or with an absence gives no part.
    if (!part || !choice || !coworkerPart) return null;
    const { empId: id, empName: name, fullName: fullname } = choice.coworker;
    // The client's date is today's day joined with the current time to the minute: a clock of
    // "14:05:33" is cut to "14:05".
    return {
      type: shiftSwapType.REQUEST,
      substitute: { name, id, fullname },
      myShift: sentTimeOf(part),
      otherShift: sentTimeOf(coworkerPart),
      comments: this.comments.value,
      clientDate: toLocalText(today(), clockTimeAt(now()).slice(0, 5) as ClockTime),
    };
  }
}
