import { EmbeddedStrings } from '../strings/strings-table';

interface DialogWindow {
  readonly notification?: { alert(message: string, callback: () => void, title: string, button: string): void };
}

/** The dialog of the device; a browser has one of its own. */
export function nativeAlert(
  strings: EmbeddedStrings,
  message: string,
  title: string = strings.INJECT_DEFAULT_TITLE,
  callback: () => void = () => undefined,
  buttonLabel: string = strings.INJECT_DIALOG_DEFAULT_OK,
): void {
  const { notification } = navigator as DialogWindow;
  if (notification) return notification.alert(message, callback, title, buttonLabel);
  window.alert(`${title}\n\n${message}`);
  callback();
}
