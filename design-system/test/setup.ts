import '../dist/orvo/orvo.css';
import { defineCustomElements } from '../loader';
import { afterEach, beforeEach } from 'vitest';

await defineCustomElements(window, { resourcesUrl: new URL('/dist/orvo/', location.href).href });
// Tab may have led out of this frame in the test before
beforeEach(() => window.focus());
afterEach(() => document.body.replaceChildren());
