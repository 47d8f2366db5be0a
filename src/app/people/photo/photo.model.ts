import { AnalyticsEvent } from '../../platform';
import { PictureOptions, PictureSource } from '../../platform/camera';

/** What a face in a person's header offers. */
export enum IndicatorMode {
  EDIT_ACTIONS = 'EDIT_ACTIONS',
  PENDING_ACTIONS = 'PENDING_ACTIONS',
  NO_ACTION = 'NO_ACTION',
}
export const INDICATOR_ICONS: Readonly<Record<IndicatorMode, string>> = {
  EDIT_ACTIONS: 'ADD_PHOTO',
  PENDING_ACTIONS: 'time',
  NO_ACTION: '',
};
export const INDICATOR_TEXTS: Readonly<Record<IndicatorMode, string>> = {
  EDIT_ACTIONS: 'mobile.people.photoAvatar.accessibility.edit',
  PENDING_ACTIONS: 'mobile.people.photoAvatar.accessibility.pending',
  NO_ACTION: 'mobile.people.photoAvatar.accessibility.noIndicator',
};

export const PHOTO_MODAL = 'photo-upload-modal';
export const PHOTO_FILE_NAME = 'photo-upload.jpeg';

const picture = {
  destinationType: 'DATA_URL',
  encodingType: 'JPEG',
  mediaType: 'PICTURE',
  correctOrientation: true,
} as const;
export const TAKE_PHOTO: PictureOptions = {
  ...picture,
  sourceType: PictureSource.Camera,
  quality: 80,
  cameraDirection: 'FRONT',
};
export const CHOOSE_PHOTO: PictureOptions = { ...picture, sourceType: PictureSource.Library };

const event = (what: string, properties?: AnalyticsEvent['properties']): AnalyticsEvent => ({
  eventName: `Mobile - HR - Employee Photo ${what}`,
  ...(properties && { properties }),
});
export const EmployeePhotoAnalyticsEvents = {
  EmployeePhotoUploadSubmitted: event('upload submitted'),
  EmployeePhotoDeleteSubmitted: event('delete submitted'),
  EmployeePhotoPendingDialog: event('Pending Dialog shown'),
  EmployeePhotoPendingDialogToDetail: event('Pending Dialog view request to item detail'),
  EmployeePhotoPendingDialogToInbox: event('Pending Dialog view request to inbox'),
  EmployeePhotoDetailTakePhotoClicked: event('Detail Take Photo clicked'),
  EmployeePhotoDetailChoosePhotoClicked: event('Detail Choose Photo clicked'),
  EmployeePhotoDetailEditButtonClicked: event('Detail Edit Button clicked'),
  EmployeePhotoDetailPendingPhotosClicked: (pendingPhotoCount: number) =>
    event('Detail Pending Photos clicked', { pendingPhotoCount }),
  IndicatorVisible: (mode: IndicatorMode) =>
    event(mode === IndicatorMode.EDIT_ACTIONS ? 'edit icon visible' : 'pending icon visible'),
  IndicatorClicked: event('icon clicked'),
  PhotoObtained: (source: PictureSource) =>
    event(source === PictureSource.Camera ? 'taken on device' : 'picked from album'),
};
