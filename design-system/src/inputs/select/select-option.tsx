import { Component, Element, Event, type EventEmitter, Prop, Watch } from '@stencil/core';

/** One choice of a select. It shows nothing itself: the select reads it. */
@Component({ tag: 'orvo-select-option' })
export class OrvoSelectOption {
  @Element() readonly host!: HTMLOrvoSelectOptionElement;

  /** Without one, the label counts. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  @Prop({ mutable: true }) value?: any;
  @Prop() readonly label: string = '';
  /** a second, smaller line */
  @Prop() readonly metaLabel?: string;
  @Prop({ mutable: true }) selected: boolean = false;
  @Prop() readonly disabled: boolean = false;
  /** chooses or clears all others */
  @Prop() readonly selectAll: boolean = false;
  @Prop() readonly icon?: string;
  /** value of the option above, in a tree */
  @Prop() readonly parent?: string;
  /** what the select shows while nothing is chosen, unless it says so itself */
  @Prop() readonly placeholder?: string;
  @Prop() readonly avatarSrc?: string;
  @Prop() readonly avatarInitials?: string;
  @Prop() readonly avatarColor?: string;

  @Event() orvoSelectOptionWillLoad!: EventEmitter<void>;
  @Event() orvoSelectOptionLoaded!: EventEmitter<void>;
  @Event() orvoSelectStatusChanged!: EventEmitter<void>;
  @Event() orvoSelectValueChanged!: EventEmitter<void>;

  componentWillLoad(): void {
    this.value ??= this.label;
    this.orvoSelectOptionWillLoad.emit();
  }

  componentDidLoad(): void {
    setTimeout(() => this.orvoSelectOptionLoaded.emit());
  }

  @Watch('label')
  @Watch('selected')
  protected reportStatus(): void {
    this.orvoSelectStatusChanged.emit();
  }

  @Watch('value')
  protected reportValue(): void {
    this.orvoSelectValueChanged.emit();
  }

  render() {
    return null;
  }
}
