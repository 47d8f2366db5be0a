import { nativeCall } from './native-call';

/** As the web view's own error of a location call. */
export class PositionError {
  static readonly PERMISSION_DENIED = 1;
  static readonly POSITION_UNAVAILABLE = 2;
  static readonly TIMEOUT = 3;
  readonly PERMISSION_DENIED = PositionError.PERMISSION_DENIED;
  readonly POSITION_UNAVAILABLE = PositionError.POSITION_UNAVAILABLE;
  readonly TIMEOUT = PositionError.TIMEOUT;

  constructor(
    readonly code: number | null = null,
    readonly message = '',
  ) {}
}

export type PositionFailure = (error: PositionError | GeolocationPositionError) => void;

const ask = (action: string): Promise<unknown> =>
  new Promise((resolve, reject) => {
    const refuse = () => reject(new IllegalAccess());
    try {
      nativeCall(resolve, refuse, 'Geolocation', action, []);
    } catch {
      refuse();
    }
  });
class IllegalAccess extends Error {
  readonly positionError = new PositionError(PositionError.PERMISSION_DENIED, 'Illegal Access');
}
const toPositionError = (error: unknown): PositionError =>
  error instanceof IllegalAccess ? error.positionError : new PositionError();

/** Android's location, which refuses what an app that fakes positions reports. Stands in for the web view's own. */
export class UnmockedGeolocation {
  private readonly watches = new Map<string, number>();
  /** Watches that were ended before the native one had begun. */
  private readonly ended = new Set<string>();

  constructor(private readonly own: Geolocation = navigator.geolocation) {}

  getCurrentPosition(success: PositionCallback, failure?: PositionFailure, options?: PositionOptions): void {
    ask('getPermission').then(
      () => this.own.getCurrentPosition((position) => this.filter(position, success, failure), failure, options),
      (error: unknown) => failure?.(toPositionError(error)),
    );
  }

  /** The id is there at once, before the device has given its permission. */
  watchPosition(success: PositionCallback, failure?: PositionFailure, options?: PositionOptions): string {
    const id = crypto.randomUUID();
    const refuse: PositionFailure = (error) => {
      this.stop(id);
      failure?.(error);
    };
    const deliver: PositionCallback = (position) => {
      if (!this.ended.has(id)) success(position);
    };
    ask('getPermission').then(
      () => {
        if (this.ended.has(id)) return;
        const onPosition: PositionCallback = (position) => this.filter(position, deliver, refuse);
        this.watches.set(id, this.own.watchPosition(onPosition, failure, options));
      },
      (error: unknown) => failure?.(toPositionError(error)),
    );
    return id;
  }

  clearWatch(id: string): void {
    const stop = () => this.stop(id);
    ask('getPermission').then(stop, stop);
  }

  private stop(id: string): void {
    this.ended.add(id);
    const native = this.watches.get(id);
    if (native === undefined) return;
    this.own.clearWatch(native);
    this.watches.delete(id);
  }

  private filter(position: GeolocationPosition, success: PositionCallback, failure?: PositionFailure): void {
    ask('isAnyLocationProviderMocked').then(
      (isMocked) => {
        if (isMocked) failure?.(new PositionError(PositionError.POSITION_UNAVAILABLE));
        else success(position);
      },
      (error: unknown) => failure?.(toPositionError(error)),
    );
  }
}
