/*
 * Draws a set of sample cards from a table in which each entry says which parts its card has. One
 * template serves them all and tests the parts in a fixed order: picture, header, text, list,
 * footer. The wording and the picture are shared by the cards, so entries differ in layout alone.
 * Nothing reacts to a tap, as the buttons have no handlers.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonAvatar } from '@ionic/angular/ion-avatar';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCard } from '@ionic/angular/ion-card';
import { IonCardContent } from '@ionic/angular/ion-card-content';
import { IonCardHeader } from '@ionic/angular/ion-card-header';
import { IonCardSubtitle } from '@ionic/angular/ion-card-subtitle';
import { IonCardTitle } from '@ionic/angular/ion-card-title';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonThumbnail } from '@ionic/angular/ion-thumbnail';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { DocLayoutComponent } from '../doc-layout.component';

/**
 * Every part is optional, and a part left out is simply not drawn. The order of the properties in
 * an entry has no effect, because the template fixes the order on the card.
 */
interface ExampleCard {
  /** Where its picture stands. */
  readonly picture?: 'top' | 'start' | 'end' | 'frame';
  /**
   * Meant for cards whose picture is missing, 'top' or 'frame'. With 'start' and 'end' the title
   * and subtitle already stand next to the picture, so setting this too would print them twice.
   */
  readonly hasHeader?: boolean;
  readonly hasText?: boolean;
  readonly hasTaxes?: boolean;
  /** Icons at the end of its footer. */
  readonly icons?: readonly string[];
}

/**
 * Each name serves as the icon, as the button's aria-label and as the tracking key, so a name
 * should not occur twice in one list.
 */
const SHARING = ['attach-sharp', 'share-social-sharp', 'heart'];
const MORE = ['star', 'share-social-sharp', 'ellipsis-vertical'];

/**
 * Cards are tracked by index because they have no key of their own. Any picture other than 'top'
 * and 'frame' falls into the item branch, where 'start' gives an avatar and everything else a
 * thumbnail at the end, so a new kind of picture needs its own branch before that one. An empty
 * icons array still counts as present and would draw the footer with its two text buttons. In a
 * frame the image fills a height of 8rem and is cropped, not squeezed, by object-fit.
 */
@Component({
  // the name under which developers know it
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'cards-demo-page',
  imports: [
    DocLayoutComponent,
    IonAvatar,
    IonButton,
    IonButtons,
    IonCard,
    IonCardContent,
    IonCardHeader,
    IonCardSubtitle,
    IonCardTitle,
    IonItem,
    IonLabel,
    IonList,
    IonThumbnail,
    IonToolbar,
    UiKitSharedModule,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <p class="medium-emphasis-text">Cards hold what belongs together: a title, a picture, a text, what can be done.</p>
    <pxa-doc-layout>
      @for (card of cards; track $index) {
        <ion-card>
          @if (card.picture === 'top') {
            <img [src]="placeholderImageUrl" [alt]="placeholderImageAlt" />
          } @else if (card.picture === 'frame') {
            <div class="frame"><img image-fit [src]="placeholderImageUrl" [alt]="placeholderImageAlt" /></div>
          } @else if (card.picture) {
            <ion-item lines="none" class="ion-no-padding">
              @if (card.picture === 'start') {
                <ion-avatar slot="start"><img [src]="placeholderImageUrl" [alt]="placeholderImageAlt" /></ion-avatar>
              } @else {
                <ion-thumbnail slot="end"
                  ><img [src]="placeholderImageUrl" [alt]="placeholderImageAlt"
                /></ion-thumbnail>
              }
              <ion-label>
                <h3>{{ cardTitle }}</h3>
                <p>{{ cardSubtitle }}</p>
              </ion-label>
            </ion-item>
          }
          @if (card.hasHeader) {
            <ion-card-header>
              <ion-card-title>{{ cardTitle }}</ion-card-title>
              <ion-card-subtitle>{{ cardSubtitle }}</ion-card-subtitle>
            </ion-card-header>
          }
          @if (card.hasText) {
            <ion-card-content>{{ placeholderText }}</ion-card-content>
          }
          @if (card.hasTaxes) {
            <ion-list>
              @for (tax of taxes; track tax.name) {
                <ion-item>
                  <ion-label>
                    <h3>{{ tax.name }}</h3>
                    <p>{{ tax.description }}</p>
                  </ion-label>
                </ion-item>
              }
            </ion-list>
          }
          @if (card.icons; as icons) {
            <ion-toolbar class="footer">
              <ion-buttons slot="start">
                @for (action of [action1, action2]; track action) {
                  <ion-button color="secondary" fill="clear" shape="round">{{ action }}</ion-button>
                }
              </ion-buttons>
              <ion-buttons slot="end">
                @for (icon of icons; track icon) {
                  <ion-button color="secondary" fill="clear" [attr.aria-label]="icon">
                    <orvo-icon slot="icon-only" [name]="icon" />
                  </ion-button>
                }
              </ion-buttons>
            </ion-toolbar>
          }
        </ion-card>
      }
    </pxa-doc-layout>
  `,
  styles: `
    .medium-emphasis-text {
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
    }
    ion-card {
      margin: 0 !important;
    }
    img {
      display: block;
      width: 100%;
    }
    .frame {
      height: 8rem;
    }
    img[image-fit] {
      height: 100%;
      object-fit: cover;
    }
    .footer {
      --background: transparent;
      --color: inherit;
    }
  `,
})
export class CardsDemoPage {
  protected readonly cardTitle = 'Card title';
  protected readonly cardSubtitle = 'Card subtitle';
  /**
   * A relative address, resolved against the base address of the document and not against the
   * folder of this component.
   */
  protected readonly placeholderImageUrl = './assets/images/playground-images/image-placeholder-4_3.png';
  protected readonly placeholderImageAlt = 'placeholder image example';
  protected readonly placeholderText =
    'Card content At vero eos et accusamus et iusto odio dignissimos ducimus qui landitiis praesentium voluptatum deleniti atque corrupti.';
  /**
   * The footer tracks its text buttons by their wording, so the two actions have to differ.
   */
  protected readonly action1 = 'Action 1';
  protected readonly action2 = 'Action 2';
  /**
   * Tracked by name, since the description would not do as a key: the last two entries share the
   * same one.
   */
  protected readonly taxes = [
    { name: 'W2 (Federal)', description: '2017 Form W-2 Wage & Tax Statement' },
    { name: 'W4 (Federal)', description: "2017 Employee's Withholding Allowance Certificate" },
    { name: 'NJ-W4 (state)', description: "2017 Employee's Withholding Allowance Certificate" },
  ];
  /**
   * The third entry, for example, becomes an avatar with title and subtitle beside it, then the
   * text, then a footer with the MORE icons. The last has neither picture nor footer, just the
   * header and the list of taxes.
   */
  protected readonly cards: readonly ExampleCard[] = [
    { hasHeader: true, hasText: true },
    { picture: 'top', hasHeader: true, hasText: true, icons: SHARING },
    { picture: 'start', hasText: true, icons: MORE },
    { picture: 'end', hasText: true },
    { picture: 'frame', hasHeader: true, icons: SHARING },
    { hasHeader: true, hasTaxes: true },
  ];
}
