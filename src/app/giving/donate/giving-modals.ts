/** Ids of the giving area's modals, for whoever opens them. */
export const DONATE_MODAL = 'giving-donate';
export const EDIT_DONATION_MODAL = 'giving-edit-donation';
