/*
 * Offers what a new note can be linked to as radio buttons in a sheet, and emits the choice as a
 * string. At the start it asks for all records of the permitted types, and the sections fill from
 * the store while the pages arrive. A tap is only remembered inside: Done emits it, while going
 * back emits the value that came in.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { LocalizedString } from '../../core/text/localized-string';
import { PageAction } from '../../ui-kit/page-action/page-action';
import { UiKitSharedModule } from '../../ui-kit/ui-kit.module';
import { competencyActions, goalActions } from './development.actions';
import { NoteLinkType } from './development.model';
import { ShownList, selectShownCompetencies, selectShownGoals } from './development.state';

/**
 * A radio button. The label is a plain title for a record and a translation key for the general
 * entry.
 */
interface Linkable {
  readonly value: string;
  readonly label: LocalizedString;
}

/**
 * The part that goals and competencies share, so that one function can build the section of
 * either.
 */
interface Titled {
  readonly id: number;
  readonly title: string;
}

/** Lets the user choose what a new note is about: "O" for nothing in particular, "G|" or "C|" and an id. */
@Component({
  selector: 'pxa-link-note',
  imports: [UiKitSharedModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet
      padded
      closeIcon="arrow-back"
      [sheetTitle]="('mobile.talent.linkTo' | transloco) + '...'"
      [actions]="actions"
      (closed)="back()"
    >
      @for (section of sections(); track section.type) {
        <section>
          @if (section.hasHeading) {
            <h2 aria-hidden="true">{{ section.name | transloco }}</h2>
          }
          <orvo-radio-group
            fullWidth
            [value]="chosen()"
            [attr.aria-label]="section.name | transloco"
            (orvoChange)="changedSelection($event)"
          >
            @for (item of section.items; track item.value) {
              <orvo-radio-button [value]="item.value" [attr.data-automation]="'link-' + item.value">{{
                item.label | pxaLocalizedString
              }}</orvo-radio-button>
            }
          </orvo-radio-group>
          @if (section.error; as error) {
            <pxa-list-placeholder showRetry [error]="error" (retry)="load(section.type)" />
          } @else if (section.loading) {
            <pxa-list-spinner rows="2" />
          }
        </section>
      }
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    section + section {
      margin-block-start: var(--orvo_sys_space_xl);
    }
    h2 {
      margin: 0 0 var(--orvo_sys_space_s);
      font: var(--orvo_sys_type_heading);
    }
  `,
})
export class LinkNoteComponent implements OnInit {
  private readonly store = inject(Store);

  readonly employeeId = input.required<string>();
  readonly value = input.required<string>();
  /** The kinds of notes that the user may write. */
  readonly types = input.required<readonly NoteLinkType[]>();
  /** Ends the choice: with another value, or with the same one. */
  readonly valueChanges = output<string>();

  /**
   * Null as long as nobody has tapped; until then the choice follows the input.
   */
  private readonly tapped = signal<string | null>(null);
  /** What stands first by itself may change while the lists come; what was tapped doesn't. */
  protected readonly chosen = computed(() => this.tapped() ?? this.value());
  protected readonly actions: readonly PageAction[] = [
    {
      label: { translationKey: 'pellix.Done' },
      isPrimary: true,
      daKey: 'done-button',
      handler: () => this.done(),
    },
  ];
  /**
   * Calculated anew whenever one of the two lists, the employee or the permitted types change.
   * Every section is a radio group of its own, but all are bound to the same chosen value, so a
   * tap in one clears the mark in another.
   */
  protected readonly sections = computed(() => {
    const of = { employeeId: this.employeeId() };
    // The type in front keeps equal ids apart: goal 42 becomes "G|42" and competency 42 becomes
    // "C|42".
    const toSection = (type: NoteLinkType, name: string, { items, loading, error }: ShownList<Titled>) => ({
      ...{ type, name, loading, error, hasHeading: true },
      items: items.map(({ id, title }): Linkable => ({ value: `${type}|${id}`, label: { value: title } })),
    });
    // Serves as the name of the section and as the label of its single entry, which is why this
    // section shows no heading.
    const name = 'mobile.talent.generalNotes';
    const general: Linkable = { value: NoteLinkType.General, label: { translationKey: name } };
    const all = [
      { type: NoteLinkType.General, name, loading: false, error: null, hasHeading: false, items: [general] },
      toSection(NoteLinkType.Goal, 'pellix.Goals', this.store.selectSignal(selectShownGoals(of))()),
      toSection(NoteLinkType.Competency, 'pellix.Competencies', this.store.selectSignal(selectShownCompetencies(of))()),
    ];
    // A permitted section stays while it has items, is loading or has failed, so that its spinner
    // or its retry has a place. A list that came back empty disappears. The general section has
    // its one item and depends on the types alone.
    return all.filter(
      ({ type, items, loading, error }) => this.types().includes(type) && (items.length > 0 || loading || !!error),
    );
  });

  ngOnInit(): void {
    for (const type of this.types()) this.load(type);
  }

  /** All of them: the list that is there may be its first page. */
  protected load(type: NoteLinkType): void {
    const payload = { employeeId: this.employeeId() };
    // The general type matches neither condition, since it has nothing to load.
    if (type === NoteLinkType.Goal) this.store.dispatch(goalActions.loadAllEmployeeGoals({ payload }));
    if (type === NoteLinkType.Competency) this.store.dispatch(competencyActions.loadAllCompetencies({ payload }));
  }

  protected changedSelection({ target }: Event): void {
    // The event comes from the group, whose value is that of the button just chosen.
    this.tapped.set(String((target as HTMLOrvoRadioGroupElement).value));
  }
  /**
   * Emits although nothing changes, because the emission is what ends the choice. An earlier tap
   * is dropped.
   */
  protected back(): void {
    this.valueChanges.emit(this.value());
  }
  /**
   * Without a tap this gives the same value as going back.
   */
  protected done(): void {
    this.valueChanges.emit(this.chosen());
  }
}
