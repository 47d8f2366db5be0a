import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { PersonAvatarComponent } from '../person-avatar/person-avatar.component';
import { ResponsiveService } from '../responsive/responsive.service';
import { APP_MENU } from './app-menu';
import { PageHeader } from './page-header';

/** How wide a title must be to keep its words whole. */
function widthOfLongestWord(title: HTMLElement): number {
  const { cssText } = title.style;
  title.style.cssText =
    'display: inline-block; width: min-content; font-size: 1em; overflow-wrap: normal; hyphens: manual';
  const width = title.offsetWidth;
  title.style.cssText = cssText;
  return width;
}

/** Smaller letters than these would be harder to read than a broken title. */
const SMALLEST_FIT = 0.5;

/** The header of nearly every page. */
@Component({
  selector: 'pxa-app-bar',
  imports: [
    IonButton,
    IonButtons,
    IonHeader,
    IonMenuButton,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    OrvoIcon,
    PersonAvatarComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './app-bar.component.html',
  styleUrl: './app-bar.component.scss',
})
export class AppBarComponent extends PageHeader {
  readonly hideMenuButton = input(false, { transform: booleanAttribute });
  readonly hideCloseButton = input(false, { transform: booleanAttribute });
  readonly closeIcon = input('close-sharp');
  readonly color = input<string>();

  protected readonly menuId = APP_MENU;
  private readonly responsive = inject(ResponsiveService);
  private readonly lines = viewChild.required<ElementRef<HTMLElement>>('lines');
  private readonly texts = computed(() =>
    this.primaryActions()
      .map((action) => this.bar.textOf(action))
      .filter(Boolean),
  );
  private readonly wording = computed(() => [this.pageTitle(), ...this.texts()].join());
  /** Found out anew for other words. */
  private readonly breaksTitle = linkedSignal({ source: this.wording, computation: () => false });
  /** Two texts leave no room for the title on a phone, a long one may not either: they get a row of their own. */
  protected readonly isCrowded = computed(
    () => (!this.responsive.isAtLeast('s') && this.texts().length > 1) || this.breaksTitle(),
  );
  /** An amount has no place to break, nor has a word: beside buttons, large letters give way as far as it needs. */
  protected readonly titleFit = linkedSignal({ source: this.wording, computation: () => 1 });

  constructor() {
    super();
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      if (typeof ResizeObserver === 'undefined') return;
      const lines = this.lines().nativeElement;
      const bar = lines.closest('ion-toolbar')!;
      // beside the title, by the buttons and all else: on a wider screen they come back
      let taken = 0;
      const sizes = new ResizeObserver(() => {
        const title = lines.querySelector<HTMLElement>('ion-title > span');
        if (!title) return;
        const [room, needed] = [lines.clientWidth, widthOfLongestWord(title)];
        if (this.texts().length && !this.isCrowded()) {
          taken = bar.clientWidth - room;
          this.breaksTitle.set(needed > room);
          this.titleFit.set(1);
          return;
        }
        if (this.breaksTitle() && needed <= bar.clientWidth - taken) {
          this.breaksTitle.set(false);
          return;
        }
        if (room) {
          this.titleFit.set(Math.max(SMALLEST_FIT, Math.min(1, Math.floor((100 * room) / (needed + 1)) / 100)));
        }
      });
      sizes.observe(lines);
      destroyRef.onDestroy(() => sizes.disconnect());
    });
  }
}
