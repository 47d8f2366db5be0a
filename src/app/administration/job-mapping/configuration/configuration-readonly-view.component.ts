import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { ShownTexts } from '../../../core/text/shown-texts';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { ConfigurationDto } from '../job-mapping.model';
import { configurationLines } from './configuration-texts';

@Component({
  selector: 'bss-configuration-readonly-view',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-card>
      <pxa-value-rows [rows]="rows()" />
    </ion-card>
  `,
  styles: `
    ion-card {
      margin: 0;
    }
  `,
})
export class ConfigurationReadonlyViewComponent {
  private readonly texts = inject(ShownTexts);
  readonly configurationDto = input.required<ConfigurationDto>();
  protected readonly rows = computed(() =>
    configurationLines(this.configurationDto()).map(({ label, value }) => ({
      label: this.texts.translate(label),
      value: this.texts.of(value),
    })),
  );
}
