import { ensureChromium, ensureEngines } from './install.mjs';

ensureChromium();
ensureEngines();
