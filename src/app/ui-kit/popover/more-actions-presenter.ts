import { DOCUMENT, Injectable, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { filter, from, fromEvent, takeUntil } from 'rxjs';
import { PopoverController } from '../../core/overlays/popover-controller';
import { ShownTexts } from '../../core/text/shown-texts';
import { DeviceInformation } from '../../platform';
import { PageAction } from '../page-action/page-action';
import { ResponsiveService } from '../responsive/responsive.service';
import { PopoverComponent, PopoverItem } from './popover.component';

/** What stands behind a more button: a popover where there is room, an action sheet on phones. */
@Injectable({ providedIn: 'root' })
export class MoreActionsPresenter {
  private readonly texts = inject(ShownTexts);
  private readonly popovers = inject(PopoverController);
  private readonly actionSheets = inject(ActionSheetController);
  private readonly responsive = inject(ResponsiveService);
  private readonly device = inject(DeviceInformation);
  private readonly document = inject(DOCUMENT);
  private readonly window = this.document.defaultView!;

  /** The action sheet also lists the primary action, since it covers that action's button. */
  async create(
    event: Event,
    secondary: readonly PageAction[],
    primary?: PageAction,
  ): Promise<HTMLIonPopoverElement | HTMLIonActionSheetElement> {
    if (this.responsive.isAtLeast('s') || (await this.device.details()).isTablet) {
      return this.createPopover(event, secondary);
    }
    return this.createActionSheet(primary && this.textOf(primary) ? [primary, ...secondary] : secondary);
  }

  private async createPopover(event: Event, actions: readonly PageAction[]): Promise<HTMLIonPopoverElement> {
    const items: PopoverItem[] = actions.map((action, index) => ({
      name: this.textOf(action),
      icon: action.icon,
      disabled: action.disabled,
      isDestructive: action.isDestructive,
      index,
    }));
    const popover = await this.popovers.create({
      component: PopoverComponent,
      componentProps: { items },
      event,
      htmlAttributes: { role: 'dialog', ...this.name() },
    });
    const dismissal = popover.onDidDismiss<PopoverItem>();
    void dismissal.then(({ data }) => {
      if (data?.index !== undefined) actions[data.index]?.handler?.();
    });
    // on a device that was turned its button stands elsewhere
    const { innerWidth } = this.window;
    fromEvent(this.window, 'resize')
      .pipe(
        filter(() => this.window.innerWidth !== innerWidth),
        takeUntil(from(dismissal)),
      )
      .subscribe(() => void popover.dismiss());
    return popover;
  }

  private async createActionSheet(actions: readonly PageAction[]): Promise<HTMLIonActionSheetElement> {
    const { activeElement } = this.document;
    const opener = (activeElement?.shadowRoot?.activeElement ?? activeElement) as HTMLElement | null;
    const sheet = await this.actionSheets.create({
      htmlAttributes: this.name(),
      buttons: actions.map((action, index) => ({
        text: this.textOf(action),
        icon: action.icon && `ds/assets/icons/${action.icon}.svg`,
        disabled: action.disabled,
        role: action.isDestructive ? 'destructive' : undefined,
        data: index,
      })),
    });
    // at once, since the page can be tapped while the sheet still goes
    void sheet.onWillDismiss<number>().then(({ data }) => {
      if (data === undefined) return;
      // what the action opens gives the focus back to where it was then
      opener?.focus();
      actions[data]?.handler?.();
    });
    return sheet;
  }

  /** What a screen reader calls it. */
  private name(): Record<string, string> {
    return { 'aria-label': this.texts.of({ translationKey: 'mobile.common.moreActions' }) };
  }

  private textOf(action: PageAction): string {
    return this.texts.of(action.label);
  }
}
