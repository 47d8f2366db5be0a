import { createActionGroup, emptyProps, props } from '@ngrx/store';
import { CompanyInfo, PreLoginCompSettings } from './comp-settings.model';

interface ReadSettings {
  readonly tenantId: string;
  readonly value: PreLoginCompSettings;
  readonly timestamp: number;
}

export const compSettingsActions = createActionGroup({
  source: 'Comp Settings',
  events: {
    Load: props<{ payload: { tenantId: string } }>(),
    'Load Success': props<{ payload: ReadSettings }>(),
    /** The settings could not be read. The fall-back serves only where nothing better is known of the tenant. */
    'Load Fall Back': props<{ payload: ReadSettings }>(),
    /** For pages that show the company; needs a signed-in user. */
    'Load Company Info': emptyProps(),
    'Load Company Info Success': props<{
      payload: { tenantId: string | null; value: CompanyInfo; timestamp: number };
    }>(),
    'Load Company Info Fail': props<{ payload: { tenantId: string | null; error: unknown } }>(),
  },
});
