import { ChangeDetectionStrategy, Component, ElementRef, inject, viewChild } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { ActivatedRouteTracker } from '../../core/navigation/activated-route-tracker';
import { IS_IN_DETAIL_PANE } from '../../ui-kit/split-view/split-view.component';
import { focusOnDetail } from './entered-page';

interface PageLife {
  ionViewWillEnter?(): void;
  ionViewDidEnter?(): void;
  ionViewWillLeave?(): void;
  ionViewDidLeave?(): void;
}

/** One page beside the page that it belongs to. The next one takes its place. */
@Component({
  selector: 'pxa-detail-pane',
  imports: [RouterOutlet],
  providers: [{ provide: IS_IN_DETAIL_PANE, useValue: true }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<router-outlet (activate)="entered($event)" (deactivate)="left($event)" />',
  styles: `
    :host {
      position: absolute;
      inset: 0;
    }
  `,
})
export class DetailPaneComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly tracker = inject(ActivatedRouteTracker);
  private readonly outlet = viewChild.required(RouterOutlet);

  protected entered(page: PageLife): void {
    this.tracker.update(page, this.outlet().activatedRoute);
    // the hooks that the page stack calls
    page.ionViewWillEnter?.();
    page.ionViewDidEnter?.();
    // who has chosen something reads on there; a page that fills the pane by itself keeps the focus
    const focused = this.host.ownerDocument.activeElement;
    if (focused instanceof HTMLElement && focused.tabIndex >= 0)
      setTimeout(() => focusOnDetail(this.host.ownerDocument));
  }

  protected left(page: PageLife): void {
    page.ionViewWillLeave?.();
    page.ionViewDidLeave?.();
  }
}
