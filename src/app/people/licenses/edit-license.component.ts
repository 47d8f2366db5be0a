import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { formChange } from '../../core/changes/form-change';
import { parseDay } from '../../core/dates/calendar-day';
import { CodeDescription } from '../../core/lists/list-state-helper';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormMessages } from '../../ui-kit/forms/nested-form.directive';
import { oneOf } from '../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { licenseActions } from './licenses.actions';
import { LICENSE_LIMITS, License, LicenseChange } from './licenses.model';
import { getLicenseChoices, getLicenses } from './licenses.state';

/** A license as a form: a new one, or what is wrong about one. */
@Component({
  selector: 'pxa-edit-license-form',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (license()) {
      <pxa-form [title]="title()" [saving]="saving()">
        <form nestedForm [formGroup]="form" [messages]="messages()" (ngSubmit)="submit()">
          <pxa-form-item data-automation="license-code">
            <pxa-select
              formControlName="licenseCode"
              required
              [label]="'mobile.people.licenses.type' | transloco"
              [config]="types()"
            />
          </pxa-form-item>
          <pxa-text-field
            data-automation="license-number"
            [control]="form.controls.licenseNumber"
            [label]="'mobile.people.licenses.number' | transloco"
            [maxlength]="limits.number"
          />
          <pxa-form-item data-automation="received-date">
            <pxa-date-input
              formControlName="received"
              [clearInput]="true"
              [label]="'mobile.people.licenses.received' | transloco"
            />
          </pxa-form-item>
          <pxa-form-item data-automation="renewal-date">
            <pxa-date-input
              formControlName="renewal"
              [clearInput]="true"
              [label]="'mobile.people.licenses.renewal' | transloco"
            />
          </pxa-form-item>
          <pxa-form-item data-automation="provider-code">
            <pxa-select
              formControlName="provider"
              [label]="'mobile.people.licenses.provider' | transloco"
              [config]="providers()"
            />
          </pxa-form-item>
          <pxa-form-item data-automation="license-notes">
            <orvo-input-container block noBottomMargin>
              <orvo-label>{{ 'mobile.people.licenses.notes' | transloco }}</orvo-label>
              <orvo-textarea formControlName="notes" rows="3" [maxlength]="limits.notes" />
            </orvo-input-container>
            <p>{{ (form.value.notes ?? '').length }} / {{ limits.notes }}</p>
          </pxa-form-item>
        </form>
      </pxa-form>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    form {
      display: grid;
      gap: 20px;
    }
    p {
      margin: 0;
      text-align: end;
    }
  `,
})
export class EditLicenseFormComponent {
  private readonly say = inject(FieldMessages);

  /** The one to change, or an empty record for a new one. */
  readonly license = input<Partial<License> | null>();
  readonly title = input('');
  readonly providerTypes = input<readonly CodeDescription[]>([]);
  readonly licenseTypes = input<readonly CodeDescription[]>([]);
  readonly saving = input(false);
  readonly licenseSubmitted = output<LicenseChange>();

  protected readonly limits = LICENSE_LIMITS;
  protected readonly form = new FormGroup({
    licenseCode: new FormControl<string | null>(null, Validators.required),
    licenseNumber: new FormControl('', { nonNullable: true, validators: Validators.maxLength(LICENSE_LIMITS.number) }),
    received: new FormControl<string | null>(null),
    renewal: new FormControl<string | null>(null, ({ parent, value }) => {
      const received = parent?.get('received')?.value as string | null | undefined;
      return received && value && String(value) < received ? { tooEarly: true } : null;
    }),
    provider: new FormControl<string | null>(null),
    notes: new FormControl('', { nonNullable: true, validators: Validators.maxLength(LICENSE_LIMITS.notes) }),
  });
  protected readonly types = computed(() =>
    this.choice('mobile.people.licenses.type', this.licenseTypes(), this.license()?.licenseCode),
  );
  protected readonly providers = computed(() =>
    this.choice(
      'mobile.people.licenses.provider',
      [{ code: '', description: '' }, ...this.providerTypes()],
      this.license()?.provider,
    ),
  );
  protected readonly messages = computed((): FormMessages => ({
    licenseCode: { required: this.say.required('mobile.people.licenses.type') },
    licenseNumber: { maxlength: this.say.invalid('mobile.people.licenses.number') },
    renewal: { tooEarly: this.say.invalid('mobile.people.licenses.renewal') },
    notes: { maxlength: this.say.invalid('mobile.people.licenses.notes') },
  }));

  constructor() {
    this.form.controls.received.valueChanges.subscribe(() => this.form.controls.renewal.updateValueAndValidity());
    effect(() => {
      const license = this.license();
      untracked(() => {
        if (!license || this.form.dirty) return;
        this.form.setValue({
          licenseCode: license.licenseCode?.code ?? null,
          licenseNumber: license.licenseNumber ?? '',
          received: parseDay(license.received ?? ''),
          renewal: parseDay(license.renewal ?? ''),
          provider: license.provider?.code ?? null,
          notes: license.notes ?? '',
        });
      });
    });
  }

  protected submit(): void {
    if (!this.form.valid) return;
    const { licenseCode, provider, ...rest } = this.form.getRawValue();
    const id = this.license()?.id;
    this.licenseSubmitted.emit({
      ...(id && { id }),
      ...rest,
      licenseCode: licenseCode ?? '',
      provider: provider || null,
    });
  }

  /** What the license has stays on offer, though its list may have lost it. */
  private choice(titleKey: string, codes: readonly CodeDescription[], held?: CodeDescription | null) {
    const isMissing = held?.code && !codes.some(({ code }) => code === held.code);
    return oneOf(
      titleKey,
      (isMissing ? [...codes, held] : codes).map(({ code, description }) => ({
        value: code ?? '',
        label: code ? { value: description || code } : { translationKey: 'pellix.None' },
      })),
    );
  }
}

@Component({
  selector: 'pxa-edit-license-modal',
  imports: [EditLicenseFormComponent, UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (choices().value; as known) {
      <pxa-edit-license-form
        [license]="license()"
        [licenseTypes]="known.licenseTypes"
        [providerTypes]="known.providerTypes"
        [saving]="change.isSaving()"
        [title]="title() | transloco"
        (licenseSubmitted)="save($event)"
      />
    } @else {
      <pxa-sheet [sheetTitle]="title() | transloco">
        @if (choices().error; as error) {
          <pxa-list-placeholder showRetry [error]="error" (retry)="loadChoices()" />
        } @else {
          <pxa-list-spinner rows="5" />
        }
      </pxa-sheet>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class EditLicenseModalComponent {
  private readonly store = inject(Store);

  readonly employeeId = input.required<string>();
  readonly licenseId = input<string>();

  protected readonly choices = this.store.selectSignal(getLicenseChoices);
  protected readonly license = computed(() => {
    const licenses = this.store.selectSignal(getLicenses({ employeeId: this.employeeId() }))();
    return this.licenseId() ? licenses.find(({ id }) => id === this.licenseId()) : {};
  });
  protected readonly title = computed(() =>
    this.licenseId() ? 'mobile.people.licenses.edit' : 'mobile.people.licenses.add',
  );
  protected readonly change = formChange();

  protected loadChoices(): void {
    this.store.dispatch(licenseActions.loadChoices());
  }
  protected save(license: LicenseChange): void {
    this.change.dispatch(licenseActions.saveLicense({ payload: { employeeId: this.employeeId(), license } }));
  }
}
