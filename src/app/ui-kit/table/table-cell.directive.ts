import { Directive, TemplateRef, inject, input } from '@angular/core';
import { TableRow, ValueRow } from './table.model';

interface CellContext<T> {
  readonly $implicit: T;
  readonly row: ValueRow<T>;
}

/**
 * How the cells of a column look, where a text isn't enough: a chip, a link, a field. `of` tells what the rows hold:
 *
 *     <orvo-chip *pxaCell="'mappedJob'; of: rows(); let job">{{ job.mappedJobs[0].displayValue }}</orvo-chip>
 */
@Directive({ selector: '[pxaCell]' })
export class TableCellDirective<T> {
  /** The key of the column. */
  readonly pxaCell = input.required<string>();
  readonly pxaCellOf = input.required<readonly TableRow<T>[]>();
  readonly template = inject<TemplateRef<CellContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: TableCellDirective<T>, _context: unknown): _context is CellContext<T> {
    return true;
  }
}
