import { PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';

/** An event of a plug-in, for as long as somebody listens. */
export function pluginEvent<T = void>(
  listen: (emit: (event: T) => void) => Promise<PluginListenerHandle>,
): Observable<T> {
  return new Observable<T>((subscriber) => {
    const listening = listen((event) => subscriber.next(event));
    listening.catch((error: unknown) => subscriber.error(error));
    return () => void listening.then((handle) => handle.remove()).catch(() => undefined);
  });
}
