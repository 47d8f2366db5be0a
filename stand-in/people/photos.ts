import { Answer, problem } from '../frame/answer';
import { type Area, onGateway, type SignedInRequest } from '../frame/area';
import { jsonIn, partsOf } from '../frame/multipart';
import { employeeWithId } from '../talent/performance-people';
import { type Employee, leads } from '../workforce';
import { avatar } from './avatars';
import { decideChange } from './changes';
import { employeeOf, mayLookAfter } from './people';
import { forgetPhotos, photoOf, type Picture, setPhoto } from './stored-photos';

const MEGABYTE = 1024 * 1024;

const initialsOf = ({ firstName, preferredName, lastName }: Employee): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" fill="#dbe7ec"/><text
    x="48" y="60" font-family="sans-serif" font-size="34" text-anchor="middle" fill="#1d4654">${
      (preferredName ?? firstName).charAt(0) + lastName.charAt(0)
    }</text></svg>`;

/** Faces: shown to everybody, changed by their owners and by those who lead them. */
export const photos: Area = {
  flagsFor: (user, { eeid }) => {
    const isLed = leads(user.eeid, eeid);
    return {
      CORE_TEAM_EMPLOYEE_PHOTO_CREATE: isLed,
      CORE_TEAM_EMPLOYEE_PHOTO_UPDATE: isLed,
      CORE_TEAM_EMPLOYEE_PHOTO_DELETE: isLed,
    };
  },
  routes: (world) => {
    forgetPhotos();
    const change = (request: SignedInRequest, approvers: unknown, photo: Picture | null) => {
      const { eeid, coid } = employeeOf(request);
      if (!Array.isArray(approvers)) throw problem(400, 'approvers is a list');
      const withApprovers = { ...request, body: { approvers } };
      return decideChange(world, withApprovers, {
        eeid,
        coid,
        jobCode: 'Picture',
        description: photo ? 'New photo' : 'Removed photo',
        photo,
        apply: () => setPhoto(eeid, photo),
      });
    };
    const asked = (request: SignedInRequest) => {
      const employee = employeeOf(request);
      if (!request.query.get('coid')) throw problem(400, 'coid is missing');
      if (!mayLookAfter(request.user, employee)) throw problem(403, 'Only for oneself and one’s team');
      return employee;
    };
    return [
      onGateway('GET /api/v1/employees/:eeid/photo', (request) => {
        // the performance service knows people by ids of its own, and has a picture for everybody
        const known = employeeWithId(request.params['eeid'] ?? '');
        const photo = photoOf(known ?? employeeOf(request));
        if (!photo && known) return new Answer(200, { 'content-type': 'image/svg+xml' }, initialsOf(known));
        if (!photo) throw problem(404, 'No photo');
        return 'content' in photo
          ? new Answer(200, { 'content-type': photo.type }, photo.content)
          : new Answer(200, { 'content-type': 'image/svg+xml' }, avatar(photo.portrait));
      }),
      onGateway('POST /api/v1/employees/:eeid/photo', (request) => {
        asked(request);
        const parts = partsOf(request);
        const { file } = parts;
        if (file?.fileName !== 'photo-upload.jpeg') throw problem(400, 'The form lacks the file "photo-upload.jpeg"');
        const limit = Number(request.query.get('maxSize') ?? 5) * MEGABYTE;
        if (file.content.length === 0 || file.content.length > limit) throw problem(400, 'The size of the photo');
        return change(request, jsonIn(parts, 'approvers'), { type: file.type ?? 'image/jpeg', content: file.content });
      }),
      onGateway('DELETE /api/v1/employees/:eeid/photo', (request) => {
        const employee = asked(request);
        if (!photoOf(employee)) throw problem(404, 'No photo');
        const { approvers } = (request.body ?? {}) as { approvers?: unknown };
        return change(request, approvers, null);
      }),
    ];
  },
};
