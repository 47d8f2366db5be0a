import { Injectable, inject } from '@angular/core';
import { Observable, combineLatest, distinctUntilChanged, map } from 'rxjs';
import { PersonRights } from '../../../core/employee-data/people/person-rights.service';
import { FeatureFlagDirectory as flag } from '../../../core/flags/feature-flag-directory';
import { EmployeeProfileFacade } from '../../profile/employee-profile.facade';
import { EditJob, EditJobAndSalary, EditSalary } from './employment.actions';

export type EditAction = typeof EditJob | typeof EditSalary | typeof EditJobAndSalary;

const EDIT = flag.CORE_TEAM_EMPLOYEE_JOB_AND_SALARY_EDIT;
const VIEW_JOB = flag.CORE_TEAM_EMPLOYEE_JOB_AND_ORG_VIEW;
const VIEW_SALARY = flag.CORE_TEAM_SALARY_VIEW;

/** What the user may change of a person's job and pay. Nobody changes what they can't see. */
@Injectable({ providedIn: 'root' })
export class JobSalaryActionsService {
  private readonly rights = inject(PersonRights);
  private readonly people = inject(EmployeeProfileFacade);

  canEditJob(id: string): Observable<boolean> {
    return this.hasAll(id, [EDIT, VIEW_JOB]);
  }
  canEditSalary(id: string): Observable<boolean> {
    return this.hasAll(id, [EDIT, VIEW_SALARY]);
  }
  canEditJobAndSalary(id: string): Observable<boolean> {
    return this.hasAll(id, [EDIT, VIEW_JOB, VIEW_SALARY]);
  }
  /** Says nothing until the job is known. */
  usingPayScales(id: string): Observable<boolean> {
    return this.people.getJobInfo$(id).pipe(
      map(({ usePayScales }) => !!usePayScales),
      distinctUntilChanged(),
    );
  }

  /** The form that the edit button of a section opens, or null: there is nothing to edit for this user. */
  getEditAction(id: string, section: 'job' | 'salary'): Observable<EditAction | null> {
    const canEditSection = section === 'job' ? this.canEditJob(id) : this.canEditSalary(id);
    return combineLatest([canEditSection, this.canEditJobAndSalary(id), this.usingPayScales(id)]).pipe(
      map(([canEdit, canEditBoth, usesPayScales]) => {
        // the scale ties the pay to the job
        if (canEdit && !usesPayScales) return section === 'job' ? EditJob : EditSalary;
        return canEditBoth ? EditJobAndSalary : null;
      }),
      distinctUntilChanged(),
    );
  }

  private hasAll(id: string, flags: readonly string[]): Observable<boolean> {
    return combineLatest(flags.map((one) => this.rights.has(id, { ofTeam: [one] }))).pipe(
      map((rights) => !rights.includes(false)),
      distinctUntilChanged(),
    );
  }
}
