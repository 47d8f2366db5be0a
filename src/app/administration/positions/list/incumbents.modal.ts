import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { plainRows } from '../../../ui-kit/table/table.model';
import { UiKitSharedModule } from '../../../ui-kit/ui-kit.module';
import { BsPaFeatureFlag } from '../../shared/rights/bs-pa-feature-flag';
import { BsPaFeatureFlagsService } from '../../shared/rights/bs-pa-feature-flags.service';
import { AssignedEmployee, PositionListRow } from '../shared/position-records';
import { PositionsDataService } from '../shared/positions-data.service';

/** Everybody who holds a position. */
@Component({
  selector: 'bs-pa-incumbents-modal',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet [sheetTitle]="title()">
      <pxa-table
        [label]="title()"
        [columns]="columns()"
        [rows]="rows()"
        [loading]="people().loading"
        [error]="people().error"
        emptyText="vemp.positionStructure.viewPosition.nobody"
        (retry)="data.load('incumbents', position().positionId)"
      />
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class IncumbentsModal {
  protected readonly data = inject(PositionsDataService);
  private readonly rights = inject(BsPaFeatureFlagsService);

  readonly position = input.required<PositionListRow>();
  protected readonly title = computed(() => `${this.position().title} - ${this.position().positionNumber}`);
  protected readonly people = computed(() => this.data.of('incumbents', this.position().positionId));
  protected readonly rows = computed(() =>
    plainRows(this.people().value ?? [], ({ employeeNumber }) => employeeNumber),
  );
  protected readonly columns = computed(() => [
    {
      key: 'employeeName',
      label: 'vemp.positionStructure.viewPosition.employeeHeading',
      text: ({ employeeName }: AssignedEmployee) => employeeName,
    },
    {
      key: 'employeeNumber',
      label: 'vemp.positionStructure.employeeNumberLabel',
      text: ({ employeeNumber }: AssignedEmployee) => employeeNumber,
    },
    {
      key: 'employeeFte',
      label: 'vemp.positionStructure.employeeFteLabel',
      text: ({ employeeFte }: AssignedEmployee) => String(employeeFte),
      isNumber: true,
    },
    ...(this.rights.isOn(BsPaFeatureFlag.canEnableJobTypeColumn)
      ? [
          {
            key: 'jobType',
            label: 'vemp.positionStructure.jobTypeLabel',
            text: ({ jobType }: AssignedEmployee) => toTitleCase(jobType),
          },
        ]
      : []),
  ]);
}

const toTitleCase = (text: string | null): string =>
  text ? text.charAt(0).toUpperCase() + text.slice(1).toLowerCase() : '';
