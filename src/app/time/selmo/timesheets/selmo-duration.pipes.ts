import { Injectable, Pipe, PipeTransform } from '@angular/core';
import { SelmoEmployeeTimesheet } from './selmo-timesheet.model';

/** 125 minutes are "2 hr 5 min". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'selmoMinToHours' })
export class SelmoMinToHoursPipe implements PipeTransform {
  transform(minutes: number): string {
    const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
    return rest === 0 ? `${hours} hr` : `${hours} hr ${rest} min`;
  }
}

/** All that was worked in a week. */
@Pipe({ name: 'selmoTimesheetsTotalHoursWorked' })
export class SelmoTimesheetsTotalHoursWorkedPipe implements PipeTransform {
  transform({ totalMinsWorked }: Pick<SelmoEmployeeTimesheet, 'totalMinsWorked'>): string {
    return new SelmoMinToHoursPipe().transform(totalMinsWorked);
  }
}
