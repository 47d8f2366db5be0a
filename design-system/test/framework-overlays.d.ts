export function defineFrameworkOverlays(): void;
