/** Puts a page framework's component into an overlay and takes it out again. */
export interface FrameworkDelegate {
  attachViewToDom(
    container: HTMLElement,
    component: unknown,
    props?: Record<string, unknown>,
    cssClasses?: string[],
  ): Promise<HTMLElement>;
  removeViewFromDom(container: HTMLElement, component: HTMLElement): Promise<void>;
}

type Lazy = Element & { componentOnReady?: () => Promise<unknown> };

/** `component` is a tag name or an element; one that stands in the container already stays where it is. */
export async function attachContent(
  delegate: FrameworkDelegate | undefined,
  container: HTMLElement,
  component: string | HTMLElement,
  cssClasses: string[] = [],
  props: Record<string, unknown> = {},
): Promise<HTMLElement> {
  if (delegate) return delegate.attachViewToDom(container, component, props, cssClasses);
  const element = typeof component === 'string' ? document.createElement(component) : component;
  element.classList.add(...cssClasses);
  Object.assign(element, props);
  if (!container.contains(element)) container.append(element);
  return element;
}

export async function detachContent(
  delegate: FrameworkDelegate | undefined,
  content: HTMLElement | undefined,
): Promise<void> {
  if (!content) return;
  if (delegate) await delegate.removeViewFromDom(content.parentElement!, content);
  else content.remove();
}

/** Without a connection a part of the content may never load: the overlay opens all the same. */
const patience = 2000;

/** The element and the library's elements in it have drawn themselves. */
export async function contentReady(element: Element): Promise<void> {
  const drawn = async () => {
    await (element as Lazy).componentOnReady?.();
    const parts = Array.from(element.querySelectorAll<Lazy>('*'));
    await Promise.all(parts.map((part) => part.componentOnReady?.()));
  };
  await Promise.race([drawn(), new Promise((resolve) => setTimeout(resolve, patience))]);
}
