/** The letter, digit or sign that a key types. Nothing for commands such as Ctrl+A, and for keys like Enter. */
export function typedCharacter({ key, ctrlKey, altKey, metaKey, isComposing }: KeyboardEvent): string | undefined {
  const isCommand = ctrlKey || altKey || metaKey || isComposing;
  return !isCommand && [...key].length === 1 && key !== ' ' ? key.toLowerCase() : undefined;
}

export const startsWith = (label: string | null | undefined, typed: string): boolean =>
  (label ?? '').trim().toLowerCase().startsWith(typed);

/** What was typed without a longer pause: "b", "be", "ber". */
export class TypedText {
  private text = '';
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly pause = 500) {}

  add(character: string): string {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.clear(), this.pause);
    return (this.text += character);
  }

  clear(): void {
    clearTimeout(this.timer);
    this.text = '';
  }
}
