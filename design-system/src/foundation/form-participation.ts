/** Lets an element with a shadow root take part in a native form's submission. */
export function createHiddenInput(name: string | null | undefined, value: string): HTMLInputElement {
  const input = document.createElement('input');
  input.type = 'hidden';
  if (name) input.name = name;
  input.value = value;
  return input;
}

export function createHiddenButton(
  type: HTMLButtonElement['type'] | undefined,
  name: string | null | undefined,
  value: string,
): HTMLButtonElement {
  const button = document.createElement('button');
  button.style.display = 'none';
  button.type = type || 'button';
  if (name) button.name = name;
  button.value = value;
  return button;
}

export function findOwnerForm(element: Element, formId?: string | null): HTMLFormElement | null {
  const id = formId || element.getAttribute('form');
  const named = id ? document.getElementById(id) : null;
  return named instanceof HTMLFormElement ? named : element.closest('form');
}

/** The value that an element hands to the form around it, or to the one that its page names. */
export class FormValue {
  private readonly input = createHiddenInput('', '');

  /** An element in another's shadow root belongs to the form around that one. */
  join(host: Element, formId?: string | null): void {
    const root = host.getRootNode();
    const form = findOwnerForm(host, formId) ?? (root instanceof ShadowRoot ? findOwnerForm(root.host) : null);
    if (form) form.append(this.input);
    else this.leave();
  }

  leave(): void {
    this.input.remove();
  }

  set(name: string | null | undefined, value: string, disabled: boolean): void {
    Object.assign(this.input, { name: name ?? '', value, disabled });
  }
}
