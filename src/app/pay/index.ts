export * from './pay.pages';
export const loadPayRoutes = () => import('./pay.routes').then((module) => module.PAY_ROUTES);
