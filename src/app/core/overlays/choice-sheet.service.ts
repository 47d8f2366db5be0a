import { Injectable, Injector, inject } from '@angular/core';
import type { ActionSheetButton, OverlayEventDetail } from '@ionic/core';
import { TranslocoService } from '@jsverse/transloco';
import { firstValueFrom } from 'rxjs';
import { OpenQuestion } from './open-question';
import { OverlayOpener } from './overlay-opener.service';

export interface SheetChoice<T> {
  readonly value: T;
  /** As it stands. */
  readonly label: string;
  readonly icon?: string;
  readonly isDestructive?: boolean;
  readonly cssClass?: string;
}

/** With the page over which it lay. */
const isGone = ({ role, data }: OverlayEventDetail): boolean => role === undefined && data === undefined;
const iconPath = (name: string): string => `ds/assets/icons/${name}.svg`;

/** A few things to do or to choose among, one tap away. It goes with the page over which it lies. */
@Injectable({ providedIn: 'root' })
export class ChoiceSheet {
  private readonly injector = inject(Injector);
  private readonly overlays = inject(OverlayOpener);
  private readonly texts = inject(TranslocoService);
  private readonly question = inject(OpenQuestion);

  /**
   * Null: the user left it without choosing. Undefined: nobody was asked, because its page had gone or went meanwhile, or
   * something else was just about to open. `title` is the key of a text, or a text as it stands, `leave` the key of what
   * the way out is called.
   */
  async choose<T>(
    choices: readonly SheetChoice<T>[],
    title?: string | { readonly value: string },
    leave = 'pellix.Cancel',
  ): Promise<T | null | undefined> {
    let sheet: HTMLIonActionSheetElement | undefined;
    let left: Promise<OverlayEventDetail<number>> | undefined;
    const [header, cancel] = await Promise.all([
      typeof title === 'string' ? this.textOf(title) : title?.value,
      this.textOf(leave),
    ]);
    await this.overlays.open(async () => {
      const { ActionSheetController } = await import('@ionic/angular/action-sheet-controller');
      const buttons = choices.map(({ label, icon, isDestructive, cssClass }, data): ActionSheetButton => ({
        text: label,
        cssClass,
        icon: icon && iconPath(icon),
        role: isDestructive ? 'destructive' : undefined,
        data,
      }));
      sheet = await this.injector.get(ActionSheetController).create({
        header,
        mode: 'md',
        // texts stand below each other
        buttons: [...buttons, { text: cancel, icon: buttons[0]?.icon && iconPath('close'), role: 'cancel' }],
      });
      const [closing, closed] = [sheet.onWillDismiss<number>(), sheet.onDidDismiss<number>()];
      // the next page may ask at once: it needn't wait until this one has slid away
      left = closing.then((detail) => (isGone(detail) ? detail : closed));
      return sheet;
    });
    if (!sheet?.isConnected || !left) return undefined;
    this.question.isAsked.set(true);
    const detail = await left.finally(() => this.question.isAsked.set(false));
    if (isGone(detail)) return undefined;
    const { role, data } = detail;
    const chosen = role === 'cancel' || role === 'backdrop' ? undefined : choices[data ?? -1];
    return chosen ? chosen.value : null;
  }

  private textOf(key: string): Promise<string> {
    return firstValueFrom(this.texts.selectTranslate<string>(key));
  }
}
