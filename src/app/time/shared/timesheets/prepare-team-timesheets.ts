import { EnvironmentInjector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { loadShownProducts } from '../products/shared-time-page';
import { TimeProductLoader } from '../products/time-product-loader.service';
import { TEAM_TIMESHEET_PRODUCTS } from './timesheet-products';

/** From the page of their people managers go on to timesheets: which of them they may open is asked for meanwhile. */
export async function prepareTeamTimesheets(injector: EnvironmentInjector): Promise<void> {
  if (!(await firstValueFrom(injector.get(FeatureFlagsService).isOn(flag.TAVRO_TEAM_TIMESHEET_VIEW)))) return;
  const tavro = TEAM_TIMESHEET_PRODUCTS.filter(({ id }) => id === 'tavro');
  await loadShownProducts(injector.get(TimeProductLoader), tavro);
}
