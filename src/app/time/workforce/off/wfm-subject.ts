import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { FeatureFlagsService } from '../../../core/flags/feature-flags.service';
import { splitEmployeeId } from '../../../core/ids/employee-id';
import { companySelectors, getCurrentToaPersonaId } from '../shared/component-companies.state';
import { getPersonaSelectionError, getSelectedPersona, getWfmPersonaError } from '../shared/personas.state';
import { wfmCompanyActions } from '../shared/wfm-company.actions';

/**
 * For the fields of a page's parts: whose time off the page is about. As long as somebody else is selected there is
 * nobody, so that no row and no form ever shows another person.
 */
export function wfmSubject() {
  const store = inject(Store);
  const query = toSignal(inject(ActivatedRoute).queryParamMap);
  const mayAdjust = toSignal(inject(FeatureFlagsService).isOn(flag.WFM_TEAM_EMPLOYEE_TIME_OFF_EDIT));
  const selected = store.selectSignal(getSelectedPersona);
  const ownId = store.selectSignal(getCurrentToaPersonaId);
  const companyError = store.selectSignal(companySelectors.toa.obstacle);
  const selectionError = store.selectSignal(getPersonaSelectionError);
  const personaError = store.selectSignal(getWfmPersonaError('toa'));

  /** The employee number in the address, when it is about a member of the team. */
  const eeid = computed(() => splitEmployeeId(query()?.get('eeid')).eeid || null);
  const persona = computed(() => {
    const one = selected();
    const isMeant = eeid() ? one?.employee?.eeId === eeid() : !!one && one.id === ownId();
    return isMeant ? one : null;
  });
  return {
    eeid,
    persona,
    personaId: computed(() => persona()?.id ?? null),
    /** An address alone gives nobody the right to change something. */
    isManager: computed(() => !!eeid() && !!mayAdjust()),
    /** Why there is nobody, when that can't be found out. */
    error: computed(() => (persona() ? null : (companyError() ?? (eeid() ? selectionError() : personaError())))),
    /** For the page's own links: they stay with the same person. */
    queryParams: computed(() => ({ eeid: query()?.get('eeid') ?? undefined })),
    retry: () => store.dispatch(wfmCompanyActions.loadMissing({ payload: { product: 'toa' } })),
  };
}
