import { DestroyRef, Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/** Selector → attributes; null takes one away. */
export type DeepAttributes = Readonly<Record<string, Readonly<Record<string, string | null>>>>;

/** Attributes for what an element draws in its own shadow tree: `[deepAttr]="{ button: { role: 'link' } }"`. */
@Directive({
  selector: '[deepAttr]',
})
export class DeepAttrDirective {
  readonly deepAttr = input.required<DeepAttributes>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // an element draws its tree when its own script has come, and anew when it changes
    const changes = new MutationObserver(() => this.apply(element.shadowRoot));
    afterRenderEffect(() => {
      this.deepAttr();
      void customElements.whenDefined(element.localName).then(() => {
        if (!element.shadowRoot) return;
        changes.observe(element.shadowRoot, { childList: true, subtree: true });
        this.apply(element.shadowRoot);
      });
    });
    inject(DestroyRef).onDestroy(() => changes.disconnect());
  }

  private apply(tree: ShadowRoot | null): void {
    for (const [selector, attributes] of Object.entries(this.deepAttr())) {
      for (const inner of tree?.querySelectorAll(selector) ?? []) {
        for (const [name, value] of Object.entries(attributes)) {
          if (value === null) inner.removeAttribute(name);
          else inner.setAttribute(name, value);
        }
      }
    }
  }
}
