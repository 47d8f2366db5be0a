import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../page-action/page-action';

/** Stands where a list has nothing to show: says why, and offers a way on. */
@Component({
  selector: 'pxa-list-placeholder',
  imports: [IonButton, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.showRetry]': 'showRetry()' },
  template: `
    @if (imgSrc(); as image) {
      <img [src]="image" alt="" />
    }
    <p><ng-content /></p>
    @if (actions()?.length) {
      @for (action of actions(); track action; let index = $index) {
        <ion-button
          fill="outline"
          shape="round"
          [attr.data-automation]="action.daKey || 'button-' + index"
          (click)="action.handler?.()"
          >{{ labelOf(action) }}</ion-button
        >
      }
    } @else {
      @if (showAction()) {
        <ion-button fill="outline" shape="round" (click)="action.emit()">{{
          lblActionButton() | transloco
        }}</ion-button>
      }
      @if (showRetry()) {
        <ion-button fill="outline" shape="round" data-automation="list-placeholder-retry" (click)="retry.emit()">{{
          'mobile.common.tryAgain' | transloco
        }}</ion-button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 8px;
      padding: 32px 24px;
      text-align: center;
    }
    img {
      max-width: 128px;
    }
    p {
      margin: 0;
      max-width: 36ch;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
  `,
})
export class ListPlaceholderComponent {
  private readonly texts = inject(ShownTexts);

  readonly imgSrc = input<string>();
  readonly showRetry = input(false, { transform: booleanAttribute });
  readonly showAction = input(false, { transform: booleanAttribute });
  readonly lblActionButton = input('');
  readonly actions = input<readonly PageAction[] | null>();
  readonly retry = output();
  readonly action = output();

  protected labelOf(action: PageAction): string {
    return this.texts.of(action.label, 'key first');
  }
}
