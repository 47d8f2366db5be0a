import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { TranslocoPipe } from '@jsverse/transloco';
import { PopoverController } from '../../core/overlays/popover-controller';
import { OrvoIcon } from '../../../ds/orvo-icon';

export interface PopoverItem {
  readonly name: string;
  readonly selected?: boolean;
  readonly disabled?: boolean;
  readonly isDestructive?: boolean;
  readonly icon?: string;
  readonly index?: number;
}

/** A short list in a popover; it closes with the chosen item, or with nothing. */
@Component({
  selector: 'pxa-popover',
  imports: [IonLabel, IonList, IonListHeader, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (title()) {
      <ion-list-header
        ><ion-label>{{ title() }}</ion-label></ion-list-header
      >
    }
    <ion-list
      lines="none"
      role="listbox"
      [attr.aria-label]="title() || ('mobile.common.moreActions' | transloco)"
      (keydown.arrowdown)="move($event, 1)"
      (keydown.arrowup)="move($event, -1)"
    >
      <!-- native buttons: an ion-item takes the role away, and doesn't hear Enter where the focus lands -->
      @for (item of items(); track item) {
        <button
          type="button"
          role="option"
          [attr.aria-selected]="item.selected ?? false"
          [attr.aria-disabled]="item.disabled || null"
          [class.destructive]="item.isDestructive"
          (click)="choose(item)"
        >
          {{ item.name }}
        </button>
      }
    </ion-list>
    @if (showCancel()) {
      <button type="button" class="cancel" (click)="choose()">
        <orvo-icon name="close-sharp" aria-hidden="true" />
        {{ 'pellix.Cancel' | transloco }}
      </button>
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      width: 100%;
      min-height: 3rem;
      padding: var(--orvo_sys_space_s) var(--orvo_sys_space_l);
      border: 0;
      background: none;
      color: inherit;
      font: var(--orvo_sys_type_body);
      text-align: start;
      cursor: pointer;
      outline-offset: -2px;
    }
    button:hover,
    button:focus,
    [aria-selected='true'] {
      background: var(--orvo_sys_color_brand_soft);
    }
    .destructive {
      color: var(--orvo_sys_color_important);
    }
    [aria-disabled] {
      color: var(--orvo_sys_color_text_disabled_onLight);
      cursor: default;
    }
    .cancel {
      border-top: 1px solid var(--orvo_sys_color_divider);
    }
  `,
})
export class PopoverComponent {
  private readonly popovers = inject(PopoverController);

  readonly title = input('');
  readonly items = input<readonly PopoverItem[]>([]);
  readonly showCancel = input(false);

  protected choose(item?: PopoverItem): void {
    if (!item?.disabled) void this.popovers.dismiss(item);
  }

  protected move(event: Event, step: 1 | -1): void {
    event.preventDefault();
    const focused = event.target as HTMLElement;
    const next = step === 1 ? focused.nextElementSibling : focused.previousElementSibling;
    (next as HTMLElement | null)?.focus();
  }
}
