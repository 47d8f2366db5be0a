import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LocalizedString } from '../../core/text/localized-string';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { OrvoNavHeader } from '../../../ds/orvo-nav-header';
import { LocalizedStringPipe } from '../pipes/text.pipes';
import { AppMenu } from './app-menu';
import { PageHeader } from './page-header';

/** The design system's header with what a page's header does. */
@Component({
  selector: 'pxa-nav-header',
  imports: [LocalizedStringPipe, OrvoButton, OrvoIcon, OrvoNavHeader, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div [class.terminated]="isTerminated()">
      <orvo-nav-header
        showCloseButton
        [heading]="pageTitle() ?? ''"
        [headerFor]="headerFor()"
        [subtitle]="viewedEmployee()?.fullName ?? subtitle()"
        [showBackButton]="shouldShowBackButton()"
        [showMenuButton]="!isInModal() && !canGoBack()"
        [isOverlay]="isOverlay()"
        [manualColor]="isOverlay()"
        (orvoNavBackButtonSelected)="backButtonClicked()"
        (orvoNavCloseButtonSelected)="dismissModal()"
        (orvoNavMenuButtonSelected)="openMenu()"
      >
        @if (hasActions()) {
          @for (action of primaryActions(); track bar.trackByAction($index, action)) {
            <orvo-button
              slot="icons"
              emphasis="low"
              [attr.data-automation]="bar.actionAutomationKey(action)"
              [attr.title]="getActionTitle(action.label ?? action.description)"
              [iconOnly]="!action.label"
              [parentIcon]="action.label ? action.icon : undefined"
              (click)="bar.actionClicked(action)"
            >
              @if (action.label; as label) {
                {{ label | pxaLocalizedString }}
              } @else if (action.icon) {
                <orvo-icon slot="icon-only" [name]="action.icon" />
              }
            </orvo-button>
          }
          @if (hasSecondaryActions()) {
            <orvo-button
              slot="icons"
              iconOnly
              emphasis="low"
              [attr.title]="'mobile.common.moreActions' | transloco"
              (click)="showActions($event)"
            >
              <orvo-icon slot="icon-only" name="ellipsis-vertical" />
            </orvo-button>
          }
        }
      </orvo-nav-header>
    </div>
  `,
  styles: `
    :host {
      z-index: 10;
      display: block;
    }
    /* the menu stands beside the page already */
    :host-context(.split-pane-visible) ::ng-deep orvo-nav-menu-button {
      display: none;
    }
    .terminated {
      filter: grayscale(1);
    }
  `,
})
export class NavHeaderComponent extends PageHeader {
  private readonly menu = inject(AppMenu);

  /** The id of the content whose scrolling gives the header its shadow. */
  readonly headerFor = input<string>();
  readonly isOverlay = input(false, { transform: booleanAttribute });
  readonly subtitle = input<string>();

  protected shouldShowBackButton(): boolean {
    return !this.isInModal() && this.canGoBack();
  }

  protected backButtonClicked(): void {
    this.historyBack();
  }

  /** The page's own header closes the page, where there is no modal to close. */
  protected override dismissModal(): void {
    if (this.isInModal()) super.dismissModal();
    else this.historyBack();
  }

  protected getActionTitle(text: LocalizedString | undefined): string {
    return this.bar.textOf({ label: text });
  }

  protected openMenu(): void {
    void this.menu.open();
  }
}
