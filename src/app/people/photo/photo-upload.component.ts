import { ChangeDetectionStrategy, Component, DestroyRef, computed, effect, inject, input, signal } from '@angular/core';
import { ModalController } from '../../core/overlays/modal-controller';
import { runningInQuillon } from '../../core/session/session';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeePhotoSubmitService } from './employee-photo-submit.service';
import { PHOTO_MODAL } from './photo.model';

/** How the new photo will look. */
@Component({
  selector: 'pxa-photo-upload',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [title]="'mobile.people.photo.newPhoto' | transloco" [disableSubmit]="submitting()">
      <form (submit)="$event.preventDefault(); submit()">
        @if (address(); as photo) {
          <pxa-icon-photo [photo]="photo" />
        }
        @if (submitting()) {
          <p role="status">{{ 'mobile.people.photo.sending' | transloco }}</p>
        }
      </form>
    </pxa-form>
  `,
  styles: `
    form {
      padding-block: var(--orvo_sys_space_l);
      text-align: center;
    }
  `,
})
export class PhotoUploadComponent {
  private readonly submission = inject(EmployeePhotoSubmitService);
  private readonly modals = inject(ModalController);
  /** In megabytes. */
  private readonly maxSize = inject(runningInQuillon) ? 1 : 5;

  readonly employee = input.required<{ readonly id: string }>();
  readonly photo = input.required<Blob>();

  protected readonly submitting = signal(false);
  protected readonly address = signal('');
  private readonly file = computed(() => this.photo());

  constructor() {
    effect((onCleanup) => {
      const address = URL.createObjectURL(this.file());
      this.address.set(address);
      onCleanup(() => URL.revokeObjectURL(address));
    });
    inject(DestroyRef).onDestroy(() => this.address.set(''));
  }

  protected submit(): void {
    if (this.submitting()) return;
    this.submitting.set(true);
    this.submission.upload(this.employee(), this.photo(), this.maxSize).subscribe({
      next: ({ kind }) => {
        // what was refused can be tried again
        if (kind === 'success' || kind === 'pending') {
          void this.modals.dismiss(undefined, undefined, PHOTO_MODAL).catch(() => false);
        }
      },
      complete: () => this.submitting.set(false),
      error: () => this.submitting.set(false),
    });
  }
}
