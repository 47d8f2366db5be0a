import '../dist/orvo/orvo.css';
import { defineCustomElements } from '../loader';
import { afterEach } from 'vitest';

await defineCustomElements(window, { resourcesUrl: new URL('/dist/orvo/', location.href).href });
afterEach(() => document.body.replaceChildren());
