import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  untracked,
  viewChild,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, distinctUntilChanged, map, switchMap } from 'rxjs';
import { PendingInboxItemsService } from '../../core/changes/pending-inbox-items.service';
import { Employee } from '../../core/employee-data/people/employee.model';
import { NavigationService } from '../../core/navigation/navigation.service';
import { AnalyticsAgentService } from '../../platform';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { MoreActions } from '../../ui-kit/popover/more-actions.service';
import { FileSelectComponent } from '../../ui-kit/file-choice/file-select.component';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { PeopleConstants } from '../people-constants';
import { PHOTO_DETAILS_PAGE } from '../people.pages';
import { EmployeePhotoFlowService } from './employee-photo-flow.service';
import { PhotoRightsService } from './photo-rights';
import { EmployeePhotoAnalyticsEvents as events, INDICATOR_ICONS, INDICATOR_TEXTS, IndicatorMode } from './photo.model';

/** The small sign at a face: here a photo can be added, or one waits for approval. */
@Component({
  selector: 'pxa-icon-avatar',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (iconName(); as name) {
      <span><orvo-icon aria-hidden="true" [name]="name === 'ADD_PHOTO' ? 'camera-outline' : name" /></span>
    }
  `,
  styles: `
    /* the face doesn't grow with the letters either */
    span {
      display: flex;
      align-items: center;
      justify-content: center;
      width: 28px;
      height: 28px;
      border-radius: 50%;
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    orvo-icon {
      font-size: 20px;
    }
  `,
})
export class IconAvatarComponent {
  readonly iconName = input<string | null>();
}

/** Makes a face the way to its photo. */
@Component({
  selector: 'pxa-avatar-photo-upload-wrapper',
  imports: [FileSelectComponent, IconAvatarComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (leadsSomewhere()) {
      <button
        type="button"
        data-automation="photo-actions"
        [attr.aria-label]="accessibilityMsg() | transloco"
        (click)="handlePhotoUploadActions($event)"
      >
        <ng-container [ngTemplateOutlet]="face" />
        <pxa-icon-avatar [iconName]="iconName()" />
      </button>
    } @else {
      <ng-container [ngTemplateOutlet]="face" />
    }
    <ng-template #face><ng-content /></ng-template>
    <pxa-file-select [types]="flow.fileTypes" (validFileSelected)="handleValidFileSelected($event)" />
  `,
  styles: `
    :host {
      display: inline-block;
    }
    button {
      position: relative;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: none;
      cursor: pointer;
    }
    pxa-icon-avatar {
      position: absolute;
      inset-block-end: 0;
      inset-inline-end: 0;
    }
  `,
})
export class AvatarPhotoUploadWrapperComponent {
  protected readonly flow = inject(EmployeePhotoFlowService);
  private readonly rightsOf = inject(PhotoRightsService);
  private readonly pending = inject(PendingInboxItemsService);
  private readonly more = inject(MoreActions);
  private readonly navigation = inject(NavigationService);
  private readonly analytics = inject(AnalyticsAgentService);

  readonly employee = input.required<Employee>();
  private readonly fileSelect = viewChild.required(FileSelectComponent);

  private readonly state = toSignal(
    toObservable(computed(() => this.employee().id)).pipe(
      distinctUntilChanged(),
      switchMap((id) =>
        combineLatest({
          rights: this.rightsOf.of(id),
          waiting: this.pending.getPendingInboxItemsCountById(id, PeopleConstants.Picture).pipe(map(Boolean)),
        }),
      ),
    ),
  );
  private readonly actions = computed((): readonly PageAction[] => {
    const rights = this.state()?.rights;
    return rights ? this.flow.actionsFor(this.employee(), rights, () => this.fileSelect().openDialog()) : [];
  });
  protected readonly mode = computed(() => {
    if (this.actions().length === 0) return IndicatorMode.NO_ACTION;
    return this.state()?.waiting ? IndicatorMode.PENDING_ACTIONS : IndicatorMode.EDIT_ACTIONS;
  });
  protected readonly iconName = computed(() => INDICATOR_ICONS[this.mode()]);
  protected readonly accessibilityMsg = computed(() => INDICATOR_TEXTS[this.mode()]);
  protected readonly leadsSomewhere = computed(
    () => this.mode() !== IndicatorMode.NO_ACTION || !!this.employee().photoId,
  );

  constructor() {
    effect(() => {
      const mode = this.mode();
      untracked(() => {
        if (mode === IndicatorMode.NO_ACTION) return;
        this.more.prepare();
        this.analytics.track(events.IndicatorVisible(mode));
      });
    });
  }

  protected handlePhotoUploadActions(event: Event): void {
    this.analytics.track(events.IndicatorClicked);
    const { id, photoId } = this.employee();
    const view = () => this.navigation.forward(PHOTO_DETAILS_PAGE, { params: { id } });
    if (this.mode() === IndicatorMode.NO_ACTION) view();
    else if (this.mode() === IndicatorMode.PENDING_ACTIONS) void this.flow.showPending(id);
    else {
      const viewPhoto = {
        label: { translationKey: 'mobile.people.photo.view' },
        icon: 'person-outline',
        handler: view,
      };
      void this.more.showActionsPopover([...(photoId ? [viewPhoto] : []), ...this.actions()], event);
    }
  }

  protected handleValidFileSelected(file: File): void {
    void this.flow.confirm(this.employee(), file);
  }
}
