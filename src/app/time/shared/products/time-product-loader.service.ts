import {
  EnvironmentInjector,
  EnvironmentProviders,
  Injectable,
  Provider,
  createEnvironmentInjector,
  inject,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';

export interface ProductViews {
  /** Its slices and effects. */
  readonly providers: readonly (Provider | EnvironmentProviders)[];
}

/** A product as the shared pages know it before they need it. Nothing of it is loaded for people who don't have it. */
export interface TimeProduct<V extends ProductViews> {
  readonly id: 'core' | 'workforce' | 'tavro' | 'selmo';
  /** Any of them gives the product to the user. */
  readonly flags: readonly string[];
  readonly load: () => Promise<V>;
}

export interface LoadedProduct<V extends ProductViews> {
  readonly product: TimeProduct<V>;
  readonly views: V;
  /** Its state and effects live here. */
  readonly injector: EnvironmentInjector;
}

/** Fetches the products that the user has, each once a run. */
@Injectable({ providedIn: 'root' })
export class TimeProductLoader {
  private readonly flags = inject(FeatureFlagsService);
  private readonly parent = inject(EnvironmentInjector);
  private readonly loads = new Map<object, Promise<LoadedProduct<ProductViews>>>();

  async load<V extends ProductViews>(products: readonly TimeProduct<V>[]): Promise<readonly LoadedProduct<V>[]> {
    const isOn = await Promise.all(products.map(({ flags }) => firstValueFrom(this.flags.hasAny(flags))));
    return Promise.all(products.filter((_, at) => isOn[at]).map((product) => this.loadOne(product)));
  }

  private loadOne<V extends ProductViews>(product: TimeProduct<V>): Promise<LoadedProduct<V>> {
    const known = this.loads.get(product) as Promise<LoadedProduct<V>> | undefined;
    if (known) return known;
    const load = product.load().then((views) => ({
      product,
      views,
      injector: createEnvironmentInjector([...views.providers], this.parent),
    }));
    this.loads.set(product, load);
    // with the next visit it is fetched again
    load.catch(() => this.loads.delete(product));
    return load;
  }
}
