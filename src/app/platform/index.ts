export * from './app-lifecycle';
export * from './device-details';
export * from './documents';
export * from './key-value-storage';
export * from './network-information';
export * from './reports';
export * from './screen';
export * from './system-browser';
