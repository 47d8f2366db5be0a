import { Pipe, PipeTransform } from '@angular/core';
import { activeLanguage } from './active-language';

/** A text before the value that it names. French sets a space before the colon. */
@Pipe({ name: 'pxaCaption', pure: false })
export class CaptionPipe implements PipeTransform {
  private readonly language = activeLanguage();

  transform(text: string): string {
    return this.language().startsWith('fr') ? `${text}\u00a0:` : `${text}:`;
  }
}
