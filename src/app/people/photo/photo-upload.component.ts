import { ChangeDetectionStrategy, Component, DestroyRef, computed, effect, inject, input, signal } from '@angular/core';
import { formChange } from '../../core/changes/form-change';
import { runningInQuillon } from '../../core/session/session';
import { AnalyticsAgentService } from '../../platform';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { EmployeePhotoSubmitService } from './employee-photo-submit.service';
import { EmployeePhotoAnalyticsEvents } from './photo.model';

/** How the new photo will look. */
@Component({
  selector: 'pxa-photo-upload',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      [title]="'mobile.people.photo.newPhoto' | transloco"
      [saving]="change.isSaving()"
      [hideSubmitButton]="isUnreadable()"
    >
      <form (submit)="$event.preventDefault(); submit()">
        @if (isUnreadable()) {
          <p role="alert">{{ 'mobile.people.photo.unreadable' | transloco }}</p>
        } @else if (address(); as photo) {
          <pxa-icon-photo [photo]="photo" (failed)="isUnreadable.set(true)" />
        }
        @if (change.isSaving()) {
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
  private readonly analytics = inject(AnalyticsAgentService);
  /** In megabytes. */
  private readonly maxSize = inject(runningInQuillon) ? 1 : 5;

  readonly employee = input.required<{ readonly id: string }>();
  readonly photo = input.required<Blob>();

  protected readonly change = formChange();
  protected readonly address = signal('');
  /** Others couldn't see it either. */
  protected readonly isUnreadable = signal(false);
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
    const [{ id }, photo] = [this.employee(), this.photo()];
    this.analytics.track(EmployeePhotoAnalyticsEvents.EmployeePhotoUploadSubmitted);
    this.change.run('Photo: new', { id, photo }, this.submission.upload({ id }, photo, this.maxSize));
  }
}
