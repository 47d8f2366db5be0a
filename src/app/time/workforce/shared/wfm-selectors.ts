import * as companies from './component-companies.state';
import * as personas from './personas.state';
import { wfmPersonaActions } from './wfm-company.actions';

/** Companies and personas of the workforce product, for all of its pages. */
export const WfmSelectors = { ...companies, ...personas, ...wfmPersonaActions };
