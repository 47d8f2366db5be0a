/*
 * Lets the user change somebody's job, pay or both in one form. On init the component loads the
 * data and builds a JobChangeForm from it; until then the template shows spinners, and a failed
 * load puts a banner in place of the form. The half that the form was opened for comes first, and
 * a switch can add the other one below. On submit the form turns itself into a change, which goes
 * to the store as the action that fits its state.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslocoPipe } from '@jsverse/transloco';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import { formChange } from '../../core/changes/form-change';
import { toErrorMessages } from '../../core/errors/error-messages';
import { ShownTexts } from '../../core/text/shown-texts';
import { AnalyticsAgentService } from '../../platform';
import { BannerComponent, BannerData } from '../../ui-kit/banner/banner.component';
import { FieldMessages } from '../../ui-kit/forms/field-messages';
import { FormComponent } from '../../ui-kit/forms/form.component';
import { FormMessages, NestedFormDirective } from '../../ui-kit/forms/nested-form.directive';
import { ReasonGroupComponent } from '../../ui-kit/forms/reason-group.component';
import { SwitchFieldComponent } from '../../ui-kit/forms/switch-field.component';
import { ListSpinnerComponent } from '../../ui-kit/list/list-spinner.component';
import { SheetComponent } from '../../ui-kit/sheet/sheet.component';
import { JobChangeDataService } from './job-change-data.service';
import { JobChangeForm } from './job-change-form';
import {
  CloseJobChangeForm,
  SubmitJobAndSalaryChange,
  SubmitJobChange,
  SubmitSalaryChange,
} from './job-change.actions';
import { COMMENT_MAX_LENGTH, JobSalaryFormState } from './job-change.model';
import { JobFormGroupComponent } from './job-group.component';
import { PayrollGroupComponent } from './payroll-group.component';
import { SalaryGroupComponent } from './salary-group.component';

/**
 * Serve twice: as the title of the form and, for the other half, as the label of the switch.
 */
const TITLES: Readonly<Record<JobSalaryFormState, string>> = {
  Job: 'mobile.people.jobChange.job',
  Salary: 'mobile.people.jobChange.salary',
  JobAndSalary: 'mobile.people.jobChange.jobAndSalary',
};
/**
 * Keyed by the state of the form at submit. The three creators take the same payload, so submit
 * can pick one without telling the cases apart.
 */
const SUBMITS = { Job: SubmitJobChange, Salary: SubmitSalaryChange, JobAndSalary: SubmitJobAndSalaryChange } as const;

/** Changes somebody's job, pay or both. */
@Component({
  selector: 'pxa-job-change-form',
  imports: [
    BannerComponent,
    FormComponent,
    JobFormGroupComponent,
    ListSpinnerComponent,
    NestedFormDirective,
    PayrollGroupComponent,
    ReactiveFormsModule,
    ReasonGroupComponent,
    SalaryGroupComponent,
    SheetComponent,
    SwitchFieldComponent,
    TranslocoPipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (banner(); as data) {
      <pxa-sheet padded sheetTitle="" (closed)="close()">
        <pxa-banner [bindToFormDirective]="false" [data]="data" />
      </pxa-sheet>
    } @else {
      <pxa-form
        [title]="title() | transloco"
        [subtitle]="name().fullName"
        [saving]="change.isSaving()"
        [hideSubmitButton]="!form()"
      >
        @if (form(); as shown) {
          <form nestedForm [formGroup]="shown.group" [messages]="messages()" (ngSubmit)="submit(shown)">
            <pxa-reason-group
              defaultToPickableStartDate
              [commentMaxLength]="commentMaxLength"
              [pickableStartDate]="shown.pickableStartDate"
              [pickableEndDate]="shown.pickableEndDate"
              [reasonForm]="shown.reason"
              [reasons$]="reasons()"
            />
            @if (initialState() === 'Salary') {
              <pxa-salary-group [data]="shown.data" [fields]="shown.salary" />
            } @else {
              <h2>{{ 'pellix.Job' | transloco }}</h2>
              <pxa-job-group [data]="shown.data" [fields]="shown.job" />
            }
            <pxa-payroll-group [form]="shown" />
            @if (shown.hasToggle) {
              <pxa-switch-field [control]="shown.formToggle" [label]="toggleTitle() | transloco" />
            }
            @if (initialState() === 'JobAndSalary' || isBoth()) {
              @if (initialState() === 'Salary') {
                <h2>{{ 'pellix.Job' | transloco }}</h2>
                <pxa-job-group [data]="shown.data" [fields]="shown.job" />
              } @else {
                <pxa-salary-group [data]="shown.data" [fields]="shown.salary" />
              }
            }
          </form>
        } @else {
          <pxa-list-spinner rows="3" wrapInCard />
          <pxa-list-spinner rows="4" wrapInCard />
        }
      </pxa-form>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    h2 {
      margin: var(--orvo_sys_space_xl) 0 var(--orvo_sys_space_m);
      font: var(--orvo_sys_type_heading);
    }
    pxa-switch-field {
      display: block;
      margin-top: var(--orvo_sys_space_xl);
    }
  `,
})
export class JobChangeFormComponent implements OnInit {
  private readonly store = inject(Store);
  private readonly source = inject(JobChangeDataService);
  private readonly analytics = inject(AnalyticsAgentService);
  private readonly say = inject(FieldMessages);
  private readonly texts = inject(ShownTexts);

  /** The complete id of the person whose job or pay changes. */
  readonly id = input.required<string>();
  /**
   * Shown as the subtitle and sent along with the change.
   */
  readonly name = input.required<{ readonly fullName: string }>();
  readonly initialState = input.required<JobSalaryFormState>();

  protected readonly commentMaxLength = COMMENT_MAX_LENGTH;
  /**
   * Null until the data has come. The template then shows spinners and hides the submit button, so
   * submit can't be reached without a form.
   */
  protected readonly form = signal<JobChangeForm | null>(null);
  /**
   * Once set, it takes the place of the whole form, not just of a part of it.
   */
  protected readonly banner = signal<BannerData | null>(null);
  protected readonly title = computed(() => TITLES[this.initialState()]);
  /**
   * Names the half that the switch would add: a form opened for Job offers the pay, one opened for
   * Salary offers the job.
   */
  protected readonly toggleTitle = computed(() => TITLES[this.initialState() === 'Job' ? 'Salary' : 'Job']);
  /**
   * Mirrors the value of the switch. A control's value isn't a signal, so reading it in a computed
   * or in this OnPush template wouldn't by itself bring the other half onto the screen.
   */
  protected readonly isBoth = signal(false);
  /**
   * The reason group takes an observable, so the list is wrapped in one. It is made anew only when
   * the form signal changes, not on each render.
   */
  protected readonly reasons = computed(() => of(this.form()?.data.reasons));

  /**
   * The outer keys are the paths of the controls in the form group, the inner ones the names of
   * their validation errors. A control that is renamed or moved has to be renamed here too, or its
   * messages are no longer found. FieldMessages supplies the common texts; errors peculiar to this
   * form, such as payScaleDate, are added with their own text.
   */
  protected readonly messages = computed((): FormMessages => {
    const text = (key: string) => this.texts.translate(key);
    return {
      'reason.reason': this.say.of('pellix.Reason'),
      'reason.comments': this.say.of('pellix.Comments', 'maxlength'),
      'reason.effectiveDate': {
        ...this.say.of('pellix.EffectiveDate', 'minDate', 'maxDate'),
        effectiveDate: text('mobile.people.paystep.effectivedate.dateerror'),
      },
      'job.job': {
        ...this.say.of('pellix.NewJob'),
        payScaleEmpty: text('mobile.people.payscale.job.noeffectivescaleserror'),
      },
      'job.hourlySalaried': this.say.of('pellix.HourlySalaried'),
      'job.fullPartTime': this.say.of('pellix.FullPartTime'),
      'job.employeeType': this.say.of('pellix.EmployeeType'),
      'payroll.payGroup': this.say.of('pellix.PayGroup'),
      'payroll.scheduledHours': this.say.of('pellix.ScheduledHours', 'min'),
      'salary.payScales': {
        ...this.say.of('pellix.PayScale'),
        payScaleDate: text('mobile.people.paystep.payscale.dateerror'),
      },
      'salary.payScalesStepDetails': this.say.of('pellix.SalaryStep'),
      'salary.rate': this.say.of('pellix.Rate', 'min'),
      'salary.percent': this.say.of('pellix.PercentChange', 'min'),
    };
  });

  /**
   * Sends the change in submit, and gives the template the flag that shows the form as being
   * saved.
   */
  protected readonly change = formChange();

  /**
   * Required inputs can't be read in the constructor, so loading waits for this hook. It runs
   * once: an id or state that changes later loads nothing new.
   */
  ngOnInit(): void {
    this.source.load(this.id(), this.initialState()).subscribe({
      next: ({ data, canChangeBoth }) => {
        // The form gets the right to change both as well as the state it was opened for.
        const form = new JobChangeForm(data, this.initialState(), canChangeBoth);
        // valueChanges tells only of later changes, so the starting value is copied by hand.
        // Otherwise a form that begins with the switch on would hide the other half until somebody
        // touched it.
        this.isBoth.set(form.formToggle.value);
        form.formToggle.valueChanges.subscribe((isOn) => this.isBoth.set(isOn));
        this.form.set(form);
      },
      // Covers a failed request as well as a missing job or pay, since load reports both as
      // errors. The keys after the spread win over equal ones from toErrorMessages. The button and
      // the sheet's own closing both end in close.
      error: (error: unknown) =>
        this.banner.set({
          mode: 'error',
          ...toErrorMessages(error),
          actions: [{ label: 'pellix.CloseButton', action: () => this.close() }],
          showFixIt: false,
          scrollIntoView: false,
        }),
    });
  }

  /**
   * Only dispatches the action; nothing in this component takes the form off the screen by itself.
   */
  protected close(): void {
    this.store.dispatch(CloseJobChangeForm());
  }

  protected submit(form: JobChangeForm): void {
    // Messages usually appear only at fields that were touched. Marking all of them shows what is
    // still missing in fields that the user never opened.
    form.group.markAllAsTouched();
    const data = form.toChange();
    // Without a change nothing is sent or tracked, and the form stays open with its messages.
    if (!data) return;
    // Taken from the form and not from initialState, and used for both the tracking and the
    // action, so the two agree: Salary is tracked as Salary and sent with SubmitSalaryChange.
    const { state } = form;
    this.analytics.track({ eventName: 'Mobile - HR - Job change submitted', properties: { change: state } });
    // Goes through change and not straight to the store, so that isSaving can follow it.
    this.change.dispatch(SUBMITS[state]({ payload: { employeeId: this.id(), data, name: this.name() } }));
  }
}
