import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { Subscription } from 'rxjs';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AttachmentPlace } from '../core/hrsd-requests.service';
import { AttachmentPictures } from './attachment-pictures.service';

type Picture = { readonly kind: 'loading' | 'none' | 'failed' } | { readonly kind: 'shown'; readonly address: string };

/** An attachment by its name, from the start; the picture of its first page follows once the card is in view. */
@Component({
  selector: 'hrsd-attachment-card',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button type="button" (click)="opened.emit()">
      <span class="picture">
        @switch (picture().kind) {
          @case ('shown') {
            <img alt="" [src]="address()" />
          }
          @case ('loading') {
            <orvo-progress-circular indeterminate size="small" [description]="'mobile.common.loading' | transloco" />
          }
          @case ('none') {
            <orvo-icon name="document-outline" aria-hidden="true" />
          }
          @case ('failed') {
            <orvo-icon name="alert-circle-outline" aria-hidden="true" />
          }
        }
      </span>
      <span class="texts">
        <span class="name">{{ name() }}</span>
        @if (picture().kind === 'none') {
          <span>{{ 'hrsd.attachment.noPreview' | transloco }}</span>
        }
        @if (picture().kind === 'failed') {
          <span role="alert">{{ 'hrsd.attachment.notLoaded' | transloco }}</span>
        }
      </span>
    </button>
    @if (picture().kind === 'failed') {
      <orvo-button emphasis="low" (click)="load()">{{ 'mobile.common.tryAgain' | transloco }}</orvo-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }
    /* with large letters the name finds its place below the picture */
    button {
      display: flex;
      flex: 1;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--orvo_sys_space_m);
      min-width: 0;
      padding: var(--orvo_sys_space_s) 0;
      border: 0;
      background: none;
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_small);
      text-align: start;
      cursor: pointer;
    }
    .picture {
      display: flex;
      flex: none;
      align-items: center;
      justify-content: center;
      width: 4.5rem;
      height: 4.5rem;
      overflow: hidden;
      border: 1px solid var(--orvo_sys_color_divider);
      border-radius: var(--orvo_sys_radius_m);
      background: var(--orvo_sys_color_surface_sunken);
      font-size: 1.5rem;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
      object-position: top;
    }
    .texts {
      display: flex;
      flex: 1 1 7rem;
      flex-direction: column;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .name {
      color: var(--orvo_sys_color_text_highEmphasis_onLight);
      font: var(--orvo_sys_type_row);
    }
  `,
})
export class AttachmentCardComponent {
  private readonly pictures = inject(AttachmentPictures);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly place = input.required<AttachmentPlace>();
  readonly name = input.required<string>();
  readonly opened = output();

  protected readonly picture = signal<Picture>({ kind: 'loading' });
  private loading?: Subscription;

  constructor() {
    const destroyRef = inject(DestroyRef);
    destroyRef.onDestroy(() => this.loading?.unsubscribe());
    afterNextRender(() => {
      if (typeof IntersectionObserver === 'undefined') return this.load();
      const view = new IntersectionObserver((entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
        view.disconnect();
        this.load();
      });
      view.observe(this.host);
      destroyRef.onDestroy(() => view.disconnect());
    });
  }

  protected address(): string {
    const picture = this.picture();
    return picture.kind === 'shown' ? picture.address : '';
  }

  protected load(): void {
    this.loading?.unsubscribe();
    this.picture.set({ kind: 'loading' });
    this.loading = this.pictures.firstPage(this.place()).subscribe({
      next: (address) => this.picture.set(address ? { kind: 'shown', address } : { kind: 'none' }),
      error: () => this.picture.set({ kind: 'failed' }),
    });
  }
}
