/** The area's part of the store. Each topic brings its own slices. */
export const HR_HELP_FEATURE = 'hrHelp';
