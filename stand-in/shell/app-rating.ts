import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import { type Shape, wrongWith } from '../frame/shape';

const text = (value: unknown): boolean => value === null || typeof value === 'string';

const shape: Shape = {
  title: (value) => value === 'Negative Review Feedback',
  notes: (value) => typeof value === 'string' && value !== '' && value.length <= 1500,
  contactMe: 'boolean',
  'name?': text,
  'contactEmail?': text,
  'deviceModel?': text,
  'devicePlatform?': text,
  'deviceVersion?': text,
  'deviceManufacturer?': text,
  'deviceUa?': text,
  'deviceUuid?': text,
  'deviceIsTablet?': 'boolean',
  'deviceTouchInput?': 'boolean',
  'currentBreakpoint?': text,
  'version?': text,
  'build?': text,
  'supportCode?': text,
  'accessCode?': text,
  'tenantId?': text,
  'company?': text,
};

export const appRating: Area = {
  routes: () => [
    onGateway('POST /api/v1/feedback/submit', ({ body }) => {
      const wrong = wrongWith(body, shape);
      if (wrong) throw problem(400, wrong);
    }),
  ],
};
