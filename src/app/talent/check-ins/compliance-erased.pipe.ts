/*
 * Gives templates the answer of isComplianceErased; being pure, it doesn't notice changes made
 * inside an object.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { isComplianceErased } from './check-in.model';

@Pipe({ name: 'performanceIsComplianceErased' })
export class PerformanceIsComplianceErasedPipe implements PipeTransform {
  transform(value: unknown): boolean {
    return isComplianceErased(value);
  }
}
