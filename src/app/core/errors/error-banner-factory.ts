import { HttpErrorResponse } from '@angular/common/http';
import { Directive, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { OperatorFunction, map } from 'rxjs';
import { NavigationService } from '../navigation/navigation.service';
import { LocalizedString } from '../text/localized-string';

export interface ErrorBanner {
  readonly label: LocalizedString;
  readonly handler: () => void;
  /** The key of a text. */
  readonly errorMessage: string;
}

/** The two ways of looking at the details of a pay statement. */
export enum PayDetailView {
  CURRENT = 'current',
  YTD = 'ytd',
}

type Step<T> = OperatorFunction<T, ErrorBanner | undefined>;

const statusOf = (error: unknown): unknown =>
  error instanceof HttpErrorResponse ? error.status : (error as { readonly status?: unknown } | null)?.status;

/** What a page shows when its load went wrong: nothing there and the way back, or another try. */
@Directive()
export abstract class ErrorBannerFactory {
  protected readonly store = inject(Store);
  protected readonly navigation = inject(NavigationService);
  private readonly notFound: ErrorBanner = {
    label: { translationKey: 'mobile.common.goBack' },
    handler: () => this.navigation.back(),
    errorMessage: 'mobile.common.serverError.404',
  };

  abstract refreshData(): void;

  createNotFoundError(): Step<unknown> {
    return map((record) => (record === null || record === undefined ? this.notFound : undefined));
  }

  createServerError(): Step<unknown> {
    return map((error) => {
      if (!error || statusOf(error) === 404) return undefined;
      return {
        label: { translationKey: 'mobile.common.tryAgain' },
        handler: () => this.refreshData(),
        errorMessage: 'mobile.common.communicationHiccup',
      };
    });
  }

  createServer404(): Step<unknown> {
    return map((error) => (error && statusOf(error) === 404 ? this.notFound : undefined));
  }
}
