/** The address with which a calendar subscribes, in place of showing the file. */
export const transformUrlToWebcal = (url: string): string => url.replace(/^http/i, 'webcal');
