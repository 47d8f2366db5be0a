import { AppArea } from '../core/pages/app-area';
import { BenefitKeywords } from './benefits/benefit-keywords.service';
import {
  BENEFITS_PAGES,
  MODEL_MY_PAY_PAGES,
  PAY_MENU,
  PAY_PAGES,
  PAY_QUICKLINKS,
  RETIREMENT_PAGES,
  TAX_PAGES,
} from './pay.pages';

export * from './pay.pages';

export const payArea: AppArea = {
  pages: PAY_PAGES,
  menu: PAY_MENU,
  quicklinks: PAY_QUICKLINKS,
  keywordProviders: { BenefitKeywords },
  texts: 'pay',
  loadRoutes: () => import('./pay.routes').then((module) => module.PAY_ROUTES),
  topics: [
    {
      pages: RETIREMENT_PAGES,
      loadRoutes: () => import('./retirement/retirement.routes').then((module) => module.RETIREMENT_ROUTES),
    },
    {
      pages: TAX_PAGES,
      loadRoutes: () => import('./tax-forms/tax-forms.routes').then((module) => module.TAX_ROUTES),
    },
    {
      pages: MODEL_MY_PAY_PAGES,
      loadRoutes: () => import('./model-my-pay/model-my-pay.routes').then((module) => module.MODEL_MY_PAY_ROUTES),
    },
    {
      pages: BENEFITS_PAGES,
      loadRoutes: () => import('./benefits/benefits.routes').then((module) => module.BENEFITS_ROUTES),
    },
  ],
};
