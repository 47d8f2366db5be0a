/** Everyone who can sign in. The same people work at every demo tenant. */
export interface DemoUser {
  readonly username: string;
  readonly eeid: string;
  readonly can: string;
  /** Signs in with the right password, but gets no session: the account's state. */
  readonly refusedAs?: 'NoAccess' | 'AccountOnHold' | 'AccountLocked';
}

export const PASSWORD = 'maple-harbor-27';

export const demoUsers: readonly DemoUser[] = [
  { username: 'maya.lindqvist', eeid: '100245', can: 'Works at two companies of the group and leads a team of four.' },
  { username: 'daniel.okafor', eeid: '100112', can: 'Plant manager, Maya’s manager.' },
  {
    username: 'tomas.rivera',
    eeid: '100318',
    can: 'Works in Maya’s team and keeps time with the workforce product, as she does.',
  },
  { username: 'ruth.castellanos', eeid: '100101', can: 'Leads everybody and has no manager.' },
  {
    username: 'leila.haddad',
    eeid: '100130',
    can: 'Works at two companies and leads 34 people, one of whom has left.',
  },
  { username: 'priya.nair', eeid: '100311', can: 'Works in Maya’s team, leads nobody.' },
  {
    username: 'chloe.tremblay',
    eeid: '200087',
    can: 'Works at the Canadian company only, is new there and has no pay yet.',
  },
  {
    username: 'sam.whitfield',
    eeid: '100402',
    can: 'Has an account without access to the app.',
    refusedAs: 'NoAccess',
  },
  { username: 'ines.moreau', eeid: '100417', can: 'Has an account that is on hold.', refusedAs: 'AccountOnHold' },
  { username: 'victor.hale', eeid: '100429', can: 'Has a locked account.', refusedAs: 'AccountLocked' },
];

export const findUser = (username: string): DemoUser | undefined =>
  demoUsers.find((user) => user.username === username.trim().toLowerCase());
