import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';

const languages = [
  { code: '1033', isoCultureCode: 'en-US', description: 'English (United States)' },
  { code: '3084', isoCultureCode: 'fr-CA', description: 'Français (Canada)' },
];

/** The languages that a company offers its people. */
export const languagesArea: Area = {
  flags: () => ({ CHANGE_LANGUAGE_VIEW: true }),
  routes: () => [
    onGateway('GET /api/v1/languages', () => languages),
    onGateway('PUT /api/v1/languages/preference', ({ body }) => {
      const { code } = (body ?? {}) as { code?: unknown };
      const language = languages.find((one) => one.code === code);
      if (!language) throw problem(400, 'No such language');
      return language;
    }),
  ],
};
