import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { AuthManagementService } from '../../auth/reauthentication/auth-management.service';
import { gatewayForTests } from '../../core/http/gateway.fixtures';
import { pictureToBlob } from '../../platform/camera';
import { EmployeePhotoService } from './employee-photo.service';

test.each([
  [0, ['coid=C1']],
  [5, ['coid=C1', 'maxSize=5']],
])('a photo is sent as one file, with the limit %i as %o', (maxSize, query) => {
  TestBed.configureTestingModule({
    providers: [
      ...gatewayForTests().providers,
      {
        provide: AuthManagementService,
        useValue: { attachHighRiskFeatureHttpHeader: () => ({ 'High-Risk-Feature': 'true' }) },
      },
    ],
  });
  const photo = new Blob(['png'], { type: 'image/png' });
  const approvers = [{ eeid: '7', name: 'Maya' }];
  TestBed.inject(EmployeePhotoService).submitPhotoUploadRequest('100311|C1', photo, approvers, maxSize).subscribe();
  const { request } = TestBed.inject(HttpTestingController).expectOne(({ url }) =>
    url.endsWith('/api/v1/employees/100311/photo'),
  );
  const form = request.body as FormData;
  expect([...form.keys()]).toEqual(['file', 'approvers']);
  expect([(form.get('file') as File).name, form.get('approvers')]).toEqual([
    'photo-upload.jpeg',
    JSON.stringify(approvers),
  ]);
  expect(request.params.toString().split('&')).toEqual(query);
  expect([request.headers.get('High-Risk-Feature'), request.headers.has('Content-Type')]).toEqual(['true', false]);
});

test.each(['data:image/jpeg;base64,/9j/4A==', '/9j/4A=='])('the camera’s answer %s becomes a file', async (picture) => {
  const file = pictureToBlob(picture);
  expect([file.type, [...new Uint8Array(await file.arrayBuffer())]]).toEqual(['image/jpeg', [255, 216, 255, 224]]);
});
