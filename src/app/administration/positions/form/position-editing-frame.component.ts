import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, TemplateRef, computed, contentChild, inject, input } from '@angular/core';
import { refusalOf } from '../../../core/changes/change-toasts';
import { ShownTexts } from '../../../core/text/shown-texts';
import { PageLoad } from '../../../ui-kit/banner/failures';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaErrorBannerComponent } from '../../shared/bs-pa-error-banner.component';
import { PathComponent } from '../../shared/path.component';
import { BsPaFeatureFlagsService } from '../../shared/rights/bs-pa-feature-flags.service';
import { RightsFrameComponent } from '../../shared/rights/rights-frame.component';
import { StructureDataService } from '../../shared/structure-data.service';
import { StructureNoticeComponent } from '../../shared/structure-notice.component';
import { PositionEditing } from './position-editing';

const GENERAL = 'vemp.positionStructure.structuresDataError.errorTextMessage';

/** The page around a position's form, which is its `ng-template`: what went wrong, and where the position hangs. */
@Component({
  selector: 'bs-pa-position-editing-frame',
  imports: [
    BsPaErrorBannerComponent,
    NgTemplateOutlet,
    PathComponent,
    RightsFrameComponent,
    StructureNoticeComponent,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <kelq-page pageType="form" contentPadding [pageTitle]="heading()">
      <bs-rights-frame [rights]="rights.rights()" [isAllowed]="isAllowed()" [retry]="loadRights" [loads]="loads()">
        <ng-template>
          <div class="top">
            <pxa-failure-board [loads]="loads()" />
            <bs-pa-structure-notice [structure]="editing().structure().value" />
            @if (editing().failure()) {
              <bs-pa-error-banner
                role="alert"
                action="mobile.common.tryAgain"
                [hideRefreshBtn]="!editing().candidates()"
                (refreshClickEvent)="editing().sendAgain()"
                >{{ refusal() }}</bs-pa-error-banner
              >
            }
            @if (isReady()) {
              <p><bs-path [path]="editing().node().value?.path ?? ''" /></p>
            }
          </div>
          @if (isReady()) {
            <ng-container [ngTemplateOutlet]="form()" />
          } @else if (!hasFailed()) {
            <pxa-list-spinner rows="6" wrapInCard />
          }
        </ng-template>
      </bs-rights-frame>
    </kelq-page>
  `,
  styles: `
    :host {
      display: contents;
    }
    .top {
      max-width: var(--orvo_sys_width_form);
      margin-inline: auto;
    }
    bs-pa-error-banner {
      margin-block-end: var(--orvo_sys_space_m);
    }
    p {
      margin-block: 0 var(--orvo_sys_space_l);
    }
  `,
})
export class PositionEditingFrameComponent {
  private readonly structures = inject(StructureDataService);
  private readonly texts = inject(ShownTexts);
  protected readonly rights = inject(BsPaFeatureFlagsService);

  /** The key of the page's title. */
  readonly heading = input.required<string>();
  readonly isAllowed = input.required<boolean>();
  readonly editing = input.required<PositionEditing>();
  /** The form has all that it begins with. */
  readonly isReady = input.required<boolean>();
  /** What this page loads beside. */
  readonly ownLoads = input<readonly PageLoad[]>([]);

  /** In the server's words, if it has any. */
  protected readonly refusal = computed(() => {
    const words = refusalOf({ refused: GENERAL }, this.editing().failure()) ?? GENERAL;
    return this.texts.of(typeof words === 'string' ? { translationKey: words } : words);
  });
  protected readonly form = contentChild.required<TemplateRef<unknown>>(TemplateRef);
  protected readonly loads = computed(() => [...this.editing().loads(), ...this.ownLoads()]);
  protected readonly hasFailed = computed(() => this.loads().some(({ state }) => state.error));
  protected readonly loadRights = () => this.structures.load('rights');
}
