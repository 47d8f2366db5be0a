export * from './event-bus-requests';
export * from './host-cache';
export * from './host-window';
export * from './protocol';
export * from './quillon-common';
export * from './quillon-sdk-utils';
