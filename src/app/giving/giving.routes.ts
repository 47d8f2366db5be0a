import { Routes } from '@angular/router';

export const GIVING_ROUTES: Routes = [];
