/*
 * Loads the views of the products whose flags are on, and gives each an injector of its own below
 * the root one. Later and simultaneous calls share the same promise, so a product's state is set
 * up once.
 */
import { EnvironmentInjector, Injectable, createEnvironmentInjector, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FeatureFlagsService } from '../../core/flags/feature-flags.service';
import { TimeOffProduct, TimeOffViews } from './time-off-views';

type Views = Pick<TimeOffViews, 'providers'>;
export interface LoadedTimeOff<V extends Views> {
  readonly product: TimeOffProduct<V>;
  readonly views: V;
  /** Its state and effects live here. */
  readonly injector: EnvironmentInjector;
}

/** Fetches the products that the user has, each once a run. */
@Injectable({ providedIn: 'root' })
export class TimeOffLoader {
  private readonly flags = inject(FeatureFlagsService);
  private readonly parent = inject(EnvironmentInjector);
  /**
   * Keyed by the product object and not by its id, because a team product may have the same id.
   */
  private readonly loads = new Map<object, Promise<LoadedTimeOff<Views>>>();

  async load<V extends Views>(products: readonly TimeOffProduct<V>[]): Promise<readonly LoadedTimeOff<V>[]> {
    const isOn = await Promise.all(products.map(({ flags }) => firstValueFrom(this.flags.hasAny(flags))));
    // The results keep the order of products. If one load fails, the whole call fails.
    return Promise.all(products.filter((_, at) => isOn[at]).map((product) => this.loadOne(product)));
  }

  private loadOne<V extends Views>(product: TimeOffProduct<V>): Promise<LoadedTimeOff<V>> {
    const known = this.loads.get(product) as Promise<LoadedTimeOff<V>> | undefined;
    if (known) return known;
    const load = product.load().then((views) => ({
      product,
      views,
      injector: createEnvironmentInjector([...views.providers], this.parent),
    }));
    this.loads.set(product, load);
    // with the next visit it is fetched again
    load.catch(() => this.loads.delete(product));
    // The promise without the catch, so callers still learn of a failure.
    return load;
  }
}
