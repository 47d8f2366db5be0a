import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { InboxApiService } from '../../core/changes/inbox-api.service';
import { InboxItemDetails } from '../../core/changes/inbox-item';
import { ShownTexts } from '../../core/text/shown-texts';
import { MessageDialogService } from '../../ui-kit/dialogs/message-dialog.service';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { DELETED_FIELD, InboxDetailChangeState as State, changeStateOf, withoutLink } from './change-state';

const NOT_FOUND = 404;

/** One field of a change: what it will be, and what it was. */
@Component({
  selector: 'pxa-inbox-detail-change',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @switch (state()) {
      @case (states.DISPLAY_PHOTO) {
        <div class="photo">
          @if (photoFailed()) {
            <p>{{ 'mobile.people.photoLoadFail' | transloco }}</p>
          } @else {
            <h3>{{ 'pellix.Submitted' | transloco }}</h3>
            @if (wasRemoved()) {
              <p>{{ 'mobile.people.photoRemoved' | transloco }}</p>
            } @else if (photo()?.url; as url) {
              <img [src]="url" [alt]="name()" />
            } @else {
              <div class="frame"></div>
            }
          }
        </div>
      }
      @case (states.PLACE_HOLDER) {
        <div pxaRow>
          - <span rowLine>{{ name() }}</span>
        </div>
      }
      @default {
        <button pxaRow type="button" aria-haspopup="dialog" (click)="openDetails()">
          {{ value() || '-' }}
          @if (before(); as text) {
            <span rowLine>{{ text }}</span>
          }
          <span rowLine>{{ name() }}</span>
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .photo {
      padding: var(--orvo_sys_space_l);
    }
    h3 {
      margin: 0 0 var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_label);
    }
    p {
      margin: 0;
    }
    img,
    .frame {
      display: block;
      width: 12rem;
      max-width: 100%;
      aspect-ratio: 1;
      border-radius: var(--orvo_sys_radius_m);
      object-fit: cover;
      background: var(--orvo_sys_color_surface_sunken);
    }
  `,
})
export class InboxDetailChangeComponent {
  private readonly inbox = inject(InboxApiService);
  private readonly texts = inject(ShownTexts);
  private readonly dialog = inject(MessageDialogService);

  readonly name = input('');
  readonly oldValue = input<string | null>();
  readonly newValue = input<string | null>();
  readonly fieldId = input('');
  readonly fieldType = input<string>();
  readonly fieldStatus = input<string>();
  readonly itemDetails = input<InboxItemDetails | null>();
  readonly errorOnChange = output<string>();

  protected readonly states = State;
  protected readonly value = computed(() => withoutLink(this.newValue()));
  protected readonly state = computed(() =>
    changeStateOf(
      { type: this.fieldType(), oldValue: this.oldValue(), newValue: this.value() },
      this.itemDetails()?.jobCode,
    ),
  );
  protected readonly before = computed(() =>
    [State.DISPLAY_CHANGE, State.DISPLAY_BLANK_CHANGE].includes(this.state())
      ? this.texts.translate('mobile.inbox.simpleRowSubValue', { oldValue: this.oldValue() })
      : '',
  );

  private readonly fetched = rxResource({
    params: () => {
      const { jobViewType, jobId } = this.itemDetails() ?? {};
      const isWanted = this.state() === State.DISPLAY_PHOTO && this.fieldStatus() !== DELETED_FIELD;
      return isWanted ? { jobViewType: jobViewType ?? '', jobId: jobId ?? '', fieldId: this.fieldId() } : undefined;
    },
    stream: ({ params: { jobViewType, jobId, fieldId } }) =>
      this.inbox.getInboxFieldAsPhoto(jobViewType, jobId, fieldId),
  });
  protected readonly photo = computed(() => (this.fetched.hasValue() ? this.fetched.value() : undefined));
  protected readonly wasRemoved = computed(
    () => this.fieldStatus() === DELETED_FIELD || this.photo()?.error?.status === NOT_FOUND,
  );
  protected readonly photoFailed = computed(
    () => !!this.fetched.error() || (!!this.photo()?.error && !this.wasRemoved()),
  );

  constructor() {
    effect(() => {
      if (this.photoFailed()) this.errorOnChange.emit(this.texts.translate('mobile.common.error.somethingWentWrong'));
    });
    // the browser keeps a picture for as long as it has an address
    effect((onCleanup) => {
      const url = this.photo()?.url;
      if (url) onCleanup(() => URL.revokeObjectURL(url));
    });
  }

  protected openDetails(): void {
    void this.dialog.show(this.before(), this.name(), this.value());
  }
}
