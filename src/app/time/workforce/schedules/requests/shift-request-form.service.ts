import { DestroyRef, Injectable, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { FieldMessages } from '../../../../ui-kit/forms/field-messages';
import { FormMessages } from '../../../../ui-kit/forms/nested-form.directive';
import { getCurrentSchedPersona } from '../../shared/personas.state';
import { shiftRequestActions as actions } from '../shift-request.actions';
import { CoworkerFields, ShiftChange, toShiftRequestBody } from './shift-change';
import { formChange } from '../../../../core/changes/form-change';

/** What both forms do with a request. Each has its own. */
@Injectable()
export class ShiftRequestForm {
  private readonly store = inject(Store);
  private readonly say = inject(FieldMessages);
  private readonly persona = this.store.selectSignal(getCurrentSchedPersona);

  readonly change = formChange();

  constructor() {
    // however it is closed, the next one begins with nothing
    inject(DestroyRef).onDestroy(() => this.store.dispatch(actions.clearShiftRequestForm()));
  }

  /** `path` leads to the fields within the form. */
  coworkerMessages(path = ''): FormMessages {
    return {
      [`${path}requestEmployee`]: this.say.of('wfm.sched.mobile.page.request.list.description.receiver'),
      [`${path}selectedEmployeeShift`]: this.say.of('wfm.sched.mobile.page.request.list.shiftObtained'),
    };
  }

  submit(asked: Pick<ShiftChange, 'requestType' | 'shiftId' | 'teamId'>, fields: CoworkerFields): void {
    const personaId = this.persona()?.id;
    if (!personaId) return;
    const { comment, requestEmployee: coworker, selectedEmployeeShift: coworkerShift } = fields.getRawValue();
    const requestBody = toShiftRequestBody({ ...asked, personaId, comment, coworker, coworkerShift });
    if (!requestBody) return;
    this.change.dispatch(actions.createShiftRequest({ payload: { requestType: asked.requestType, requestBody } }));
  }
}
