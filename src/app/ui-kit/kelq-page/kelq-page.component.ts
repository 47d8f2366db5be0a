import { Location, NgTemplateOutlet } from '@angular/common';
import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  Output,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslocoPipe } from '@jsverse/transloco';
import { Subject, merge, timer } from 'rxjs';
import { PageTitleService } from '../../core/browser/page-title.service';
import { LoggerService } from '../../core/logging/logger.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { PageStack } from '../../core/navigation/page-stack';
import { ModalController } from '../../core/overlays/modal-controller';
import { QuillonEventBusService } from '../../core/quillon/quillon-event-bus.service';
import { runningInQuillon } from '../../core/session/session';
import { ShownTexts } from '../../core/text/shown-texts';
import { QuillonMessageType } from '../../platform/quillon';
import { OrvoButton } from '../../../ds/orvo-button';
import { OrvoIcon } from '../../../ds/orvo-icon';
import { OrvoNavHeader } from '../../../ds/orvo-nav-header';
import { AppMenu } from '../app-bar/app-menu';
import { PageAction } from '../page-action/page-action';
import { MoreActions } from '../popover/more-actions.service';
import { kelqIframe, kelqRenderStyle } from './kelq-services';

/** What the way back does. */
export enum KelqPageBackMode {
  PageStack = 'PageStack',
  BrowserHistory = 'BrowserHistory',
  ExplicitParent = 'ExplicitParent',
  ManualCallback = 'ManualCallback',
  QuillonStack = 'QuillonStack',
}

const SURFACES = ['light', 'light-darker'];
const TITLE_AFTER = 100;
const IS_KEY = /^[a-z]\w*\.[\w.-]+$/;

/** The frame of pages that the suite's web pages share. */
@Component({
  selector: 'kelq-page',
  imports: [IonContent, NgTemplateOutlet, OrvoButton, OrvoIcon, OrvoNavHeader, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'ion-page',
    '[class.surface-light-darker]': "surface() === 'light-darker'",
    '[class.is-embedded]': 'isEmbedded()',
  },
  template: `
    <ng-template #actions>
      @for (action of primaryActions(); track $index) {
        <orvo-button
          slot="icons"
          emphasis="low"
          [manualColor]="isOverlay()"
          [attr.data-automation]="action.daKey"
          [attr.aria-label]="nameOf(action)"
          [attr.title]="texts.of(action.label ?? action.description)"
          [iconOnly]="!action.label"
          [parentIcon]="action.label ? action.icon : undefined"
          (click)="action.handler?.()"
        >
          @if (action.label; as label) {
            {{ texts.of(label) }}
          } @else if (action.icon) {
            <orvo-icon slot="icon-only" [name]="action.icon" />
          }
        </orvo-button>
      }
      @if (secondaryActions().length > 0) {
        <orvo-button
          slot="icons"
          iconOnly
          emphasis="low"
          [manualColor]="isOverlay()"
          [attr.aria-label]="'mobile.common.moreActions' | transloco"
          (click)="more.present($event, secondaryActions())"
        >
          <orvo-icon slot="icon-only" name="ellipsis-vertical" />
        </orvo-button>
      }
    </ng-template>
    @if (!isEmbedded()) {
      <orvo-nav-header
        disableGradient
        [heading]="title()"
        [headerFor]="_instanceId"
        [subtitle]="subtitle()"
        [showBackButton]="showsBackButton()"
        [showMenuButton]="showMenuButton()"
        [showCloseButton]="isInModal()"
        [isOverlay]="isOverlay()"
        [manualColor]="isOverlay()"
        (orvoNavBackButtonSelected)="back()"
        (orvoNavCloseButtonSelected)="close()"
        (orvoNavMenuButtonSelected)="openMenu()"
      >
        <ng-container [ngTemplateOutlet]="actions" />
      </orvo-nav-header>
    }
    <div #toolbars class="toolbars" [class.padded]="toolbarTopPaddingSize()" [hidden]="!hasToolbars()">
      <ng-content select="[kelq-page-toolbar], kelq-page-toolbar" />
    </div>
    <!-- the page around draws the header, but knows nothing of what can be done here -->
    @if (isEmbedded() && pageActions()?.length) {
      <div class="actions"><ng-container [ngTemplateOutlet]="actions" /></div>
    }
    <ion-content
      [id]="_instanceId"
      [class.ion-padding]="contentPadding()"
      [class.lum-list]="pageType() === 'list'"
      [class.form-page]="pageType() === 'form'"
      [class.wide-page]="pageType() === 'table'"
    >
      <ng-content />
    </ion-content>
  `,
  styles: `
    /* the icon of its first button stands where the content below begins, as in an app bar */
    orvo-nav-header {
      --side: max(var(--orvo_sys_space_xs), var(--page-inset) - var(--orvo_sys_space_m));
      padding-inline: calc(var(--orvo_sys_safe_left, 0px) + var(--side))
        calc(var(--orvo_sys_safe_right, 0px) + var(--side));
    }
    .toolbars {
      flex: none;
    }
    .actions {
      display: flex;
      flex: none;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: var(--orvo_sys_space_s);
      padding-inline: var(--orvo_sys_page_side);
    }
    .padded {
      padding-top: var(--orvo_sys_space_s);
    }
    :host(.surface-light-darker) ion-content {
      --background: var(--orvo_sys_color_page);
    }
  `,
})
export class KelqPageComponent implements AfterViewInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly navigation = inject(NavigationService);
  private readonly stack = inject(PageStack);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly modals = inject(ModalController);
  private readonly menu = inject(AppMenu);
  private readonly logger = inject(LoggerService);
  private readonly frame = inject(kelqIframe);
  private readonly isInHost = inject(runningInQuillon);
  // the bus stands only where there is a host
  private readonly bus = this.isInHost ? inject(QuillonEventBusService) : undefined;
  protected readonly texts = inject(ShownTexts);
  protected readonly more = inject(MoreActions);

  readonly pageTitle = input<string | null>();
  readonly subtitle = input<string>();
  readonly parentRoute = input<string | null>();
  /** Where the way back leads when the page was opened by its address and lies on no other; the home page if missing. */
  readonly fallbackPageId = input<string>();
  readonly isOverlay = input(false, { transform: booleanAttribute });
  readonly toolbarTopPaddingSize = input<string>();
  readonly isModal = input(false, { transform: booleanAttribute });
  readonly overrideBackButton = input(false, { transform: booleanAttribute });
  readonly forceHideBackButton = input(false, { transform: booleanAttribute });
  readonly showMenuButton = input(false, { transform: booleanAttribute });
  readonly pageActions = input<readonly PageAction[] | null>();
  readonly pageType = input<string>();
  readonly surfaceStyle = input<string>();
  readonly contentPadding = input(false, { transform: booleanAttribute });
  // An emitter rather than output(): whether somebody listens matters.
  @Output() readonly backButtonClicked = new EventEmitter<void>();

  readonly _instanceId = `kelq-page-${Date.now()}`;
  private readonly toolbars = viewChild.required<ElementRef<HTMLElement>>('toolbars');
  protected readonly hasToolbars = signal(false);
  protected readonly isInModal = linkedSignal(() => this.isModal());
  protected readonly isEmbedded = toSignal(inject(kelqRenderStyle).isEmbedded$, { initialValue: false });
  protected readonly title = computed(() => {
    const title = this.pageTitle() ?? '';
    // what an embedded application calls its page stands as it is
    return IS_KEY.test(title) ? this.texts.translate(title) : title;
  });
  protected readonly surface = linkedSignal<string | undefined, string | undefined>({
    source: this.surfaceStyle,
    computation: (style, before) => {
      if (style === undefined || SURFACES.includes(style)) return style;
      this.logger.warn(`kelq-page could not update surface style, invalid token: ${style}.`);
      return before?.value;
    },
  });
  protected readonly primaryActions = computed(() => (this.pageActions() ?? []).filter(({ isPrimary }) => isPrimary));
  protected readonly secondaryActions = computed(() =>
    (this.pageActions() ?? []).filter(({ isPrimary }) => !isPrimary),
  );

  protected readonly backMode = computed(() => {
    if (this.overrideBackButton()) return KelqPageBackMode.ManualCallback;
    if (this.isInHost) return KelqPageBackMode.QuillonStack;
    if (this.parentRoute()) return KelqPageBackMode.ExplicitParent;
    return this.host.closest('ion-router-outlet') ? KelqPageBackMode.PageStack : KelqPageBackMode.BrowserHistory;
  });
  protected readonly showsBackButton = computed(
    () => !this.forceHideBackButton() && !this.isInModal() && !this.showMenuButton(),
  );

  private readonly entered = new Subject<void>();

  constructor() {
    const documentTitle = inject(PageTitleService);
    effect(() => {
      if (this.title() && !this.host.closest('ion-modal')) documentTitle.setHeading(this.title());
    });
    merge(timer(TITLE_AFTER), this.entered)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        if (this.isEmbedded() && this.title()) this.frame.updateParentNavTitle(this.title());
      });
  }

  ngAfterViewInit(): void {
    // the page around it is what the app enters, and that event doesn't bubble
    const page = this.host.parentElement?.closest('.ion-page') ?? this.host;
    page.addEventListener('ionViewDidEnter', () => this.entered.next());
    this.isInModal.set(this.host.closest('ion-modal') !== null);
    setTimeout(() => this.hasToolbars.set(this.toolbars().nativeElement.childElementCount > 0));
  }

  protected nameOf({ description, label }: PageAction): string {
    return this.texts.of(description ?? label);
  }

  protected back(): void {
    switch (this.backMode()) {
      case KelqPageBackMode.ManualCallback:
        if (!this.backButtonClicked.observed) {
          this.logger.error(
            'kelq-page.component: Back button is in override mode, but there is no handler for the back button clicked emitter.',
          );
        }
        this.backButtonClicked.emit();
        break;
      case KelqPageBackMode.QuillonStack:
        this.bus?.postMessageWithoutResponse(QuillonMessageType.NavigateBack);
        break;
      case KelqPageBackMode.ExplicitParent:
        void this.stack.returnTo(this.router.parseUrl(this.parentRoute() ?? '/'));
        break;
      case KelqPageBackMode.PageStack:
        this.navigation.back(this.fallbackPageId());
        break;
      case KelqPageBackMode.BrowserHistory:
        this.location.back();
    }
  }

  protected close(): void {
    void this.modals.dismiss();
  }
  protected openMenu(): void {
    void this.menu.open();
  }
}
