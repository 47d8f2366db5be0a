import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { AppBarActionService } from '../app-bar/app-bar-action.service';
import { PageAction } from '../page-action/page-action';
import { MoreActions } from '../popover/more-actions.service';

/** The header line above a section: its label, its main action as a button, the others behind a more button. */
@Component({
  selector: 'pxa-section-heading',
  imports: [IonButton, IonLabel, IonListHeader, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-list-header>
      <div class="line">
        <ion-label role="heading" aria-level="2">{{ label() }}</ion-label>
        @if (primaryAction(); as action) {
          <ion-button
            fill="clear"
            shape="round"
            [attr.aria-label]="bar.nameOf(action) || null"
            [attr.data-automation]="action.daKey"
            [disabled]="!!action.disabled"
            (click)="action.handler?.()"
          >
            @if (action.icon; as icon) {
              <orvo-icon aria-hidden="true" [name]="icon" [class.beside-text]="bar.textOf(action)" />
            }
            {{ bar.textOf(action) }}
          </ion-button>
        }
        @if (secondaryActions().length > 0) {
          <ion-button
            fill="clear"
            shape="round"
            [attr.aria-label]="'mobile.common.moreActions' | transloco"
            (click)="showActions($event)"
          >
            <orvo-icon name="ellipsis-vertical" aria-hidden="true" />
          </ion-button>
        }
      </div>
    </ion-list-header>
  `,
  styles: `
    /* closer to its cards than these are to each other */
    :host {
      display: block;
      margin-bottom: calc(-1 * var(--orvo_sys_space_s));
    }
    ion-list-header {
      --color: var(--orvo_sys_color_text_highEmphasis_onLight);
      align-items: center;
      /* the focus ring around an action is taller than the line, and lies over the cards */
      overflow: visible;
      min-height: var(--orvo_sys_touch_target);
      padding-inline-start: var(--orvo_sys_page_side);
      font: var(--orvo_sys_type_heading);
      padding-inline-end: var(--orvo_sys_space_s);
    }
    /* the action goes below where it would break the label's words */
    .line {
      display: flex;
      flex: 1;
      flex-wrap: wrap;
      align-items: center;
      justify-content: flex-end;
      min-width: 0;
    }
    ion-label {
      flex: 1 1 min-content;
      /* several lines keep clear of the cards too */
      padding-block: var(--orvo_sys_space_s);
    }
    /* a link, or a word that is longer than the line; beside an action words stay whole */
    ion-label:only-child {
      overflow-wrap: anywhere;
    }
    ion-label,
    ion-button {
      margin-block: 0;
    }
    ion-button {
      position: relative;
      z-index: 1;
    }
    orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
    .beside-text {
      margin-inline-end: var(--orvo_sys_space_xs);
    }
    ion-label::first-letter {
      text-transform: uppercase;
    }
    /* only English writes every word of a heading with a capital */
    :host(:lang(en)) ion-label {
      text-transform: capitalize;
    }
  `,
})
export class SectionHeadingComponent {
  private readonly more = inject(MoreActions);
  protected readonly bar = inject(AppBarActionService);

  readonly label = input('');
  readonly actions = input<readonly PageAction[] | null>();

  protected readonly primaryAction = computed(() => this.actions()?.find((action) => action.isPrimary));
  protected readonly secondaryActions = computed(() => this.actions()?.filter((action) => !action.isPrimary) ?? []);

  constructor() {
    effect(() => {
      if (this.secondaryActions().length > 0) this.more.prepare();
    });
  }

  protected showActions(event: Event): void {
    void this.more.present(event, this.secondaryActions(), this.primaryAction());
  }
}
