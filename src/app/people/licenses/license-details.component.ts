import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DatePipe } from '../../ui-kit/pipes/date.pipes';
import { ShownTexts } from '../../core/text/shown-texts';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { ValueRow } from '../../ui-kit/value-rows/value-rows.component';
import { LicenseWarningsComponent } from './licenses-list-items.component';
import { License } from './licenses.model';

/** All that is known of one license. */
@Component({
  selector: 'pxa-license-details',
  imports: [LicenseWarningsComponent, UiKitSharedModule],
  providers: [DatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (license(); as shown) {
      <section>
        <h2>{{ shown.licenseCode?.description }} <pxa-license-warnings [license]="shown" /></h2>
        <pxa-value-rows [rows]="rows()" />
      </section>
    } @else {
      <pxa-list-spinner rows="4" wrapInCard />
    }
  `,
  styles: `
    section {
      margin: var(--orvo_sys_space_m) var(--orvo_sys_page_side);
      border-radius: var(--orvo_sys_radius_l);
      background: var(--orvo_sys_color_surface);
      box-shadow: var(--orvo_sys_elevation_low);
    }
    h2 {
      margin: 0;
      padding: var(--orvo_sys_space_l) var(--orvo_sys_space_l) 0;
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class LicenseDetailsComponent {
  private readonly texts = inject(ShownTexts);
  private readonly dates = inject(DatePipe);

  readonly license = input<License | null>();

  protected readonly rows = computed((): ValueRow[] => {
    const license = this.license();
    const day = (value?: string | null) => (value ? this.dates.transform(value, 'longDate') : '');
    const facts: readonly (readonly [label: string, value: string | null | undefined])[] = [
      ['mobile.people.licenses.number', license?.licenseNumber],
      ['mobile.people.licenses.provider', license?.provider?.description],
      ['mobile.people.licenses.received', day(license?.received)],
      ['mobile.people.licenses.renewal', day(license?.renewal)],
      ['mobile.people.licenses.notes', license?.notes],
    ];
    return facts.flatMap(([label, value]) => (value ? { label: this.texts.translate(label), value } : []));
  });
}
