import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { provideStructures } from '../shared/structure-data.service';
import { POSITION_PAGES } from './positions.pages';

export const POSITION_ROUTES: Routes = [
  {
    path: '',
    providers: [provideStructures()],
    children: pageRoutes(POSITION_PAGES, {
      BsAllPositionsPage: () =>
        import('./all/view-all-positions.page').then((module) => module.ViewAllPositionsPageComponent),
      BsPositionsAddPage: () =>
        import('./form/add-position.page').then((module) => module.AddPositionContainerComponent),
      BsPositionsEditPage: () =>
        import('./form/edit-position.page').then((module) => module.EditPositionContainerComponent),
      BsPositionsHistoryPage: () =>
        import('./history/position-history.page').then((module) => module.PositionHistoryContainerComponent),
      BsPositionsMovePage: () =>
        import('./move/move-position.page').then((module) => module.MovePositionContainerComponent),
      BsPositionsPage: () => import('./list/view-positions.page').then((module) => module.ViewPositionsPageComponent),
      BsTreeSearchPage: () => import('./search/tree-search.page').then((module) => module.TreeSearchPageComponent),
    }),
  },
];
