import { Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, take } from 'rxjs';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { Changes } from '../../core/changes/changes.service';
import { PendingInboxItemsService } from '../../core/changes/pending-inbox-items.service';
import { PENDING_REQUESTS_PAGE } from '../../core/changes/pending-requests-page';
import { Employee } from '../../core/employee-data/people/employee.model';
import { showFailure } from '../../core/errors/toast.actions';
import { LoggerService } from '../../core/logging/logger.service';
import { NavigationService } from '../../core/navigation/navigation.service';
import { whileOnPage } from '../../core/navigation/shown-page';
import { AlertsService } from '../../core/overlays/alerts.service';
import { FormDialogs } from '../../core/overlays/form-dialogs.service';
import { PagesService } from '../../core/pages/pages.service';
import { AnalyticsAgentService, AnalyticsEvent } from '../../platform';
import { runningInQuillon } from '../../core/session/session';
import { DEVICE_CAMERA, PictureOptions, pictureToBlob } from '../../platform/camera';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { PeopleConstants } from '../people-constants';
import { EmployeePhotoSubmitService } from './employee-photo-submit.service';
import { PhotoRights } from './photo-rights';
import { CHOOSE_PHOTO, EmployeePhotoAnalyticsEvents as events, PHOTO_MODAL, TAKE_PHOTO } from './photo.model';

type Face = Pick<Employee, 'id' | 'fullName' | 'photoId'>;

/** What can be done with a photo, from the choice of a picture to its end. */
@Injectable({ providedIn: 'root' })
export class EmployeePhotoFlowService {
  private readonly authentication = inject(AuthManagementService);
  private readonly changes = inject(Changes);
  private readonly camera = inject(DEVICE_CAMERA);
  private readonly store = inject(Store);
  private readonly dialogs = inject(FormDialogs);
  private readonly alerts = inject(AlertsService);
  private readonly submission = inject(EmployeePhotoSubmitService);
  private readonly pending = inject(PendingInboxItemsService);
  private readonly navigation = inject(NavigationService);
  private readonly pages = inject(PagesService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly logger = inject(LoggerService);
  private readonly whileOnPage = whileOnPage();
  /** The host takes no others. */
  readonly fileTypes = inject(runningInQuillon) ? ['image/jpg', 'image/jpeg', 'image/png'] : [];

  /** `chooseFile` opens the page's file chooser, which a browser has in place of a photo library. */
  actionsFor(
    person: Face,
    rights: PhotoRights,
    chooseFile: () => void,
    { isOnDetailPage = false } = {},
  ): readonly PageAction[] {
    const trackOnDetailPage = (event: AnalyticsEvent) => {
      if (isOnDetailPage) this.analytics.track(event);
    };
    const mayReplace = person.photoId ? rights.update : rights.create;
    const actions: PageAction[] = [];
    if (mayReplace && this.camera.isAvailable()) {
      actions.push(
        {
          label: { translationKey: 'mobile.people.photo.take' },
          icon: 'camera-outline',
          handler: () => {
            trackOnDetailPage(events.EmployeePhotoDetailTakePhotoClicked);
            this.afterSignIn(() => void this.getPicture(person, TAKE_PHOTO));
          },
        },
        {
          label: { translationKey: 'mobile.people.photo.choose' },
          icon: 'image-outline',
          handler: () => {
            trackOnDetailPage(events.EmployeePhotoDetailChoosePhotoClicked);
            this.afterSignIn(() => void this.getPicture(person, CHOOSE_PHOTO));
          },
        },
      );
    } else if (mayReplace) {
      actions.push({
        label: { translationKey: 'mobile.people.photo.choose' },
        icon: 'image-outline',
        handler: () => {
          trackOnDetailPage(events.EmployeePhotoDetailChoosePhotoClicked);
          this.afterSignIn(chooseFile);
        },
      });
    }
    if (person.photoId && rights.delete) {
      actions.push({
        label: { translationKey: 'mobile.people.photo.delete' },
        isDestructive: true,
        icon: 'trash-outline',
        handler: () => this.afterSignIn(() => void this.delete(person)),
      });
    }
    return actions;
  }

  /** Shows the picture before it is sent. */
  async confirm(employee: Pick<Employee, 'id'>, photo: Blob): Promise<void> {
    await this.dialogs.open(async () => (await import('./photo-upload.component')).PhotoUploadComponent, {
      id: PHOTO_MODAL,
      componentProps: { employee, photo },
    });
  }

  /** A photo waits for approval: says so, and leads to the request. */
  async showPending(employeeId: string): Promise<void> {
    this.analytics.track(events.EmployeePhotoPendingDialog);
    const message = { header: 'mobile.people.photo.pendingTitle', message: 'mobile.people.photo.pendingMessage' };
    const canShow = await firstValueFrom(this.pages.isPageEnabled(PENDING_REQUESTS_PAGE).pipe(this.whileOnPage), {
      defaultValue: null,
    });
    if (canShow === null) return;
    if (!canShow) return this.alerts.tell(message);
    const agrees = await this.alerts.ask(message, {
      cancel: 'pellix.Cancel',
      confirm: 'mobile.people.photo.viewRequest',
    });
    if (agrees) this.openRequests(employeeId);
  }

  private openRequests(employeeId: string): void {
    const jobCode = PeopleConstants.Picture;
    this.pending
      .getPendingInboxItemsById(employeeId, jobCode)
      .pipe(take(1))
      .subscribe((list) => {
        const [only, ...others] = list?.items ?? [];
        const isSingle = !!only && others.length === 0;
        this.analytics.track(
          isSingle ? events.EmployeePhotoPendingDialogToDetail : events.EmployeePhotoPendingDialogToInbox,
        );
        const selfHref = isSingle ? encodeURIComponent(only._links.self.href) : undefined;
        this.navigation.forward(PENDING_REQUESTS_PAGE, { queryParams: { employeeId, jobCode, selfHref } });
      });
  }

  /** The server takes photos only from somebody who has signed in lately: better asked now than after the choice. */
  private afterSignIn(task: () => void): void {
    this.authentication.performHighRiskTask(task);
  }

  private async getPicture(person: Face, options: PictureOptions): Promise<void> {
    try {
      const picture = await this.camera.getPicture(options);
      if (!picture) return;
      const photo = pictureToBlob(picture);
      this.analytics.track(events.PhotoObtained(options.sourceType));
      await this.confirm(person, photo);
    } catch (error) {
      this.logger.warn('EmployeePhotoFlowService: no picture.', { error });
      this.store.dispatch(showFailure('mobile.people.photo.noPicture'));
    }
  }

  private async delete(person: Face): Promise<void> {
    const agrees = await this.alerts.ask(
      { message: 'mobile.people.photo.deleteQuestion', values: { name: person.fullName } },
      { cancel: 'pellix.Cancel', confirm: 'pellix.Delete', isDestructive: true },
    );
    if (!agrees) return;
    this.analytics.track(events.EmployeePhotoDeleteSubmitted);
    this.changes.run('Photo: delete', person.id, this.submission.delete(person));
  }
}
