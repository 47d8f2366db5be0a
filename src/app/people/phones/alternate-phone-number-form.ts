import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { map } from 'rxjs';
import { formChange } from '../../core/changes/form-change';
import { GenericCodesService } from '../../core/code-tables/generic-codes.service';
import { PhoneNumber, displayPhoneNumber, normalizePhoneNumbers } from '../../core/ids/phone-number';
import { CodeDescriptionListStateHelper } from '../../core/lists/list-state-helper';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormItemComponent } from '../../ui-kit/forms/form-item.component';
import { FormGridComponent } from '../../ui-kit/forms/form-layout';
import { FormComponent } from '../../ui-kit/forms/form.component';
import { FormMessages, NestedFormDirective } from '../../ui-kit/forms/nested-form.directive';
import { SwitchFieldComponent } from '../../ui-kit/forms/switch-field.component';
import { SelectComponent } from '../../ui-kit/selector/select.component';
import { AltPhoneNumberWorkflowService } from './alt-phone-number-workflow.service';
import { AltPhoneNumberValue } from './alternate-phones.model';
import { chooseFrom } from './country-options';
import { PhoneFieldComponent } from './phone-field.component';
import { addPhoneRules } from './phone-rules';

const PHONE_TYPES = 'PhoneType';

/** Adds an alternate phone number of an employee, or changes one. */
@Component({
  selector: 'pxa-add-alt-phone-numbers-container',
  imports: [
    FormComponent,
    FormGridComponent,
    FormItemComponent,
    NestedFormDirective,
    PhoneFieldComponent,
    ReactiveFormsModule,
    SelectComponent,
    SwitchFieldComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form [saving]="change.isSaving()" [title]="title() | transloco">
      <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="submit()">
        @let fields = form.controls;
        <pxa-form-grid>
          <pxa-form-item>
            <pxa-select
              formControlName="type"
              required
              [config]="types"
              [label]="'pellix.PhoneType' | transloco"
              [placeholder]="fields.type.value"
            />
          </pxa-form-item>
          <pxa-phone-field
            [countryCode]="fields.countryCode"
            [extension]="alternatePhoneNumber()?.extension ? fields.extension : undefined"
            [number]="fields.number"
            [required]="true"
          />
          <pxa-switch-field [control]="fields.private" [label]="'pellix.Private' | transloco" />
        </pxa-form-grid>
      </form>
    </pxa-form>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class AddAlternatePhoneNumbersComponent implements OnInit {
  private readonly say = inject(FieldMessages);
  private readonly codes = inject(GenericCodesService);
  private readonly phones = inject(AltPhoneNumberWorkflowService);

  readonly employeeId = input.required<string>();
  /** Absent for a new one. */
  readonly alternatePhoneNumber = input<PhoneNumber>();
  readonly type = input<string>();

  protected readonly title = computed(() =>
    this.alternatePhoneNumber()
      ? 'mobile.people.alternatePhoneNumbers.editAltPhoneNumber'
      : 'mobile.people.alternatePhoneNumbers.addAltPhoneNumber',
  );
  protected readonly change = formChange();
  protected readonly form = new FormGroup({
    type: new FormControl<string | null>(null, Validators.required),
    number: new FormControl('', { nonNullable: true, updateOn: 'blur' }),
    extension: new FormControl('', { nonNullable: true, updateOn: 'blur' }),
    countryCode: new FormControl<string | null>(null),
    // nobody gives away a number by accident
    private: new FormControl(true, { nonNullable: true }),
  });
  protected readonly messages = computed((): FormMessages => ({
    type: this.say.of('pellix.PhoneType'),
    number: this.say.of('pellix.PhoneNumber', 'phoneNumber'),
    countryCode: this.say.of('pellix.Country'),
  }));

  private readonly phoneTypes = new CodeDescriptionListStateHelper({ displayCodeInLabel: false });
  protected readonly types = chooseFrom('pellix.PhoneType', this.phoneTypes);

  constructor() {
    addPhoneRules(this.form.controls, { isRequired: () => true });
    this.phoneTypes.setLoadMoreFn(() =>
      this.codes
        .getMultipleGenericCodes([PHONE_TYPES])
        .pipe(map((tables) => ({ data: tables[PHONE_TYPES] ?? [], nextPage: 1, hasMore: false }))),
    );
    this.phoneTypes.refreshData();
  }

  ngOnInit(): void {
    const phone = this.alternatePhoneNumber();
    if (!phone) return;
    this.form.setValue({
      type: phone.type ?? null,
      number: displayPhoneNumber(phone.number, phone.countryCode),
      extension: phone.extension ?? '',
      countryCode: phone.countryCode ?? null,
      private: !!phone.private,
    });
  }

  protected submit(): void {
    // Enter sends a form whose last field hasn't given its text yet
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    if (this.form.invalid) return;
    const [employeeId, phone, type, value] = [
      this.employeeId(),
      this.alternatePhoneNumber(),
      this.type(),
      this.valueToSend(),
    ];
    if (phone) {
      const change = this.phones.edit(employeeId, value, type, phone.number);
      this.change.run('Alternate phone number: edit', { employeeId, value, phone }, change);
    } else {
      this.change.run('Alternate phone number: add', { employeeId, value }, this.phones.add(employeeId, value));
    }
  }

  private valueToSend(): AltPhoneNumberValue {
    const { extension: typed, ...value } = this.form.getRawValue();
    const [{ number, extension }] = normalizePhoneNumbers([{ number: value.number, extension: typed }]);
    return { ...value, number, ...(this.alternatePhoneNumber()?.extension && { extension }) };
  }
}
