export { pauseAfter } from './pause-after';
export { QarnPluginService } from './qarn-plugin.service';
export type { UploadResult } from './qarn-plugin.service';
export type { OfflineData, OfflineUser } from './offline-users';
export type { RecentTransfer } from './session-info';
