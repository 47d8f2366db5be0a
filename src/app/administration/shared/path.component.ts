import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** A place in the structure, as "Company/Division/Job". A line may end behind each of its parts. */
@Component({
  selector: 'bs-path',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (part of parts(); track $index) {
      <span [textContent]="part"></span><wbr />
    }
  `,
})
export class PathComponent {
  readonly path = input.required<string>();
  protected readonly parts = computed(() => this.path().match(/[^/]*\/|[^/]+$/g) ?? []);
}
