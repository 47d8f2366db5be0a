/**
 * Wraps the console so that lines start with the name of whoever writes them, terminal lines
 * excepted. Debug lines appear only while debugMode is on; the other levels ignore that switch.
 */
const defaultName = 'Zelt';

export class DesignSystemLogger {
  namespace: string;
  debugMode = false;
  env = 'prod';

  constructor(name?: string) {
    // An empty name falls back as well, since || is used; "img" gives "[img]".
    this.namespace = `[${name || defaultName}]`;
  }

  getEnv(): string {
    return this.env;
  }

  isDebugMode(): boolean {
    return this.debugMode;
  }

  debug(message: string, data?: unknown): void {
    if (!this.debugMode) return;
    // Leaves the argument out when there is no data, so that no "undefined" trails the message;
    // null is still printed.
    console.log(`${this.namespace} ${message}`, ...(data === undefined ? [] : [data]));
  }

  deprecationMsg(message: string, ...more: unknown[]): void {
    this.warn(message, ...more);
  }

  log(message: string, ...more: unknown[]): void {
    console.log(`${this.namespace} ${message}`, ...more);
  }

  warn(message: string, ...more: unknown[]): void {
    console.warn(`${this.namespace} ${message}`, ...more);
  }

  error(message: string, ...more: unknown[]): void {
    console.error(`${this.namespace} ${message}`, ...more);
  }

  /** Plain lines, for text that is already laid out. */
  terminal(message: string, ...more: unknown[]): void {
    console.log(message, ...more);
  }
}

/** Each element has a logger of its own, named after itself. */
export const createDesignSystemLogger = (name?: string): DesignSystemLogger => new DesignSystemLogger(name);
