import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { formChange } from '../../../core/changes/form-change';
import { ShownTexts } from '../../../core/text/shown-texts';
import { FormMessages } from '../../../ui-kit/forms/nested-form.directive';
import { FieldMessages } from '../../../ui-kit/forms/field-messages';
import { oneOf } from '../../../ui-kit/selector/fixed-options';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { SelmoPluginData } from '../off/selmo-time-off.model';
import { SelmoDecision, SelmoTeamTimeOffActions } from './selmo-team-time-off.state';

const COMMENT_MAX_LENGTH = 1500;
const RELIEF = 'selmo.timeoff.relief_status';

/** An approval for which the company also wants to know who stands in. */
@Component({
  selector: 'pxa-selmo-time-off-approval-zorv',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-form
      id="formApprove"
      subtitle="selmo.timeoff.approve_zorv_subtitle"
      [title]="header()"
      [saving]="change.isSaving()"
    >
      <form nestedForm [formGroup]="form" [messages]="messages" (ngSubmit)="submitRequest()">
        <pxa-form-item [wrapInItem]="false">
          <pxa-select formControlName="status" required [label]="label()" [config]="options()" />
        </pxa-form-item>
        <pxa-form-item [wrapInItem]="false">
          <orvo-input-container block noBottomMargin>
            <orvo-label>{{ 'selmo.mob_comment' | transloco }}</orvo-label>
            <orvo-textarea
              formControlName="comments"
              rows="1"
              autocapitalize="sentences"
              [placeholder]="'selmo.pto.comment_optional' | transloco"
              [maxlength]="maxLength"
            />
          </orvo-input-container>
          <p>{{ values().comments?.length ?? 0 }} / {{ maxLength }}</p>
        </pxa-form-item>
      </form>
    </pxa-form>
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
export class SelmoTimeOffApprovalZorvComponent implements OnInit {
  protected readonly change = formChange();
  private readonly texts = inject(ShownTexts);

  /** Translated. */
  readonly header = input('');
  readonly decision = input<SelmoDecision>();
  readonly pluginDataDto = input<SelmoPluginData>({});

  protected readonly maxLength = COMMENT_MAX_LENGTH;
  protected readonly messages: FormMessages = { status: { required: inject(FieldMessages).required(RELIEF) } };
  protected readonly form = new FormGroup({
    status: new FormControl('', { nonNullable: true, validators: Validators.required }),
    comments: new FormControl(''),
  });
  protected readonly values = toSignal(this.form.valueChanges, { initialValue: this.form.value });
  private readonly choices = computed(() => this.pluginDataDto().selection ?? []);
  protected readonly label = computed(
    () => this.pluginDataDto().title?.replace(':', '') || this.texts.translate(RELIEF),
  );
  protected readonly options = computed(() =>
    oneOf(
      RELIEF,
      this.choices().map(({ name, locName }) => ({ value: name, label: { value: locName } })),
    ),
  );

  ngOnInit(): void {
    this.form.controls.status.setValue(this.choices()[0]?.name ?? '');
  }

  protected submitRequest(): void {
    const { status: reliefStatus, comments } = this.form.getRawValue();
    const decision = this.decision();
    if (this.form.invalid || !decision) return;
    const { id, inboxItem, dayIds: todIdsToApprove } = decision;
    const pluginData = { 'es-zorvTimeOffPlannerPlugin': { reliefStatus } };
    const approveRequest = { todIdsToApprove, todIdsToDeny: [], comment: comments || null, pluginData };
    const payload = { id, inboxItem, approveRequest };
    this.change.dispatch(SelmoTeamTimeOffActions.approveSelmoTeamTimeOffRequest({ payload }));
  }
}
