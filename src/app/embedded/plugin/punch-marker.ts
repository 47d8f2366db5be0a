/*
 * Turns a timecard's punch into a flat record in which a missing text is empty, a missing location
 * null, and lists are reduced to counts and flags.
 */
import { GEOFENCE_METHOD } from '../../platform/plugins/punch-map-data';

/** A punch as a timecard holds it. */
export interface TimecardPunch {
  readonly dateTime: string;
  readonly timeZone?: string;
  readonly transfer?: string;
  readonly location?: unknown;
  readonly comments?: readonly unknown[];
  readonly edits?: readonly unknown[];
  readonly exceptions?: readonly unknown[];
  readonly jobName?: string;
  readonly geoLocation?: { readonly geoLocationData?: { readonly knownPlace?: string; readonly isWifi?: boolean } };
}

/**
 * The sign has to follow a T, or the hyphens of the date would pass for an offset.
 */
const HAS_ZONE = /T.*[+\-Z]/i;

/** What the native map shows of a punch. A time without a zone is one of the server, in UTC. */
export function punchMarker(punch: TimecardPunch) {
  const { dateTime, comments = [], edits = [], exceptions = [], geoLocation } = punch;
  // A date alone gets no Z, as JavaScript reads that form as UTC already.
  const instant = new Date(dateTime.includes('T') && !HAS_ZONE.test(dateTime) ? `${dateTime}Z` : dateTime);
  // Without a known place the method stays empty, whatever `isWifi` says.
  const place = geoLocation?.geoLocationData;
  return {
    dateTime: instant.toLocaleString(undefined, { dateStyle: 'medium', timeStyle: 'short' }),
    dateMilliseconds: instant.getTime(),
    timeZone: punch.timeZone ?? '',
    transfer: punch.transfer ?? '',
    location: punch.location ?? null,
    hasComments: comments.length > 0,
    commentsCount: comments.length,
    hasEdits: edits.length > 0,
    hasExceptions: exceptions.length > 0,
    exceptionsCount: exceptions.length,
    geofenceMethod: place?.knownPlace ? (place.isWifi ? GEOFENCE_METHOD.WIFI : GEOFENCE_METHOD.GPS) : '',
    jobName: punch.jobName ?? '',
    knownPlaceName: place?.knownPlace ?? '',
  };
}
