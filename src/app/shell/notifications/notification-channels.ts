import { FeatureFlagDirectory as flag } from '../../core/flags/feature-flag-directory';
import { PushChannelConfiguration } from '../../core/push/push.model';

interface ChannelTexts {
  readonly title: string;
  /** Inside the host, where other products have notifications of their own. */
  readonly titleInHost: string;
  readonly message: string;
}

/** What the page of each channel says, by the channel's code. */
export const CHANNEL_TEXTS: Readonly<Record<string, ChannelTexts | undefined>> = {
  'broadcast.root': {
    title: 'mobile.broadcast.root',
    titleInHost: 'mobile.broadcast.root.quillon',
    message: 'mobile.broadcast.setting.message',
  },
  'inbox.todo.root': {
    title: 'mobile.inbox.todo.root',
    titleInHost: 'mobile.inbox.todo.root.quillon',
    message: 'mobile.inbox.setting.message',
  },
  'inbox.observing.root': {
    title: 'mobile.inbox.updates.title',
    titleInHost: 'mobile.inbox.observing.root.quillon',
    message: 'mobile.inbox.updates.content',
  },
  'pay.root': {
    title: 'mobile.pay.root',
    titleInHost: 'mobile.pay.root.quillon',
    message: 'mobile.pay.setting.message',
  },
  'selmo.root': {
    title: 'mobile.selmo.root',
    titleInHost: 'mobile.selmo.root',
    message: 'mobile.selmo.timeoff.setting.message',
  },
  'people.safety.root': {
    title: 'mobile.people.safety.root',
    titleInHost: 'mobile.people.safety.root.quillon',
    message: 'mobile.people.safety.root.setting.message',
  },
  'qarn.root': {
    title: 'mobile.qarn.root',
    titleInHost: 'mobile.qarn.root',
    message: 'mobile.qarn.root.settings.message',
  },
};

/** A server takes an address that ends in ".root" for a file: "inbox.todo.root" is "inbox-todo" there. */
export const toAddress = (channelCode: string): string => channelCode.replace(/\.root$/, '').replaceAll('.', '-');
export const fromAddress = (name: string): string => `${name.replaceAll('-', '.')}.root`;

/** Notifications about pages that not everybody has: all the flags must be on. */
const FLAGS_OF_SUB_CHANNELS: Readonly<Record<string, readonly string[] | undefined>> = {
  'pay.statement': [flag.CORE_MYSELF_PAY_DETAILS_VIEW],
  'pay.directdeposit': [flag.CORE_MYSELF_PAY_DIRECT_DEPOSIT_VIEW],
  'selmo.timeoff.request': [flag.SELMO_MYSELF_TIME_OFF_VIEW],
  'qarn.timecard': [flag.QARN_MYSELF_TIMECARD_VIEW],
};

export const FLAGS_OF_CHANNELS = [...new Set(Object.values(FLAGS_OF_SUB_CHANNELS).flatMap((flags) => flags ?? []))];

const checkFeatureFlags = (required: readonly string[], enabled: readonly string[]): boolean =>
  required.every((one) => enabled.includes(one));

/** The channel with only what the user can make use of. */
export const offeredPart = (
  channel: PushChannelConfiguration,
  enabledFlags: readonly string[],
): PushChannelConfiguration => ({
  ...channel,
  subChannels: channel.subChannels?.filter(({ code }) =>
    checkFeatureFlags(FLAGS_OF_SUB_CHANNELS[code] ?? [], enabledFlags),
  ),
});

/** The text that tells how much of a channel the user gets. */
export function getEnabledStatus({ enabled, subChannels = [] }: PushChannelConfiguration): string {
  const count = subChannels.filter((one) => one.enabled).length;
  if (subChannels.length === 0 ? enabled : count === subChannels.length) return 'pellix.All';
  return count > 0 ? 'pellix.Some' : 'pellix.None';
}
