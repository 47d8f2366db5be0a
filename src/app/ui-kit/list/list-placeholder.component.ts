import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { FailureKind, failureKind } from '../../core/errors/failure-kind';
import { ShownTexts } from '../../core/text/shown-texts';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PageAction } from '../page-action/page-action';
import { ListSpinnerComponent } from './list-spinner.component';

export type PlaceholderKind = 'loading' | 'empty' | FailureKind;

interface Look {
  readonly icon: string;
  /** Whose fault it is. The page's own text says what is missing. */
  readonly cause?: string;
  /** Another try would end the same way. */
  readonly isFinal?: true;
}
const LOOKS: Readonly<Record<Exclude<PlaceholderKind, 'loading'>, Look>> = {
  empty: { icon: 'file-tray-outline' },
  offline: { icon: 'cloud-offline-outline', cause: 'mobile.error.cause.offline' },
  failed: { icon: 'construct-outline', cause: 'mobile.error.cause.ourSide' },
  'no right': { icon: 'lock-closed-outline', cause: 'mobile.error.cause.noRight', isFinal: true },
  unknown: { icon: 'construct-outline' },
  'not found': { icon: 'help-circle-outline', cause: 'mobile.error.cause.notFound', isFinal: true },
};

/**
 * Stands where there is nothing to show: says why, and offers a way on. Where nothing is there yet, the page says what
 * will appear here and when; a failure explains itself:
 *
 *     <pxa-list-placeholder kind="empty">{{ 'mobile.pay.summary.noPayHistory' | transloco }}</pxa-list-placeholder>
 *     <pxa-list-placeholder [error]="error()" showRetry (retry)="load()" />
 */
@Component({
  selector: 'pxa-list-placeholder',
  imports: [IonButton, ListSpinnerComponent, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.showRetry]': 'showRetry()', '[attr.role]': "hasFailed() ? 'alert' : null" },
  template: `
    @if (shownKind() === 'loading') {
      <pxa-list-spinner />
    } @else {
      @if (imgSrc(); as image) {
        <img [src]="image" alt="" />
      } @else if (look(); as shown) {
        <orvo-icon aria-hidden="true" [name]="shown.icon" />
      }
      <p>
        <ng-content>{{ 'mobile.error.landingErrorMessage' | transloco }}</ng-content>
      </p>
      @if (look()?.cause; as cause) {
        <p class="cause">{{ cause | transloco }}</p>
      }
      @if (actions()?.length) {
        @for (action of actions(); track action; let index = $index) {
          <ion-button
            fill="outline"
            shape="round"
            [attr.data-automation]="action.daKey || 'button-' + index"
            [disabled]="!!action.disabled"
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
        @if (showRetry() && !look()?.isFinal) {
          <ion-button fill="outline" shape="round" data-automation="list-placeholder-retry" (click)="retry.emit()">{{
            'mobile.common.tryAgain' | transloco
          }}</ion-button>
        }
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--orvo_sys_space_s);
      padding: var(--orvo_sys_space_xl);
      text-align: center;
    }
    pxa-list-spinner {
      align-self: stretch;
      margin: calc(-1 * var(--orvo_sys_space_xl));
    }
    img {
      max-width: 8rem;
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_icon_enabled_onLight);
      font-size: 2.5rem;
    }
    p {
      margin: 0;
      max-width: 36ch;
    }
    .cause {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
    }
  `,
})
export class ListPlaceholderComponent {
  private readonly texts = inject(ShownTexts);

  /** Without it, a given error decides; without either the text stands alone. */
  readonly kind = input<PlaceholderKind>();
  readonly error = input<unknown>();
  readonly imgSrc = input<string>();
  readonly showRetry = input(false, { transform: booleanAttribute });
  readonly showAction = input(false, { transform: booleanAttribute });
  readonly lblActionButton = input('');
  readonly actions = input<readonly PageAction[] | null>();
  readonly retry = output();
  readonly action = output();

  protected readonly shownKind = computed(() => this.kind() ?? (this.error() ? failureKind(this.error()) : undefined));
  protected readonly look = computed((): Look | undefined => {
    const kind = this.shownKind();
    return kind && kind !== 'loading' ? LOOKS[kind] : undefined;
  });

  protected readonly hasFailed = computed(() => !!this.look() && this.shownKind() !== 'empty');

  protected labelOf(action: PageAction): string {
    return this.texts.of(action.label, 'key first');
  }
}
