import { KeyCode } from './key-codes';

export interface PressHandlers {
  onClick: (event: MouseEvent) => void;
  onKeyDown: (event: KeyboardEvent) => void;
  onKeyUp: (event: KeyboardEvent) => void;
}

/**
 * One call for each press, by pointer, finger, Enter, Space or screen reader, on whatever element they are spread on:
 * `<div role="button" tabindex="0" {...this.press}>`. A native button reports one Enter as a key and as a click.
 */
export function pressHandlers(
  act: (event: MouseEvent | KeyboardEvent) => void,
  isDisabled: () => boolean = () => false,
): PressHandlers {
  const isPress = ({ keyCode, target, currentTarget }: KeyboardEvent) =>
    (keyCode === KeyCode.ENTER || keyCode === KeyCode.SPACE) && target === currentTarget; // not in a field inside
  return {
    onClick: (event) => {
      if (isDisabled()) event.preventDefault();
      else act(event);
    },
    onKeyDown: (event) => {
      if (!isPress(event)) return;
      event.preventDefault(); // no click after it, and the page doesn't scroll
      if (!event.repeat && !isDisabled()) act(event);
    },
    onKeyUp: (event) => {
      if (isPress(event)) event.preventDefault(); // some browsers click only now
    },
  };
}
