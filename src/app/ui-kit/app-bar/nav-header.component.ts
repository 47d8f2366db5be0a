import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoNavHeader } from '../../../ds/orvo-nav-header';
import { PageHeader } from './page-header';

/** The same header in the look of the design system's own. */
@Component({
  selector: 'pxa-nav-header',
  imports: [OrvoButton, OrvoNavHeader, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.terminated]': 'isTerminated()' },
  template: `
    <orvo-nav-header
      showCloseButton
      [heading]="pageTitle() ?? ''"
      [subtitle]="viewedEmployee()?.fullName ?? subtitle()"
      [headerFor]="headerFor()"
      [showBackButton]="shouldShowBackButton()"
      [isOverlay]="isOverlay()"
      [manualColor]="isOverlay()"
      (orvoNavBackButtonSelected)="historyBack()"
      (orvoNavCloseButtonSelected)="dismissModal()"
    >
      @for (action of primaryActions(); track bar.trackByAction($index, action)) {
        <orvo-button
          slot="icons"
          emphasis="low"
          [attr.data-automation]="bar.actionAutomationKey(action)"
          [iconOnly]="!action.label"
          [parentIcon]="action.icon"
          [attr.title]="bar.nameOf(action)"
          (click)="bar.actionClicked(action)"
          >{{ bar.textOf(action) }}</orvo-button
        >
      }
      @if (secondaryActions().length > 0) {
        <orvo-button
          slot="icons"
          emphasis="low"
          iconOnly
          parentIcon="ellipsis-vertical"
          [attr.aria-label]="'mobile.common.moreActions' | transloco"
          (click)="showActions($event)"
        />
      }
    </orvo-nav-header>
  `,
})
export class NavHeaderComponent extends PageHeader {
  readonly subtitle = input<string>();
  /** The id of the content that the header labels. */
  readonly headerFor = input<string>();
  /** The header lies over content and takes its colours from there. */
  readonly isOverlay = input(false, { transform: booleanAttribute });

  protected shouldShowBackButton(): boolean {
    return this.stack.canGoBack || !!this.defaultHref();
  }
}
