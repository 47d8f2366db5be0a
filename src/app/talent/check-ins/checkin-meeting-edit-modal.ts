/**
 * Passed to the modal controller's dismiss when the meeting dialog closes.
 */
export const CHECKIN_MEETING_EDIT_MODAL = 'CheckinMeetingEditModal';
