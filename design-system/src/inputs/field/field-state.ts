/** What a field tells the frame around it, as a map of classes. */
export type FieldState = Record<
  | 'interactive'
  | 'input'
  | 'has-placeholder'
  | 'has-value'
  | 'interactive-disabled'
  | 'orvo-invalid'
  | 'is-disabled'
  | 'is-read-only'
  | 'has-input-clear'
  | 'orvo-date-input',
  boolean
>;

interface Field {
  readonly disabled: boolean;
  readonly readonly: boolean;
  readonly placeholder?: string;
  readonly clearInput?: boolean;
  readonly type?: string;
}

export const fieldState = (field: Field, hasValue: boolean, invalid: boolean): FieldState => ({
  interactive: true,
  input: true,
  'has-placeholder': !!field.placeholder,
  'has-value': hasValue,
  'interactive-disabled': field.disabled,
  'orvo-invalid': invalid,
  'is-disabled': field.disabled,
  'is-read-only': field.readonly,
  'has-input-clear': !!field.clearInput,
  'orvo-date-input': field.type === 'date',
});

/** Tells the frame only what is new to it. */
export class FieldStateReport<T = FieldState> {
  private told: string;

  /** `known` is what the frame takes for granted of a field that has told it nothing. */
  constructor(
    private readonly emit: (state: T) => void,
    private readonly known = '',
  ) {
    this.told = known;
  }

  send(state: T): void {
    const text = JSON.stringify(state);
    if (text === this.told) return;
    this.told = text;
    this.emit(state);
  }

  /** The field moved: the frame that it stands in now knows nothing yet. */
  startAnew(): void {
    this.told = this.known;
  }
}
