/*
 * Shows an Ionic date or time picker in a sheet and hands the outcome to whoever opened the modal.
 * The inputs give the starting value and the limits; `chosen` starts from them and then follows
 * the wheels. Cancel and Done both dismiss through `ModalController`, but Done alone sends the
 * value, together with the `TIME_CHOSEN` role.
 */
import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { ModalController } from '../../core/overlays/modal-controller';
import { activeLanguage } from '../../core/text/active-language';
import { PageAction } from '../page-action/page-action';
import { SheetComponent } from '../sheet/sheet.component';

/**
 * The dismissal role by which an opener can tell a choice from a cancel, which passes neither data
 * nor a role.
 */
export const TIME_CHOSEN = 'chosen';

/** Wheels for a time of day, or a calendar. Only "Done" takes what they show. */
@Component({
  selector: 'pxa-datetime-sheet',
  imports: [IonDatetime, SheetComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet hideCloseButton [sheetTitle]="sheetTitle()" [actions]="actions">
      <ion-datetime
        size="cover"
        [presentation]="presentation()"
        [preferWheel]="preferWheel()"
        [hourCycle]="hourCycle()"
        [minuteValues]="$any(minuteValues())"
        [locale]="language()"
        [min]="min()"
        [max]="max()"
        [value]="chosen()"
        (ionChange)="take($event.detail.value)"
      />
    </pxa-sheet>
  `,
  styles: `
    ion-datetime {
      --background: var(--orvo_sys_color_surface);
      max-width: 26rem;
      margin-inline: auto;
    }
  `,
})
export class DatetimeSheetComponent {
  private readonly modals = inject(ModalController);
  protected readonly language = activeLanguage();

  readonly sheetTitle = input('');
  readonly value = input<string>();
  readonly min = input<string>();
  readonly max = input<string>();
  readonly presentation = input<'time' | 'date'>('time');
  readonly preferWheel = input(false);
  readonly hourCycle = input<'h12' | 'h23'>('h12');
  readonly minuteValues = input<string | readonly number[]>();

  /** A value outside the limits begins at the nearer one. */
  protected readonly chosen = linkedSignal(() => {
    // Runs anew when value, min or max changes, and then drops what the wheels had set. The limits
    // are compared as text, so all three must share one ISO form: with a min of
    // 2024-03-18T14:00:00, a value of 2024-03-18T13:30:00 begins at the min.
    const [value, min, max] = [this.value() ?? '', this.min(), this.max()];
    if (min && value < min) return min;
    return max && value > max ? max : value;
  });
  protected readonly actions: readonly PageAction[] = [
    {
      label: { translationKey: 'mobile.common.cancel' },
      daKey: 'datetime-cancel',
      isPrimary: true,
      handler: () => void this.modals.dismiss(),
    },
    {
      label: { translationKey: 'mobile.common.done' },
      daKey: 'datetime-done',
      isPrimary: true,
      // Reads `chosen` at the moment of the press, so untouched wheels send the value they began
      // with, already held within the limits.
      handler: () => void this.modals.dismiss(this.chosen(), TIME_CHOSEN),
    },
  ];

  protected take(value: string | string[] | null | undefined): void {
    // A list, null or undefined is passed over, and the last single value stays chosen.
    if (typeof value === 'string') this.chosen.set(value);
  }
}
