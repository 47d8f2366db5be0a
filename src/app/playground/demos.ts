import { Type, inject } from '@angular/core';
import { RedirectCommand, ResolveFn, Router, Routes } from '@angular/router';

/** One of the many pages behind one address: its key is the last piece. */
export interface Demo {
  readonly title: string;
  /** Its page's title, where the list calls it otherwise. */
  readonly pageTitle?: string;
  /** In the list that leads to it. */
  readonly icon?: string;
  readonly note?: string;
  /** Its component comes with a header and a content of its own. */
  readonly isWholePage?: boolean;
  readonly load: () => Promise<Type<unknown>>;
}
export type Demos = Readonly<Record<string, Demo>>;

export interface LoadedDemo extends Demo {
  readonly component: Type<unknown>;
}

/** The routes with the demo that their last piece names; an unknown one leads to the list. */
export function withDemos(routes: Routes, demos: Demos, list: string): Routes {
  const demo: ResolveFn<LoadedDemo> = async ({ url }) => {
    const router = inject(Router);
    const key = url.at(-1)?.path ?? '';
    if (!Object.hasOwn(demos, key)) return new RedirectCommand(router.parseUrl(list));
    return { ...demos[key], component: await demos[key].load() };
  };
  return routes.map((route) => (/\/:\w+$/.test(route.path ?? '') ? { ...route, resolve: { demo } } : route));
}
