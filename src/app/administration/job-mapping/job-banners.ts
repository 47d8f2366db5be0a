import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { OrvoBanner } from '../../../ds/orvo-banner';

/** Stands in place of a page's content. */
@Component({
  selector: 'bss-error-banner',
  imports: [OrvoBanner, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<orvo-banner type="important" inline surfaceLight>{{ message() | transloco }}</orvo-banner>`,
  styleUrl: './job-banners.css',
})
export class BssErrorBannerComponent {
  readonly message = input('mobile.common.error.somethingWentWrong');
}

@Component({
  selector: 'bss-warning-banner',
  imports: [OrvoBanner, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<orvo-banner type="warning" inline surfaceLight>{{ message() | transloco }}</orvo-banner>`,
  styleUrl: './job-banners.css',
})
export class BssWarningBannerComponent {
  readonly message = input.required<string>();
}

/** The link between the products needs no hand of the administrator. */
@Component({
  selector: 'bss-info-banner',
  imports: [OrvoBanner, TranslocoPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<orvo-banner type="information" inline surfaceLight>{{
    'vemp.businessStructure.apiSettings.isLinked' | transloco
  }}</orvo-banner>`,
  styleUrl: './job-banners.css',
})
export class BssInfoBannerComponent {}
