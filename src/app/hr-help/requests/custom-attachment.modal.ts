import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, computed, inject, input, signal } from '@angular/core';
import { Subscription, concatMap, range, switchMap } from 'rxjs';
import { objectUrlOf } from '../../core/browser/object-url';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { AttachmentPlace } from '../core/hrsd-requests.service';
import { AttachmentReference, HrsdAttachmentKind } from '../core/hrsd.records';
import { AttachmentPictures } from './attachment-pictures.service';

/** All pages of an attachment, one below the other. */
@Component({
  selector: 'hrsd-custom-attachment',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'ion-page' },
  template: `
    <pxa-sheet [sheetTitle]="attachment().name">
      @if (displayNoPreview()) {
        <orvo-banner type="info" inline isOpen>{{ 'hrsd.attachment.noPreview' | transloco }}</orvo-banner>
      }
      @for (image of images(); track image; let index = $index) {
        <img [src]="image" [alt]="'hrsd.attachment.page' | transloco: { page: index + 1, name: attachment().name }" />
      }
      @if (isImageLoading()) {
        <pxa-list-spinner />
      }
      @if (error(); as failure) {
        <pxa-list-placeholder showRetry [error]="failure" (retry)="load()">{{
          'hrsd.attachment.notLoaded' | transloco
        }}</pxa-list-placeholder>
      }
    </pxa-sheet>
  `,
  styles: `
    img {
      display: block;
      width: 100%;
      max-width: var(--orvo_sys_width_read);
      margin: 0 auto var(--orvo_sys_space_m);
    }
  `,
})
export class HrsdCustomAttachmentModal implements OnInit {
  private readonly pictures = inject(AttachmentPictures);

  readonly requestId = input.required<string>();
  readonly attachment = input.required<AttachmentReference>();
  readonly docType = input.required<HrsdAttachmentKind>();
  readonly commentId = input<string>();

  /** In the order of the pages. */
  protected readonly images = signal<readonly string[]>([]);
  protected readonly isImageLoading = signal(true);
  protected readonly displayNoPreview = signal(false);
  protected readonly error = signal<unknown>(null);
  /** The addresses of the pictures hold until the modal has gone. */
  private readonly open = new Subscription();
  private readonly place = computed((): AttachmentPlace => ({
    requestId: this.requestId(),
    attachmentId: this.attachment().id,
    kind: this.docType(),
    commentId: this.commentId(),
  }));

  constructor() {
    inject(DestroyRef).onDestroy(() => this.open.unsubscribe());
  }

  ngOnInit(): void {
    this.load();
  }

  /** Also goes on where a page couldn't be had. */
  protected load(): void {
    this.isImageLoading.set(true);
    this.error.set(null);
    const known = this.images().length;
    const pages$ = this.pictures.countPages(this.place()).pipe(
      switchMap((count) => {
        this.displayNoPreview.set(count === 0);
        return range(known + 1, Math.max(count - known, 0));
      }),
      concatMap((page) => this.pictures.page(this.place(), page)),
    );
    this.open.add(
      pages$.subscribe({
        next: (picture) =>
          this.open.add(objectUrlOf(picture).subscribe((address) => this.images.update((all) => [...all, address]))),
        error: (error: unknown) => {
          this.error.set(error ?? true);
          this.isImageLoading.set(false);
        },
        complete: () => this.isImageLoading.set(false),
      }),
    );
  }
}
