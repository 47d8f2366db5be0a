type Script = readonly [name: string, elements: readonly unknown[]];
type Define = (scripts: readonly Script[]) => void;

let define: Define | undefined;
const waiting: Script[] = [];
const defineWaiting = (): void => define?.(waiting.splice(0));

/** Each directive brings its own element's: a page's elements are defined before its first template is drawn. */
export function describeElement(script: string, element: readonly unknown[]): void {
  // once for all that come together, and still before whoever has imported them goes on
  if (waiting.push([script, [element]]) === 1) queueMicrotask(defineWaiting);
}

/** Until then, and in tests without it, the elements are plain ones. */
export function startElements(by: Define): void {
  define = by;
  defineWaiting();
}
