import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** A person's photo by itself, as large as the page that is about it. */
@Component({
  selector: 'pxa-icon-photo',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<img alt="" [src]="photo()" (error)="failed.emit()" />`,
  styles: `
    :host {
      display: block;
      width: 12rem;
      max-width: 100%;
      aspect-ratio: 1;
      margin-inline: auto;
    }
    img {
      width: 100%;
      height: 100%;
      border-radius: 50%;
      object-fit: cover;
    }
  `,
})
export class IconPhotoComponent {
  /** The picture's address. */
  readonly photo = input.required<string>();
  /** The browser can't draw it. */
  readonly failed = output();
}
