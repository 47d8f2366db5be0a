import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of, switchMap, take } from 'rxjs';
import { PXEmployeeService } from '../../core/employee-data/people/px-employee.service';
import { OrvoAvatar } from '../../../ds/orvo-avatar';

export enum AvatarSize {
  XS = 'xs',
  S = 's',
  M = 'm',
  L = 'l',
  XL = 'xl',
}
const SIZES = Object.values(AvatarSize);
const SIZE_CLASS = 'lum-avatar-size-';

/** What an avatar reads of an employee's record. */
export interface AvatarEmployee {
  readonly id?: string;
  readonly initials?: string;
  readonly photoUrl?: string | null;
  readonly photoId?: string | null;
}

interface PhotoSources {
  readonly given: string | null;
  readonly own: string | null | undefined;
}

/** Takes the size out of the element's classes, since the avatar sets its own. */
function takeSizeClass({ classList }: HTMLElement): AvatarSize | undefined {
  const sizes = SIZES.filter((size) => classList.contains(SIZE_CLASS + size));
  classList.remove(...sizes.map((size) => SIZE_CLASS + size));
  return sizes.at(-1);
}

/** One person as a small tile: the photo, or the initials while there is none. */
@Component({
  selector: 'pxa-person-avatar',
  imports: [OrvoAvatar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': 'sizeClass()', '[class.elevated]': 'elevated()' },
  template: `
    @if (photo() || shownInitials()) {
      <orvo-avatar aria-hidden="true" [src]="photo()" [initials]="shownInitials()" [size]="shownSize()" />
    } @else {
      <div class="loading"></div>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      border-radius: 50%;
    }
    orvo-avatar,
    .loading {
      width: 100%;
      height: 100%;
      font-size: inherit;
    }
    .loading {
      border-radius: 50%;
      background: var(--orvo_sys_color_surface_sunken);
    }
    :host(.elevated) {
      box-shadow: var(--orvo_sys_elevation_mid);
    }
  `,
})
export class PersonAvatarComponent {
  private readonly people = inject(PXEmployeeService);

  readonly src = input<string | null>();
  readonly initials = input<string | null>();
  readonly size = input<AvatarSize | `${AvatarSize}` | ''>();
  readonly employeeId = input<string | null>();
  readonly employee = input<AvatarEmployee | null>();
  readonly elevated = input(false, { transform: booleanAttribute });

  /** A size that the caller's markup carries as a class counts until one is given as an input. */
  private readonly sizeInMarkup = takeSizeClass(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  protected readonly shownSize = computed(() =>
    this.size() === undefined ? (this.sizeInMarkup ?? AvatarSize.M) : this.size() || AvatarSize.M,
  );
  protected readonly sizeClass = computed(() => SIZE_CLASS + this.shownSize());

  /** The person whose photo has to be fetched: nobody when a photo is at hand. */
  private readonly wanted = computed(() => {
    const employee = this.employee();
    return (employee?.photoUrl ? null : employee?.id) || this.employeeId() || null;
  });
  /** Asked for anew when the record names another photo, such as somebody's first one. */
  private readonly request = computed(() => ({ id: this.wanted(), photoId: this.employee()?.photoId }), {
    equal: (a, b) => a.id === b.id && a.photoId === b.photoId,
  });
  // switchMap: the late photo of the person before must not land on this one
  private readonly fetched = toSignal(
    toObservable(this.request).pipe(
      switchMap(({ id }) =>
        id
          ? this.people.getEmployeePhoto(id).pipe(
              take(1),
              catchError(() => of(null)),
              map((photoUrl) => ({ id, photoUrl })),
            )
          : of(null),
      ),
    ),
  );

  /** Undefined as long as nothing is known of this person's photo. */
  private readonly ownPhoto = computed(() => {
    const fetched = this.fetched();
    return this.employee()?.photoUrl || (fetched?.id === this.wanted() ? fetched?.photoUrl : undefined);
  });
  /** What came last counts: the person's own photo, or another address from the page. */
  protected readonly photo = linkedSignal<PhotoSources, string | null>({
    source: () => ({ given: this.src() || null, own: this.ownPhoto() }),
    computation: ({ given, own }, before) => (own === undefined || own === before?.source.own ? given : own),
  });
  protected readonly shownInitials = computed(() => this.employee()?.initials || this.initials() || null);
}
