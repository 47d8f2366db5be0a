import { Injectable, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { TranslocoService } from '@jsverse/transloco';
import { Subscription } from 'rxjs';

const BRANDING = ' | Orvo Halvo';

@Injectable({ providedIn: 'root' })
export class PageTitleService {
  private readonly title = inject(Title);
  private readonly texts = inject(TranslocoService);
  private translation?: Subscription;

  /** Waits for the texts when they are still loading, and follows a change of language. */
  setTitleByKey(key: string, params?: Record<string, unknown>): void {
    this.translation?.unsubscribe();
    this.translation = this.texts
      .selectTranslate<string>(key, params)
      .subscribe((text) => this.title.setTitle(text + BRANDING));
  }

  setTitle(text: string): void {
    this.setTitleNoBranding(text + BRANDING);
  }

  setTitleNoBranding(text: string): void {
    this.translation?.unsubscribe();
    this.title.setTitle(text);
  }

  clearTitle(): void {
    this.setTitleNoBranding('');
  }
}
