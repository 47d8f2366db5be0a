import { Injectable, inject } from '@angular/core';
import { map, switchMap, take } from 'rxjs';
import { FeatureFlagsService } from '../../flags/feature-flags.service';
import { NavigationService } from '../../navigation/navigation.service';
import { whileOnPage } from '../../navigation/shown-page';
import { MY_PROFILE_FLAGS } from '../people/employee.model';
import { MyselfDataService } from './myself-data.service';

/** Opens the signed-in user's own person hub, for those who may see their profile. */
@Injectable({ providedIn: 'root' })
export class GotoMyselfService {
  private readonly navigation = inject(NavigationService);
  private readonly flags = inject(FeatureFlagsService);
  private readonly myself = inject(MyselfDataService);
  private readonly whileOnPage = whileOnPage();

  /** Whether there is anything to open for this user. */
  readonly isAvailable$ = this.flags.hasAny(MY_PROFILE_FLAGS);

  gotoMyself(searchKeyword?: string, opened?: () => void): void {
    const mayOpen$ = this.isAvailable$.pipe(take(1));
    this.myself
      .getMyself()
      .pipe(
        take(1),
        switchMap(({ id }) => mayOpen$.pipe(map((mayOpen) => ({ id, mayOpen })))),
        this.whileOnPage,
      )
      .subscribe(({ id, mayOpen }) => {
        if (!mayOpen) return;
        const queryParams = searchKeyword ? { searchKeyword } : undefined;
        this.navigation.forward('PersonHubPage', { params: { id }, queryParams });
        opened?.();
      });
  }
}
