import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injectable,
  OnDestroy,
  OnInit,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslocoPipe } from '@jsverse/transloco';
import { Subject } from 'rxjs';
import { OrvoIcon } from '../../../ds/orvo-icon';

export interface BannerData {
  readonly mode: string;
  readonly messages?: readonly string[];
  readonly messageTranslations?: readonly { readonly id: string; readonly parameters?: Record<string, unknown> }[];
  readonly actions?: readonly { readonly label?: string; readonly action: () => void }[];
  readonly showFixIt?: boolean;
  readonly scrollIntoView?: boolean;
}

interface Mode {
  readonly name: string;
  readonly icon: string;
  readonly color: string;
}
/** By upper-case name. */
export const BannerMode: Readonly<Record<'ERROR' | 'WARNING' | 'INFO' | 'ALARM', Mode>> = {
  ERROR: { name: 'error', icon: 'alert-circle-outline', color: 'var(--orvo_sys_color_important)' },
  WARNING: { name: 'warning', icon: 'warning-outline', color: 'var(--orvo_sys_color_warning_text)' },
  INFO: { name: 'info', icon: 'information-circle-outline', color: 'var(--orvo_sys_color_info_text)' },
  ALARM: { name: 'alarm', icon: 'alarm-outline', color: 'var(--orvo_sys_color_important)' },
};

/** The banner that a page's form speaks through: the one that was registered last. */
@Injectable({ providedIn: 'root' })
export class BannerService {
  /** Pages that lie below this one keep theirs. */
  private readonly banners: BannerComponent[] = [];
  private readonly fixIt = new Subject<void>();
  readonly fixItClicked = this.fixIt.asObservable();

  register(banner: BannerComponent): void {
    this.banners.push(banner);
  }
  forget(banner: BannerComponent): void {
    const place = this.banners.indexOf(banner);
    if (place >= 0) this.banners.splice(place, 1);
  }
  setBannerData(data: BannerData): void {
    this.banners.at(-1)?.show(data);
  }
  dismiss(): void {
    this.banners.at(-1)?.dismiss();
  }
  fixItEmittedClicked(): void {
    this.fixIt.next();
  }
}
export { BannerService as FormBannerService };

/** Tells what is wrong, or good to know, above a page's content. */
@Component({
  selector: 'pxa-banner',
  imports: [IonButton, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="body" [class.open]="isOpen()" [attr.role]="isOpen() ? 'alert' : null">
      <div>
        @if (data$(); as banner) {
          <div class="banner" [class]="look() + '-banner'">
            <span class="icon" [class]="look() + '-icon-bg'"
              ><orvo-icon aria-hidden="true" [name]="mode().icon" [style.color]="mode().color"
            /></span>
            <div class="messages">
              @if (messages().length === 1) {
                <p>{{ messages()[0] }}</p>
              }
              @if (translations().length === 1) {
                <p>{{ translations()[0].id | transloco: translations()[0].parameters ?? {} }}</p>
              }
              @if (messages().length > 1 || translations().length > 1) {
                <p>
                  {{
                    (look() === 'error' ? 'mobile.banner.severalErrors' : 'mobile.banner.severalWarnings') | transloco
                  }}
                </p>
                <ul>
                  @if (messages().length > 1) {
                    @for (message of messages(); track $index) {
                      @if ($first || showMore()) {
                        <li>{{ message }}</li>
                      }
                    }
                  }
                  @if (translations().length > 1) {
                    @for (message of translations(); track $index) {
                      @if ($first || showMore()) {
                        <li>{{ message.id | transloco: message.parameters ?? {} }}</li>
                      }
                    }
                  }
                </ul>
              }
            </div>
            <div class="buttons">
              @for (action of banner.actions ?? []; track action) {
                <ion-button fill="clear" size="small" (click)="action.action()">{{
                  action.label ? (action.label | transloco) : ''
                }}</ion-button>
              }
              @if (messages().length > 1) {
                <ion-button fill="clear" size="small" (click)="showMore.set(!showMore())">{{
                  (showMore() ? 'pellix.ShowLess' : 'pellix.ShowMore') | transloco
                }}</ion-button>
              }
              @if (banner.showFixIt === true) {
                <ion-button fill="clear" size="small" (click)="service.fixItEmittedClicked()">{{
                  'mobile.common.fixIt' | transloco
                }}</ion-button>
              }
            </div>
          </div>
        }
      </div>
    </div>
  `,
  styles: `
    .body {
      display: grid;
      grid-template-rows: 0fr;
      transition: grid-template-rows var(--orvo_sys_motion_calm) var(--orvo_sys_motion_curve);
    }
    .open {
      grid-template-rows: 1fr;
    }
    .body > div {
      overflow: hidden;
    }
    .banner {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      margin: var(--orvo_sys_space_s) 0;
      padding: var(--orvo_sys_space_m);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_important_soft);
    }
    .warning-banner {
      background: var(--orvo_sys_color_warning_soft);
    }
    .info-banner {
      background: var(--orvo_sys_color_info_soft);
    }
    .icon {
      font-size: 1.5rem;
    }
    .icon orvo-icon {
      --orvo_sys_color_icon: currentColor;
    }
    .messages {
      flex: 1 1 12rem;
    }
    p,
    ul {
      margin: 0;
    }
  `,
})
export class BannerComponent implements OnInit, OnDestroy {
  protected readonly service = inject(BannerService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly data = input<BannerData | null>();
  readonly bindToFormDirective = input(true);

  protected readonly data$ = signal<BannerData | null>(null);
  protected readonly isOpen = signal(false);
  protected readonly showMore = signal(false);
  protected readonly messages = computed(() => this.data$()?.messages ?? []);
  protected readonly translations = computed(() => this.data$()?.messageTranslations ?? []);
  protected readonly mode = computed(() => BannerMode[this.look().toUpperCase() as keyof typeof BannerMode]);
  protected readonly look = computed(() => {
    const name = this.data$()?.mode.toLowerCase() ?? 'error';
    if (name === 'information') return 'info';
    return ['warning', 'info', 'error'].includes(name) ? name : 'alarm';
  });

  constructor() {
    effect(() => {
      const data = this.data();
      if (data === undefined) return;
      untracked(() => (data ? this.show(data) : this.dismiss()));
    });
  }

  ngOnInit(): void {
    if (this.bindToFormDirective()) this.service.register(this);
  }

  ngOnDestroy(): void {
    this.service.forget(this);
  }

  show(data: BannerData): void {
    this.data$.set(data);
    this.showMore.set((data.messages?.length ?? 0) > 1 || (data.messageTranslations?.length ?? 0) > 1);
    this.isOpen.set(true);
    if (data.scrollIntoView === false) return;
    setTimeout(() => this.host.scrollIntoView?.({ behavior: 'smooth', block: 'start' }), 150);
  }

  /** The content stays until the banner has closed. */
  dismiss(): void {
    this.isOpen.set(false);
    setTimeout(() => {
      if (!this.isOpen()) this.data$.set(null);
    }, 300);
  }

  dismissImmediately(): void {
    this.isOpen.set(false);
    this.data$.set(null);
  }
}
