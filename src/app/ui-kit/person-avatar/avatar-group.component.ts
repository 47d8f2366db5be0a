import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  Output,
  afterRenderEffect,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { ShownTexts } from '../../core/text/shown-texts';
import { AvatarEmployee, PersonAvatarComponent } from './person-avatar.component';

const SHOWN = 8;

/** The first faces of a group, and how many more there are. */
@Component({
  selector: 'pxa-avatar-group',
  imports: [PersonAvatarComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div
      #group
      class="group"
      [attr.role]="clickedGroup.observed ? 'button' : 'img'"
      [attr.tabindex]="clickedGroup.observed ? 0 : null"
      [attr.aria-label]="clickedGroup.observed ? null : name()"
      (click)="clickedGroup.emit($event)"
      (keydown.enter)="clickedGroup.emit($event)"
      (keydown.space)="$event.preventDefault(); clickedGroup.emit($event)"
    >
      @if (clickedGroup.observed) {
        <span class="spoken">{{ name() }}</span>
      }
      @for (employee of shown(); track $index) {
        <pxa-person-avatar aria-hidden="true" [employee]="employee" />
      }
      @if (others() > 0) {
        <span class="counter" aria-hidden="true">+{{ others() }}</span>
      }
    </div>
  `,
  styles: `
    .group {
      display: inline-flex;
      align-items: center;
      min-height: var(--orvo_sys_touch_target);
      border-radius: var(--orvo_sys_radius_round);
    }
    .group[role='button'] {
      cursor: pointer;
    }
    pxa-person-avatar {
      box-shadow: 0 0 0 2px var(--orvo_sys_color_surface);
    }
    pxa-person-avatar + pxa-person-avatar {
      margin-inline-start: -0.5rem;
    }
    .counter {
      margin-inline: var(--orvo_sys_space_s);
      color: var(--orvo_sys_color_text_midEmphasis_onLight);
      font: var(--orvo_sys_type_label);
    }
  `,
})
export class AvatarGroupComponent {
  /** In the order in which they are shown. */
  readonly employees = input<readonly AvatarEmployee[] | null>();
  /** The number of people that the group stands for. */
  readonly totalCount = input<number | null>();
  // An emitter rather than output(): the group is a button only for who listens.
  @Output() readonly clickedGroup = new EventEmitter<Event>();

  private readonly texts = inject(ShownTexts);
  protected readonly name = computed(() =>
    this.texts.translate('mobile.common.people', { count: this.totalCount() || (this.employees()?.length ?? 0) }),
  );
  protected readonly shown = computed(() => this.employees()?.slice(0, SHOWN) ?? []);
  protected readonly others = computed(() => {
    const total = this.totalCount() ?? 0;
    return total > SHOWN ? total - this.shown().length : 0;
  });
  private readonly count = computed(() => this.employees()?.length ?? 0);
  private readonly group = viewChild.required<ElementRef<HTMLElement>>('group');

  constructor() {
    afterRenderEffect(() => {
      const group = this.group().nativeElement;
      const calm = group.ownerDocument.defaultView?.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? true;
      if (this.count() > 0 && !calm) group.animate({ opacity: [0, 1] }, { duration: 240, easing: 'ease-out' });
    });
  }
}
