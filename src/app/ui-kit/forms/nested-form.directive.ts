import { AfterContentChecked, DestroyRef, Directive, OnDestroy, OnInit, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlContainer, FormGroup, FormGroupDirective } from '@angular/forms';
import { Observable } from 'rxjs';
import { ControlWithItem, FormItemComponent } from './form-item.component';

/** Control name → error key → what to say. */
export type FormMessages = Readonly<Record<string, Readonly<Record<string, string | Observable<string>>>>>;

/**
 * On a `form` with a group: hands each field the message of its error, and joins the form around it under its own name.
 * Pages hold it through a view query.
 */
@Directive({
  selector: 'form[nestedForm]',
  exportAs: 'nestedForm',
  // a field that gives its text on leaving holds it already, and Escape or Android's back don't wait for that
  host: { '(input)': 'form.markAsDirty()' },
})
export class NestedFormDirective implements OnInit, AfterContentChecked, OnDestroy {
  private readonly own = inject(FormGroupDirective, { self: true });
  private readonly outer = inject(ControlContainer, { skipSelf: true, optional: true });
  readonly nestedForm = input('');

  /** The same as `configureMessages`, for a template. */
  readonly messages = input<FormMessages>();

  private configured: FormMessages = {};
  private readonly given = new WeakMap<FormItemComponent, string | Observable<string>>();
  private joined?: FormGroup;
  private readonly destroyRef = inject(DestroyRef);

  get form(): FormGroup {
    return this.own.form;
  }

  ngOnInit(): void {
    // what is chosen in an overlay isn't followed by a check of this form
    this.form.events.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.setMessages());
    const outer = this.outer?.control;
    if (!(outer instanceof FormGroup) || !this.nestedForm()) return;
    this.joined = outer;
    this.joined.setControl(this.nestedForm(), this.form);
  }

  ngAfterContentChecked(): void {
    this.setMessages();
  }

  ngOnDestroy(): void {
    // another form may have taken the name by now
    if (this.joined?.get(this.nestedForm()) !== this.form) return;
    this.joined.removeControl(this.nestedForm());
  }

  /** As if the user had chosen it. */
  setValue(name: string, value: unknown): void {
    const control = this.form.get(name);
    control?.setValue(value);
    control?.markAsDirty();
  }

  configureMessages(messages: FormMessages): void {
    this.configured = messages;
  }

  /** After each check of the form: nothing happens while the errors are the same. */
  setMessages(): void {
    for (const [name, messages] of Object.entries(this.messages() ?? this.configured)) {
      const control: ControlWithItem | null = this.form.get(name);
      const item = control?.formItem;
      if (!item || !control.errors) continue;
      const key = Object.keys(control.errors).find((error) => error in messages);
      // an error without words must not speak with those of another
      const message = key ? messages[key] : '';
      if (this.given.get(item) === message) continue;
      this.given.set(item, message);
      item.setMessage(message);
    }
  }
}
