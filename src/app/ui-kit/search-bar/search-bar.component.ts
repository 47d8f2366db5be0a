import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslocoPipe } from '@jsverse/transloco';
import { ShownTexts } from '../../core/text/shown-texts';
import { Keyboard } from '../../platform';
import { OrvoIcon } from '../../../ds/orvo-icon';

/** The pause in typing after which the app searches. */
export const SEARCH_DEBOUNCE = 400;

/** The search field above a list, with the way to its filters. */
@Component({
  selector: 'pxa-search-bar',
  imports: [IonButton, IonSearchbar, IonToolbar, OrvoIcon, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-toolbar>
      <ion-searchbar
        inputmode="search"
        enterkeyhint="search"
        showClearButton="focus"
        [class.beside-filter]="filterEnabled() && !hasFocus()"
        [searchIcon]="'ds/assets/icons/' + searchIcon() + '.svg'"
        [debounce]="debounce()"
        [placeholder]="label()"
        [attr.aria-label]="label()"
        (ionInput)="changed($event)"
        (ionClear)="cleared()"
        (ionFocus)="hasFocus.set(true); focus.emit($event)"
        (ionBlur)="hasFocus.set(false); blur.emit($event)"
      />
      @if (filterEnabled()) {
        <ion-button
          slot="end"
          fill="clear"
          shape="round"
          data-automation="search-filter"
          [class.away]="hasFocus()"
          [attr.aria-label]="'mobile.filter.filters' | transloco"
          (click)="showFilter.emit()"
        >
          <orvo-icon name="filter-sharp" aria-hidden="true" />
        </ion-button>
      }
    </ion-toolbar>
  `,
  styles: `
    ion-toolbar {
      --background: transparent;
      --padding-start: 0;
      --padding-end: 0;
      --min-height: calc(var(--orvo_sys_touch_target) + var(--orvo_sys_space_m));
      --color: var(--orvo_sys_color_text_highEmphasis_onLight);
      position: relative;
      overflow: hidden;
    }
    ion-button {
      /* a toolbar's buttons take their colour from it; this one stands on the page's own ground */
      --ion-toolbar-color: var(--orvo_sys_color_brand_onLight);
      min-width: 44px;
      min-height: 44px;
      transition: transform var(--orvo_sys_motion_quick);
    }
    .away {
      position: absolute;
      inset-inline-end: 0;
      transform: translateX(150%);
    }
    :host-context([dir='rtl']) .away {
      transform: translateX(-150%);
    }
  `,
})
export class SearchBarComponent {
  private readonly keyboard = inject(Keyboard);
  private readonly texts = inject(ShownTexts);

  readonly searchIcon = input('search-sharp');
  readonly filterEnabled = input(true);
  readonly debounce = input(SEARCH_DEBOUNCE);
  /** What the page searches for. The user's own text comes back by it, trimmed and late: only another one is written. */
  readonly query = input<string | null>(null);
  readonly placeHolderKey = input<string | null>();
  /** The field's own event: its target holds the text. */
  readonly inputChanged = output<Event>();
  readonly showFilter = output();
  // eslint-disable-next-line @angular-eslint/no-output-native -- the field's own events, under their own names
  readonly blur = output<Event>();
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly focus = output<Event>();

  protected readonly label = computed(() => this.texts.translate(this.placeHolderKey() || 'pellix.Search'));
  protected readonly hasFocus = signal(false);
  private readonly field = viewChild.required(IonSearchbar);
  private readonly host = viewChild.required<unknown, ElementRef<HTMLIonSearchbarElement>>(IonSearchbar, {
    read: ElementRef,
  });

  /** As the page knows it; the field itself may hold more by now. */
  private known = '';

  constructor() {
    afterRenderEffect(() => {
      const query = this.query() ?? '';
      if (query.trim() !== this.known.trim()) this.write(query);
    });
    // Ionic names what is inside the field in English, whatever its own label
    afterRenderEffect(() => void this.nameInner(this.label(), this.texts.translate('mobile.common.clear')));
  }

  setFocus(): Promise<void> {
    return this.field().setFocus();
  }

  /** Without reporting a search. */
  write(text: string): void {
    this.known = text;
    this.host().nativeElement.value = text;
  }
  clear(): void {
    this.write('');
  }

  protected changed(event: Event): void {
    this.known = (event.target as HTMLInputElement).value ?? '';
    this.inputChanged.emit(event);
  }

  protected cleared(): void {
    void this.keyboard.hide();
  }

  private async nameInner(label: string, clear: string): Promise<void> {
    const host = this.host().nativeElement;
    await this.field().getInputElement();
    // nothing is in there if the field went before it was drawn
    const name = (selector: string, text: string) => host.querySelector(selector)?.setAttribute('aria-label', text);
    name('input', label);
    name('.searchbar-clear-button', clear);
  }
}
