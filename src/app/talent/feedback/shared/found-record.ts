import { RemoteValue, notLoaded } from '../../../core/lists/remote-value';

/** An address can name anything: a record that the service doesn't have is said to be missing, not awaited for ever. */
export function foundRecord<T>({ value, ...rest }: RemoteValue<T | null>): RemoteValue<T> {
  const isMissing = value === null && rest.day !== null && !rest.loading && !rest.error;
  return isMissing ? { ...notLoaded, error: { status: 404 } } : { value, ...rest };
}
