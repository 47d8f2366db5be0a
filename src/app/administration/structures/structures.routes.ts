import { Routes } from '@angular/router';
import { pageRoutes } from '../../core/pages/app-area';
import { provideStructures } from '../shared/structure-data.service';
import { STRUCTURE_PAGES } from './structures.pages';

export const STRUCTURE_ROUTES: Routes = [
  {
    path: '',
    providers: [provideStructures()],
    children: pageRoutes(STRUCTURE_PAGES, {
      BsHomePage: () => import('./home/structure-home.page').then((module) => module.StructureHomePage),
      BsTreeListPage: () => import('./list/tree-list.page').then((module) => module.TreeListPageComponent),
      BsAddTreePage: () => import('./settings/add-tree.page').then((module) => module.AddTreeContainerComponent),
      BsTreeStructurePage: () => import('./tree/data-tree.page').then((module) => module.DataTreePageComponent),
    }),
  },
];
