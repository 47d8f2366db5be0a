import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { ModalController } from '../../core/overlays/modal-controller';
import { activeLanguage } from '../../core/text/active-language';
import { PageAction } from '../page-action/page-action';
import { SheetComponent } from '../sheet/sheet.component';

export const DATE_CHOSEN = 'chosen';

/** A calendar in which one day is chosen. */
@Component({
  selector: 'pxa-date-sheet',
  imports: [IonDatetime, SheetComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="sheetTitle()" [actions]="actions">
      <ion-datetime
        presentation="date"
        size="cover"
        [locale]="language()"
        [min]="min()"
        [max]="max()"
        [value]="day()"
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
export class DateSheetComponent {
  private readonly modals = inject(ModalController);
  protected readonly language = activeLanguage();

  readonly sheetTitle = input('');
  readonly value = input<string | null>(null);
  /** Where the calendar opens while nothing is chosen. */
  readonly start = input<string>();
  readonly min = input<string>();
  readonly max = input<string>();

  protected readonly day = linkedSignal(() => this.value() ?? this.start());
  protected readonly actions: readonly PageAction[] = [
    {
      label: { translationKey: 'pellix.Done' },
      daKey: 'date-done',
      isPrimary: true,
      handler: () => void this.modals.dismiss(this.day(), DATE_CHOSEN),
    },
  ];

  protected take(value: string | string[] | null | undefined): void {
    if (typeof value === 'string') this.day.set(value.slice(0, 10));
  }
}
