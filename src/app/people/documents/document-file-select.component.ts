import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { FileChoice, fileChoiceTemplate } from '../../ui-kit/file-choice/file-choice';

/** Chooses any file of the kind; its form checks the size, as it does with pictures of the camera. */
@Component({
  selector: 'pelx-file-select',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: fileChoiceTemplate,
})
export class DocumentFileSelectComponent extends FileChoice {
  readonly mimetype = input('image/jpeg');
  readonly fileSelected = output<File>();

  protected take(file: File): void {
    setTimeout(() => this.fileSelected.emit(file));
  }
}
