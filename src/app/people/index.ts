import { AppArea } from '../core/pages/app-area';
import { PEOPLE_PERSON_ACTIONS, PEOPLE_PERSON_LINKS } from './people.links';
import { PEOPLE_MENU, PEOPLE_PAGES } from './people.pages';

export const peopleArea: AppArea = {
  pages: PEOPLE_PAGES,
  menu: PEOPLE_MENU,
  personLinks: PEOPLE_PERSON_LINKS,
  personActions: PEOPLE_PERSON_ACTIONS,
  texts: 'people',
  loadRoutes: () => import('./people.routes').then((module) => module.PEOPLE_ROUTES),
};
