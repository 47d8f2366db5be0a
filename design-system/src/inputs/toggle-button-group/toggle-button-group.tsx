import { Component, Element, Event, type EventEmitter, Host, Listen, Prop, h } from '@stencil/core';
import { trackElementUsage } from '../../foundation/element-usage';
import { moveFocusTo } from '../../foundation/focus';
import { placeAfterKey, setTabStop } from '../../foundation/roving-focus';

type Button = HTMLOrvoButtonElement & { value?: string };

const valueOf = (button: Element): string | null => (button as Button).value ?? button.getAttribute('value');

/** Makes its buttons stay pressed: one of them, any number, or as the page decides. */
@Component({ tag: 'orvo-toggle-button-group', styleUrl: 'toggle-button-group.css', shadow: true })
export class OrvoToggleButtonGroup {
  @Element() private readonly host!: HTMLOrvoToggleButtonGroupElement;

  /** "single", "multiple" or "custom", in any case */
  @Prop() readonly type: string = 'single';
  @Prop() readonly buttonTag: string = 'orvo-button';

  private currentSelectedButton?: Button;
  private currentSelectedButtons: (string | null)[] = [];

  @Event() orvoButtonToggled!: EventEmitter<string | null | undefined | (string | null)[]>;

  componentDidLoad(): void {
    trackElementUsage(this.host);
    const toggles = this.buttons.filter((button) => button.classList.contains('orvo-is-toggle'));
    toggles[0]?.classList.add('orvo-first-toggle-btn');
    toggles.at(-1)?.classList.add('orvo-last-toggle-btn');
    const selected = this.buttons.filter((button) => button.selected);
    if (selected.length > 1) this.currentSelectedButtons = selected.map(valueOf);
    else this.currentSelectedButton = selected[0];
    this.announceChoice();
  }

  componentDidRender(): void {
    if (!this.host.hasAttribute('role')) this.host.setAttribute('role', this.isSingle ? 'radiogroup' : 'group');
  }

  @Listen('click')
  protected toggle({ target }: Event): void {
    const pressed = target as Element;
    const value = valueOf(pressed);
    if (pressed.localName !== this.buttonTag.toLowerCase() || value === null) return;
    if (this.isSingle) {
      for (const button of this.buttons) {
        button.selected = valueOf(button) === value;
        if (button.selected) this.currentSelectedButton = button;
      }
      this.announceChoice();
      this.orvoButtonToggled.emit(value);
    } else if (this.type.toLowerCase() === 'multiple') {
      for (const button of this.buttons) if (valueOf(button) === value) button.selected = !button.selected;
      this.currentSelectedButtons = this.buttons.filter((button) => button.selected).map(valueOf);
      this.orvoButtonToggled.emit(this.currentSelectedButtons);
    } else {
      this.orvoButtonToggled.emit(this.currentSelectedButton && valueOf(this.currentSelectedButton));
    }
  }

  /** As in every group of radios, the arrow keys choose. */
  @Listen('keydown')
  protected chooseByKey(event: KeyboardEvent): void {
    const buttons = this.buttons.filter((button) => !button.disabled);
    if (!this.isSingle) return;
    const place = placeAfterKey(event, buttons.indexOf(event.target as Button), buttons.length, {
      wrap: true,
      columns: 1,
    });
    if (place === undefined) return;
    void moveFocusTo(buttons[place], event);
    buttons[place].click();
  }

  private get isSingle(): boolean {
    return this.type.toLowerCase() === 'single';
  }

  private get buttons(): Button[] {
    return [...this.host.querySelectorAll<Button>('orvo-button')];
  }

  /** One of several is a radio to those who can't see it; Tab then stops at the chosen one. */
  private announceChoice(): void {
    if (!this.isSingle) return;
    const { buttons } = this;
    for (const button of buttons) {
      const states = { role: 'radio', 'aria-checked': String(button.selected), 'aria-pressed': null };
      button.innerButtonsDelegatedAttributes = states as unknown as Record<string, string>;
    }
    setTabStop(buttons, buttons.find((button) => button.selected) ?? buttons.find((button) => !button.disabled));
  }

  render() {
    return (
      <Host>
        <slot></slot>
      </Host>
    );
  }
}
