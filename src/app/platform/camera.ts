import { InjectionToken } from '@angular/core';

export enum PictureSource {
  Library = 'PHOTOLIBRARY',
  Camera = 'CAMERA',
}

/** What pages ask of the device's camera. */
export interface PictureOptions {
  readonly sourceType: PictureSource;
  readonly destinationType: 'DATA_URL';
  readonly encodingType: 'JPEG';
  readonly mediaType: 'PICTURE';
  readonly correctOrientation: true;
  /** In percent. */
  readonly quality?: number;
  readonly cameraDirection?: 'FRONT';
}

/** Takes a photo, or lets the user choose one of the library. */
export interface DeviceCamera {
  /** A browser leaves both to its file chooser. */
  isAvailable(): boolean;
  /** JPEG as base64 text, with or without "data:" before it; null when the user leaves it. */
  getPicture(options: PictureOptions): Promise<string | null>;
}

/** It comes with the pages that ask for photos. */
export const DEVICE_CAMERA = new InjectionToken<DeviceCamera>('DEVICE_CAMERA', {
  providedIn: 'root',
  factory: () => ({
    isAvailable: () => false,
    getPicture: () => Promise.reject(new Error('A browser has a file chooser instead.')),
  }),
});

/** The picture as a file that can be sent. */
export function pictureToBlob(picture: string): Blob {
  const base64 = picture.replace(/^data:[^,]*,/, '');
  const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  return new Blob([bytes], { type: 'image/jpeg' });
}
