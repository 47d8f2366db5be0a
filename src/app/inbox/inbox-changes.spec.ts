import { provideEffects } from '@ngrx/effects';
import { vi } from 'vitest';
import { provideSlices } from '../core/app-state';
import { testChanges } from '../core/changes/changes.fixtures';
import { InboxAction } from '../core/changes/inbox-item';
import { GATEWAY } from '../core/http/gateway.fixtures';
import { NavigationService } from '../core/navigation/navigation.service';
import { provideKeysAsTexts } from '../core/text/text.fixtures';
import { CommunityBroadcastInboxDetailsEffects } from './broadcast/broadcast.effects';
import { SubmitCommunityBroadcastAction } from './broadcast/broadcast.state';
import { provideInboxCount } from './count/inbox-count.effects';
import { InboxDetailsEffects } from './details/inbox-details.effects';
import { inboxDetailsReducer } from './details/inbox-details.state';
import { SubmitInboxAction } from './inbox.actions';
import { INBOX_FEATURE } from './todo-count';
import { UnifiedInboxDetailsEffects } from './unified/unified.effects';
import { PerformUnifiedInboxAction } from './unified/unified.state';

const href = `${GATEWAY}/api/v1/inbox/items/7`;
const item = { _links: { self: { href } } };
const actionOf = (code: string): InboxAction => ({
  code,
  name: code,
  _links: { self: { href: `${href}/actions/${code}` } },
});
const submit = (code: string) => SubmitInboxAction({ payload: { item, action: actionOf(code), comments: 'Fine' } });
const ofBroadcast = (code: string) => ({
  begin: SubmitCommunityBroadcastAction({
    payload: { item: { ...item, subject: 'Canteen' } as never, action: actionOf(code) },
  }),
  sends: `/items/7/actions/${code}`,
});
const inInbox = { loadsAnew: ['/inbox/items/7', '/inbox/todo-count'], isInInbox: true } as const;

testChanges(
  [
    provideKeysAsTexts(),
    provideSlices(INBOX_FEATURE, { details: inboxDetailsReducer }),
    provideInboxCount(),
    provideEffects(InboxDetailsEffects, CommunityBroadcastInboxDetailsEffects, UnifiedInboxDetailsEffects),
    { provide: NavigationService, useValue: { back: vi.fn() } },
  ].flat(),
  {
    Decision: { ...inInbox, begin: submit('APPRV'), sends: '/items/7/actions', answer: { status: 'Done' } },
    Comment: { ...inInbox, begin: submit('COMNT'), sends: '/items/7/actions' },
    'Message: acknowledged': { ...inInbox, ...ofBroadcast('ACKNOWLEDGE') },
    'Message: archived': { ...inInbox, ...ofBroadcast('ARCHIVE') },
    'Item of another product': {
      ...inInbox,
      begin: PerformUnifiedInboxAction({
        payload: {
          inboxDetailItem: { ...item, originalReferenceId: 'r1' } as never,
          action: { ...actionOf('DONE'), label: 'Done' },
        },
      }),
      sends: '/unified-inbox-action/r1',
    },
  },
);
