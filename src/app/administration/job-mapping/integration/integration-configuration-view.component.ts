import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { IonCard } from '@ionic/angular/ion-card';
import { TenantDataService } from '../../../auth/tenant/tenant-data.service';
import { formChange } from '../../../core/changes/form-change';
import { ShownTexts } from '../../../core/text/shown-texts';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { Integration } from '../job-mapping-data.service';
import { SaveIntegration } from '../job-mapping.state';

/** What both products need to know of each other is known; the administrator agrees to the link. */
@Component({
  selector: 'bss-integration-configuration-view',
  imports: [IonCard, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-card><pxa-value-rows [rows]="rows()" /></ion-card>
    @if (integration().configuration) {
      <p>{{ 'vemp.businessStructure.apiSettings.isLinked' | transloco }}</p>
    } @else if (canEditApi()) {
      <form [formGroup]="form" (ngSubmit)="saveIntegrationConfiguration()">
        <orvo-checkbox formControlName="isLinked">{{
          'vemp.businessStructure.apiSettings.agree' | transloco
        }}</orvo-checkbox>
        <orvo-button-group>
          <orvo-button type="submit" emphasis="high" [disabled]="!form.valid || !tenantId() || change.isSaving()">{{
            'pellix.Save' | transloco
          }}</orvo-button>
        </orvo-button-group>
      </form>
    } @else {
      <p>{{ 'vemp.businessStructure.apiSettings.isNotLinked' | transloco }}</p>
    }
  `,
  styles: `
    ion-card {
      margin: 0 0 var(--orvo_sys_space_m);
    }
    orvo-button-group {
      display: block;
      margin-block-start: var(--orvo_sys_space_l);
    }
  `,
})
export class IntegrationConfigurationViewComponent {
  private readonly texts = inject(ShownTexts);
  protected readonly tenantId = toSignal(inject(TenantDataService).getCurrentTenantId());

  readonly integration = input.required<Integration>();
  readonly canEditApi = input.required<boolean>();
  protected readonly change = formChange();
  protected readonly form = new FormGroup({
    isLinked: new FormControl(false, { nonNullable: true, validators: Validators.requiredTrue }),
  });
  protected readonly rows = computed(() => [
    { label: this.texts.translate('vemp.businessStructure.apiSettings.tenantId'), value: this.tenantId() ?? '' },
    { label: this.texts.translate('vemp.businessStructure.apiSettings.gateway'), value: this.integration().gatewayUrl },
  ]);

  protected saveIntegrationConfiguration(): void {
    const tenantId = this.tenantId();
    if (!this.form.valid || !tenantId) return;
    const { gatewayUrl } = this.integration();
    this.change.dispatch(SaveIntegration({ payload: { tenantId, gatewayUrl, isLinked: true } }));
  }
}
