import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  contentChild,
  effect,
  inject,
  input,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, FormGroupDirective } from '@angular/forms';
import { fromEvent, merge, take } from 'rxjs';
import { ShownTexts } from '../../core/text/shown-texts';
import { PageAction } from '../page-action/page-action';
import { SheetComponent } from '../sheet/sheet.component';

export interface FormMenuOption {
  readonly title: string;
  readonly icon?: string;
  readonly isDestructive?: boolean;
  readonly uid: string;
}

export interface FormMenu {
  readonly menuOptions: readonly FormMenuOption[];
  readonly isTablet?: boolean;
  readonly cancelOptionTitle?: string;
}

const isInForm = ({ target }: Event): boolean => !!(target as Element).closest('form');
const stop = (event: Event): void => {
  event.preventDefault();
  event.stopPropagation();
};

/**
 * The frame of a form in a modal: its title, the way out, and the control that submits the page's own `form` element. What
 * the user has changed in that element isn't lost unasked.
 */
@Component({
  selector: 'pxa-form',
  imports: [SheetComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <pxa-sheet
      padded
      [sheetTitle]="title() ?? ''"
      [subtitle]="subtitleText()"
      [actions]="actions()"
      [hideCloseButton]="hideDismissButton()"
      (closed)="dismiss()"
    >
      <div class="form" [attr.aria-busy]="saving() || null"><ng-content /></div>
    </pxa-sheet>
  `,
  styles: `
    :host {
      display: contents;
    }
    .form {
      max-width: 36rem;
      margin-inline: auto;
    }
  `,
})
export class FormComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly texts = inject(ShownTexts);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  readonly title = input<string | null>();
  /** A text, or the key of one. */
  readonly subtitle = input<string | null>();
  readonly id = input<string>();
  readonly disableSubmit = input<boolean | null>(false);
  /** The change is on its way: the form says so, can't be submitted again, and closes by its own buttons only. */
  readonly saving = input(false);
  readonly submitLabel = input('mobile.common.submit');
  readonly hideSubmitButton = input<boolean | null>(false);
  readonly hideDismissButton = input(false);
  readonly displayFormActions = input(true);
  readonly actionMenuOptions = input<FormMenu | null>();
  readonly dismissed = output();
  readonly actionMenuItem = output<FormMenuOption>();

  private readonly directive = contentChild(FormGroupDirective, { descendants: true });
  /** Until it is drawn anew the form doesn't know that it is being saved. */
  private isHandedOver = false;
  private isTapped = false;

  protected readonly subtitleText = computed(() => {
    const text = this.subtitle();
    return text && /^[a-z]+\.[\w.]+$/i.test(text) ? this.texts.translate(text) : text;
  });

  protected readonly actions = computed((): readonly PageAction[] => {
    if (!this.displayFormActions()) return [];
    const { menuOptions = [], cancelOptionTitle } = this.actionMenuOptions() ?? {};
    const menu: PageAction[] = menuOptions.map((option) => ({
      label: { value: option.title },
      icon: option.icon,
      isDestructive: option.isDestructive,
      daKey: option.uid,
      disabled: this.saving(),
      handler: () => this.actionMenuItem.emit(option),
    }));
    if (menu.length > 0 && cancelOptionTitle) menu.push({ label: { value: cancelOptionTitle }, icon: 'close-sharp' });
    if (this.hideSubmitButton()) return menu;
    const submit: PageAction = {
      label: { translationKey: this.saving() ? 'mobile.common.saving' : this.submitLabel() },
      daKey: 'form-submit',
      isPrimary: true,
      disabled: !!this.disableSubmit() || this.saving(),
      handler: () => this.submit(),
    };
    return [submit, ...menu];
  });

  constructor() {
    // before the page's own form hears of it, also by the Enter key
    this.host.addEventListener('submit', (event) => this.handOver(event), { capture: true });
    // what is chosen while it is saved wouldn't be sent, and a list of choices would outlive the form
    this.host.addEventListener('click', (event) => this.saving() && isInForm(event) && stop(event), { capture: true });
    // nor would what is typed; a field that is disabled would lose the focus
    effect((onCleanup) => {
      if (!this.saving()) return;
      const fields = [
        ...this.host.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('form :is(input, textarea)'),
      ];
      const open = fields.filter(({ readOnly }) => !readOnly);
      for (const field of open) field.readOnly = true;
      onCleanup(() => {
        for (const field of open) field.readOnly = false;
      });
    });
  }

  /** As if the user had chosen it. */
  setValue(control: string, value: unknown): void {
    const field = this.directive()?.form.get(control);
    field?.setValue(value);
    field?.markAsDirty();
  }

  /** For whoever has thought again at a question that the submit has led to. */
  focusSubmit(): void {
    const button = this.host.querySelector('[data-automation=form-submit]');
    button?.shadowRoot?.querySelector('button')?.focus();
  }

  protected submit(): void {
    this.isTapped = true;
    this.host.querySelector('form')?.requestSubmit();
    this.isTapped = false;
  }

  /**
   * Fields that give their text on leaving must do so first. A form that isn't right yet shows what is wrong with it, from
   * its first such field on.
   */
  private handOver(event: Event): void {
    const form = this.host.querySelector('form');
    // the Enter key submits the innermost one, and browsers don't tell those around it
    if (form && event.target !== form && form.contains(event.target as Node)) {
      stop(event);
      return form.requestSubmit();
    }
    if (this.disableSubmit() || this.saving() || this.isHandedOver) return stop(event);
    const field = document.activeElement instanceof HTMLElement ? document.activeElement : null;
    field?.blur();
    if (!this.isTapped) field?.focus();
    const group = this.directive()?.form;
    if (group?.invalid) {
      if (form && group.pristine) this.markAsOnlyChecked(form, group);
      group.markAllAsTouched();
      group.markAllAsDirty();
    }
    this.isHandedOver = true;
    afterNextRender(
      () => {
        this.isHandedOver = false;
        // the fields are marked when they are drawn next
        if (group?.invalid) this.focusFirstError();
      },
      { injector: this.injector },
    );
  }

  /** A submit marks the fields as changed, but until somebody changes one there is nothing to lose. */
  private markAsOnlyChecked(form: HTMLFormElement, group: FormGroup): void {
    form.classList.add('only-checked');
    merge(group.valueChanges, fromEvent(form, 'input'))
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => form.classList.remove('only-checked'));
  }

  /** Not every field takes the focus itself; some have an input or a button in them that does. */
  private focusFirstError(): void {
    for (const field of this.host.querySelectorAll<HTMLElement>('.invalid-item :is(.ng-invalid, input, button)')) {
      field.focus();
      if (!field.matches(':focus-within')) continue;
      // with its label, and with the message below it
      field.closest('.invalid-item')?.scrollIntoView({ block: 'nearest' });
      return;
    }
    // the field that is missing may be one whose choices couldn't be loaded: in its place is the way to try again
    const retry = this.host.querySelector<HTMLElement>('pxa-failure-board orvo-button, pxa-list-placeholder button');
    retry?.scrollIntoView({ block: 'center' });
    retry?.focus();
  }

  /** Closes the modal that it stands in, never another one on top. */
  protected dismiss(): void {
    const modal = this.host.closest<HTMLElement & { dismiss(): Promise<boolean> }>('ion-modal');
    void modal?.dismiss();
    this.dismissed.emit();
  }
}
