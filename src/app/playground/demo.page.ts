/*
 * Draws the demo that the route's resolver has put into the route data, either bare or under an
 * app bar with padded content. The component is already loaded by then, so the page has no waiting
 * state.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { PageTitleService } from '../core/browser/page-title.service';
import { AppBarComponent } from '../ui-kit/app-bar/app-bar.component';
import { LoadedDemo } from './demos';

/** The page around a demo. */
@Component({
  selector: 'pxa-playground-demo-page',
  imports: [AppBarComponent, IonContent, NgComponentOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page no-auth-page' },
  template: `
    @if (demo.isWholePage) {
      <div class="whole"><ng-container *ngComponentOutlet="demo.component" /></div>
    } @else {
      <pxa-app-bar defaultHref="/playground" [pageTitle]="title" />
      <ion-content class="ion-padding wide-page"><ng-container *ngComponentOutlet="demo.component" /></ion-content>
    }
  `,
  styles: `
    /* its header and its content stand in this page, as if it were its own */
    .whole,
    .whole > ::ng-deep * {
      display: contents;
    }
  `,
})
export class PlaygroundDemoPage {
  /**
   * Relies on a route that `withDemos` has given its resolver. On any other route this would be
   * undefined, and the next field would fail on it.
   */
  protected readonly demo = inject(ActivatedRoute).snapshot.data['demo'] as LoadedDemo;
  /**
   * So the list can say 'Html Sanitization' while the page says 'HTML Sanitization'.
   */
  protected readonly title = this.demo.pageTitle ?? this.demo.title;

  constructor() {
    inject(PageTitleService).setTitle(this.title);
  }
}
