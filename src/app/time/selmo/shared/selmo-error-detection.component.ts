import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngrx/store';
import { getSupportCode } from '../../../core/app-state';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { selectSelmoErrorDetected } from '../context/selmo-context.state';

/** The page of whom the product's server doesn't let in. */
@Component({
  selector: 'selmo-refusal',
  imports: [IonContent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (disableHeader()) {
      <ng-container [ngTemplateOutlet]="refusal" />
    } @else {
      <pxa-app-bar defaultHref="/home" [pageTitle]="'selmo.mob_error' | transloco" />
      <ion-content><ng-container [ngTemplateOutlet]="refusal" /></ion-content>
    }
    <ng-template #refusal>
      <section role="alert">
        <orvo-icon name="alert-circle-sharp" aria-hidden="true" />
        <p>{{ 'selmo.error.401' | transloco }}</p>
        <p>{{ 'selmo.error.401_support' | transloco }}</p>
        <h2>{{ supportCode() }}</h2>
      </section>
    </ng-template>
  `,
  styles: `
    :host {
      display: contents;
    }
    section {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      min-height: 100%;
      padding: var(--orvo_sys_space_xl);
      text-align: center;
    }
    orvo-icon {
      --orvo_sys_color_icon: var(--orvo_sys_color_icon_enabled_onLight);
      font-size: 2.5rem;
    }
    p {
      max-width: 36ch;
    }
  `,
})
export class SelmoRefusalComponent {
  /** It stands on a page that has its own. */
  readonly disableHeader = input(false);
  protected readonly supportCode = inject(Store).selectSignal(getSupportCode);
}

/** Around what a page shows of the time product: when the server doesn't let the user in, the page says so instead. */
@Component({
  selector: 'selmo-error-detection',
  imports: [SelmoRefusalComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isRefused()) {
      <selmo-refusal [disableHeader]="disableHeader()" />
    } @else {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class SelmoErrorDetectionComponent {
  readonly disableHeader = input(false);
  protected readonly isRefused = inject(Store).selectSignal(selectSelmoErrorDetected);
}

/** For the pages that the product shares with others. */
export const selmoRefusal = { isShown: selectSelmoErrorDetected, page: SelmoRefusalComponent };
