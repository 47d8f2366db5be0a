import { Directive, ElementRef, viewChild } from '@angular/core';

/** The system's own file chooser, behind a button of the page. */
@Directive()
export abstract class FileChoice {
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  openDialog(): void {
    const field = this.field().nativeElement;
    field.disabled = false;
    field.click();
  }

  protected chosen(): void {
    const field = this.field().nativeElement;
    const file = field.files?.[0];
    if (file) this.take(file);
    // the same file can be chosen again
    field.value = '';
  }

  protected abstract take(file: File): void;
}

export const fileChoiceTemplate = `<input #field type="file" hidden disabled [accept]="mimetype()" (change)="chosen()" />`;
