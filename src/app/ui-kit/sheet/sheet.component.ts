import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  Output,
  booleanAttribute,
  inject,
  input,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalController } from '../../core/overlays/modal-controller';
import { AppBarComponent } from '../app-bar/app-bar.component';
import { PageAction } from '../page-action/page-action';

/**
 * What a modal shows: the way out at the start of its header, its action at the end, below them the content. Its size is
 * the style class with which the modal is opened:
 * - "lum-form", or none: as high as its content; from below on a phone, in the middle of a larger screen
 * - "lum-filter": of one height, for lists that are searched or unfold
 * - "fullscreen-modal": the whole screen, for documents
 *
 *     <pxa-sheet padded [sheetTitle]="'mobile.filter.filters' | transloco" [actions]="actions()">…</pxa-sheet>
 */
@Component({
  selector: 'pxa-sheet',
  imports: [AppBarComponent, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-app-bar
      [pageTitle]="sheetTitle()"
      [actions]="actions()"
      [hideCloseButton]="hideCloseButton()"
      [closeIcon]="closeIcon()"
      (closed)="close()"
    >
      @if (subtitle(); as line) {
        <p>{{ line }}</p>
      }
    </pxa-app-bar>
    <ion-content [class.ion-padding]="padded()"><ng-content /></ion-content>
    <ng-content select="ion-footer" />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SheetComponent {
  private readonly modals = inject(ModalController);

  /** Translated, as in every header. */
  readonly sheetTitle = input.required<string>();
  readonly subtitle = input<string | null>();
  readonly actions = input<readonly PageAction[] | null>();
  readonly hideCloseButton = input(false, { transform: booleanAttribute });
  readonly closeIcon = input('close-sharp');
  /** Texts and fields need room at the sides; rows bring their own. */
  readonly padded = input(false, { transform: booleanAttribute });
  // An emitter rather than output(): without a listener the sheet closes itself.
  @Output() readonly closed = new EventEmitter<void>();

  protected close(): void {
    if (this.closed.observed) this.closed.emit();
    else void this.modals.dismiss();
  }
}
