import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { FormItemComponent } from '../../ui-kit/forms/form-item.component';
import { SwitchFieldComponent } from '../../ui-kit/forms/switch-field.component';
import { PhoneLabelPipe } from '../../ui-kit/pipes/text.pipes';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { SelectComponent } from '../../ui-kit/selector/select.component';
import { PeopleConstants } from '../people-constants';
import { PhoneFieldComponent } from '../phones/phone-field.component';
import { PhoneGroup, hasExtension, isOfType } from './contact-groups';

/** One of a person's main phones. It stays of its kind. */
@Component({
  selector: 'pxa-phone-edit-group',
  imports: [
    FormItemComponent,
    PhoneFieldComponent,
    ReactiveFormsModule,
    SelectComponent,
    SwitchFieldComponent,
    TranslocoPipe,
  ],
  providers: [PhoneLabelPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', '[attr.aria-label]': 'typeLabel()' },
  template: `
    <pxa-form-item>
      <pxa-select
        [config]="typeOption()"
        [formControl]="phoneGroup().controls.type"
        [label]="'pellix.PhoneType' | transloco"
      />
    </pxa-form-item>
    <pxa-phone-field
      [countryCode]="phoneGroup().controls.countryCode"
      [extension]="hasExtension(type()) ? phoneGroup().controls.extension : undefined"
      [number]="phoneGroup().controls.number"
    />
    @if (isOfType(type(), home)) {
      <pxa-switch-field [control]="phoneGroup().controls.private" [label]="'pellix.Private' | transloco" />
    }
  `,
  styleUrl: './edit-groups.css',
})
export class PhoneEditGroupComponent {
  private readonly label = inject(PhoneLabelPipe);
  readonly phoneGroup = input.required<PhoneGroup>();

  protected readonly type = computed(() => this.phoneGroup().getRawValue().type);
  protected readonly typeLabel = computed(() => this.label.transform(this.type()));
  protected readonly typeOption = computed(() =>
    oneOf('pellix.PhoneType', [{ value: this.type(), label: { value: this.typeLabel() } }]),
  );
  protected readonly home = PeopleConstants.Home;
  protected readonly hasExtension = hasExtension;
  protected readonly isOfType = isOfType;
}
