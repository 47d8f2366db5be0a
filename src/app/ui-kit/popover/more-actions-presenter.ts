import { Injectable, inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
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
      index,
    }));
    const popover = await this.popovers.create({
      component: PopoverComponent,
      componentProps: { items },
      event,
      htmlAttributes: { role: 'dialog', ...this.name() },
    });
    void popover.onDidDismiss<PopoverItem>().then(({ data }) => {
      if (data?.index !== undefined) actions[data.index]?.handler?.();
    });
    return popover;
  }

  private async createActionSheet(actions: readonly PageAction[]): Promise<HTMLIonActionSheetElement> {
    const sheet = await this.actionSheets.create({
      htmlAttributes: this.name(),
      buttons: actions.map((action, index) => ({
        text: this.textOf(action),
        icon: action.icon && `ds/assets/icons/${action.icon}.svg`,
        data: index,
      })),
    });
    // what an action opens would be taken for a second tap while the sheet itself is still opening
    void sheet.onDidDismiss<number>().then(({ data }) => {
      if (data !== undefined) actions[data]?.handler?.();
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
