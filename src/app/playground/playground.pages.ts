/*
 * Gives the playground's pages their ids and pairs each id with a route, in one list per topic.
 * The as const keeps ids and routes as literal types, while satisfies checks the lists against
 * PageMetadata without widening them.
 */
import { PageMetadata } from '../core/pages/page-metadata';

export const PLAYGROUND_PAGE = 'PlaygroundPage';
export const COMPONENTS_PLAYGROUND_PAGE = 'ComponentsPlaygroundPage';
export const FEATURES_PLAYGROUND_PAGE = 'FeaturesPlaygroundPage';
export const RECIPES_PLAYGROUND_PAGE = 'RecipesPlaygroundPage';
export const COMPONENTS_PLAYGROUND_CHILD_PAGE = 'ComponentsPlaygroundChildPage';
export const FEATURES_PLAYGROUND_CHILD_PAGE = 'FeaturesPlaygroundChildPage';
export const RECIPES_PLAYGROUND_CHILD_PAGE = 'RecipesPlaygroundChildPage';
export const GEOLOCATION_DEMO_PAGE = 'GeolocationDemoPage';

export const PLAYGROUND_PAGES = [
  { id: PLAYGROUND_PAGE, route: 'playground' },
] as const satisfies readonly PageMetadata[];

/**
 * One id covers all the child pages; the :page parameter tells which of them is meant.
 */
export const COMPONENTS_PAGES = [
  { id: COMPONENTS_PLAYGROUND_PAGE, route: 'playground/components' },
  { id: COMPONENTS_PLAYGROUND_CHILD_PAGE, route: 'playground/components/:page' },
] as const satisfies readonly PageMetadata[];

/**
 * The geolocation route belongs to this list although it doesn't begin with playground/features.
 */
export const FEATURES_PAGES = [
  { id: FEATURES_PLAYGROUND_PAGE, route: 'playground/features' },
  { id: FEATURES_PLAYGROUND_CHILD_PAGE, route: 'playground/features/:feature' },
  { id: GEOLOCATION_DEMO_PAGE, route: 'playground/geolocation/usage' },
] as const satisfies readonly PageMetadata[];

export const RECIPES_PAGES = [
  { id: RECIPES_PLAYGROUND_PAGE, route: 'playground/recipes' },
  { id: RECIPES_PLAYGROUND_CHILD_PAGE, route: 'playground/recipes/:recipe' },
] as const satisfies readonly PageMetadata[];
