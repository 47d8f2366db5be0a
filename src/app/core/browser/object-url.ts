import { Observable } from 'rxjs';

/** An address for the content, as long as somebody looks at it. */
export const objectUrlOf = (content: Blob): Observable<string> =>
  new Observable((subscriber) => {
    const address = URL.createObjectURL(content);
    subscriber.next(address);
    return () => URL.revokeObjectURL(address);
  });
