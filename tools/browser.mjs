import { ensureChromium } from './install.mjs';

ensureChromium();
