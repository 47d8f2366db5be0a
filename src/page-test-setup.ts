import { afterAll, vi } from 'vitest';

// The specs of a worker share their modules: an import that is cut off when its spec ends fails for all that follow.
afterAll(() => vi.dynamicImportSettled());

// jsdom has no layout, and no scrolling
Element.prototype.scrollIntoView = () => undefined;
