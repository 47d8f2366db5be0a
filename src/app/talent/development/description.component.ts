import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { OverlayOpener } from '../../core/overlays/overlay-opener.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';

/** The whole of a description that its page has cut. */
@Component({
  selector: 'pxa-description-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet padded [sheetTitle]="heading()">
      <div pxaOuterLinks [innerHTML]="description() | pxaSanitizeHtml"></div>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    div {
      overflow-wrap: anywhere;
    }
  `,
})
export class DescriptionModalComponent {
  readonly heading = input.required<string>();
  readonly description = input.required<string>();
}

/** The first lines of what a goal or a competency is about, and a way to the rest. */
@Component({
  selector: 'pxa-description',
  imports: [IonButton, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div
      pxaOuterLinks
      pxaTruncateLines="5"
      [innerHTML]="description() | pxaSanitizeHtml"
      (hasTruncated)="shouldShowMore.set($event)"
    ></div>
    @if (shouldShowMore()) {
      <ion-button fill="clear" shape="round" data-automation="whole-description" (click)="viewDescriptionModal()">{{
        'pellix.more' | transloco
      }}</ion-button>
    }
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    div > ::ng-deep :first-child {
      margin-block-start: 0;
    }
    div > ::ng-deep :last-child {
      margin-block-end: 0;
    }
    ion-button {
      margin-block: var(--orvo_sys_space_xs) 0;
      margin-inline-start: calc(-1 * var(--orvo_sys_space_m));
    }
  `,
})
export class DescriptionComponent {
  private readonly overlays = inject(OverlayOpener);

  /** What it describes. */
  readonly heading = input.required<string>();
  readonly description = input.required<string>();
  protected readonly shouldShowMore = signal(false);

  protected viewDescriptionModal(): void {
    const componentProps = { heading: this.heading(), description: this.description() };
    void this.overlays.openModal(() =>
      Promise.resolve({ component: DescriptionModalComponent, componentProps, cssClass: 'lum-form' }),
    );
  }
}
