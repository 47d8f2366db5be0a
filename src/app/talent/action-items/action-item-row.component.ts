import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { EMPTY, Subject, concatMap } from 'rxjs';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ActionItem } from './action-item.model';
import { ActionItemsService } from './action-items.service';
import { TimeDisplayService } from '../performance/time-display.service';

/** An action item that can be ticked off. The box shows what was chosen; the list follows with its next refresh. */
@Component({
  selector: 'pxa-action-item-row',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <orvo-checkbox [checked]="isTicked()" [attr.aria-label]="text()" (orvoCheckboxChanged)="markComplete($event)" />
    <div class="texts">
      <div class="title" [innerHTML]="text() | pxaSanitizeHtml: 'NO_HTML'"></div>
      @if (subtitle(); as line) {
        <div [class.overdue]="isOverdue()">{{ line }}</div>
      }
    </div>
    @if (hasMenu()) {
      <ion-button
        fill="clear"
        shape="round"
        [attr.aria-label]="('mobile.common.moreActions' | transloco) + ': ' + text()"
        (click)="menu.emit(known())"
        ><orvo-icon name="ellipsis-vertical" aria-hidden="true"
      /></ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      min-height: 3.5rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_s) var(--orvo_sys_space_s) var(--orvo_sys_space_l);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
    /* it has no text of its own */
    orvo-checkbox {
      gap: var(--orvo_sys_space_xs);
    }
    ion-button {
      --padding-start: 0;
      --padding-end: 0;
      min-width: var(--orvo_sys_touch_target);
    }
    .texts {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .title {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_row);
    }
    .overdue {
      color: var(--orvo_sys_color_important);
    }
  `,
})
export class ActionItemRowComponent {
  private readonly items = inject(ActionItemsService);
  private readonly times = inject(TimeDisplayService);
  private readonly texts = inject(ShownTexts);

  readonly item = input.required<ActionItem>();
  /** What it is, and whose. */
  readonly text = input.required<string>();
  readonly hasMenu = input(false);
  readonly lowerCaseSubtitle = input(false);
  /** Gives the item as it is now: the list may not know yet that it was ticked off. */
  readonly menu = output<ActionItem>();

  protected readonly isTicked = linkedSignal(() => !!this.item().completedAt);
  /** What the service knows: a tick that is taken back is a change, too. */
  protected readonly known = linkedSignal(() => this.item());
  protected readonly isOverdue = computed(() => !this.item().completedAt && this.times.isOverDue(this.item().dueDate));
  protected readonly subtitle = computed(() => {
    const { completedAt, dueDate } = this.item();
    if (completedAt) {
      const date = this.times.getEventTimeDiff(completedAt);
      const line = this.texts.translate('mobile.perf.feedback.completedDate', { date });
      return this.lowerCaseSubtitle() ? line.toLocaleLowerCase() : line;
    }
    if (!dueDate) return '';
    return this.texts.translate('mobile.perf.actionItems.dueDate.subtitle', {
      date: this.times.getEventTimeDiff(dueDate),
    });
  });

  private readonly choices = new Subject<boolean>();

  constructor() {
    // one after the other: the last choice must be the one that stays. A page that closes doesn't stop them.
    this.choices
      .pipe(
        concatMap((isTicked) =>
          isTicked === !!this.known().completedAt ? EMPTY : this.items.markComplete(this.known(), isTicked),
        ),
      )
      .subscribe((outcome) => {
        if (outcome.kind === 'saved') this.known.set(outcome.answer);
        else this.isTicked.set(!!this.known().completedAt);
      });
  }

  protected markComplete(event: Event): void {
    const { checked } = (event as CustomEvent<{ checked: boolean }>).detail;
    this.isTicked.set(checked);
    this.choices.next(checked);
  }
}
