import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { listIn, recordIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import {
  companySelectors,
  getCurrentSchedCoid,
  getCurrentTaCoid,
  getCurrentToaCoid,
} from './component-companies.state';
import { ProductRequest } from './gateway-and-headers.service';
import { WfmRole } from './personas.state';
import { WfmPersona } from './wfm-company.actions';
import { SourceProduct } from './wfm-slice';

/** Ids are keys of the store. */
const withTextId = (persona: WfmPersona): WfmPersona => ({ ...persona, id: String(recordIn(persona, 'id').id) });

@Injectable({ providedIn: 'root' })
export class WfmPersonaService {
  private readonly request = inject(ProductRequest);

  /** The user's own, at the current company of the product. */
  getPersonaForCoid(_coid: string, sourceProduct: SourceProduct): Observable<WfmPersona> {
    return this.request
      .get<WfmPersona>(companySelectors[sourceProduct].coid, gatewayPath`/api/v1/${sourceProduct}/personas/myself`)
      .pipe(map(withTextId));
  }
  getPersonasForCoidsForSched(coids: readonly string[]): Observable<readonly WfmPersona[]> {
    return this.request
      .get<readonly WfmPersona[]>(getCurrentSchedCoid, gatewayPath`/api/v1/sched/personas/coids`, { coids })
      .pipe(map((personas) => listIn(personas).map(withTextId)));
  }
  /** That of a member of the team. */
  getPersonaForCoidAndEeid(coid: string, eeid: string): Observable<WfmPersona> {
    return this.request
      .get<WfmPersona>(getCurrentToaCoid, gatewayPath`/api/v1/toa/personas/${`${eeid}-${coid}`}`)
      .pipe(map(withTextId));
  }
}

@Injectable({ providedIn: 'root' })
export class WfmRolesService {
  private readonly request = inject(ProductRequest);

  getAll(): Observable<readonly WfmRole[]> {
    return this.request.getList(getCurrentTaCoid, gatewayPath`/api/v1/ta/roles/getAll`);
  }
}
