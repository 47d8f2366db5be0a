export interface FrameTarget {
  readonly url: string;
  /** Else it belongs into the system browser. */
  readonly isFramed: boolean;
}

/** Where an address leads that came from a menu or a message. Null: nowhere, it is no address of a web page. */
export function frameTarget(address: string, origin: string): FrameTarget | null {
  try {
    const { href: url, protocol, origin: own } = new URL(address, origin);
    return /^https?:$/.test(protocol) ? { url, isFramed: own === origin } : null;
  } catch {
    return null;
  }
}

/** The name under which an exported file may be kept: never a path, and never a folder. */
export function exportedFileName(name: string): string {
  const last = name.split(/[\\/]/).pop() ?? '';
  return /^\.*$/.test(last) ? 'export' : last;
}
