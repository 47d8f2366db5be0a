import { PASSWORD } from '../../stand-in/demo-users';
import { type StoredSession, readSession, writeSession } from '../stored-session';
import type { Phone } from './phone';

const USER = 'maya.lindqvist';

export async function enterAccessCode(phone: Phone): Promise<void> {
  await phone.open('/');
  await phone.tap('Company access code');
  await phone.type('NORTHLAKE');
  await phone.tap('Continue');
}

/** From the app's sign-in page through the identity service to the home page. */
export async function signInByHand(phone: Phone, user = USER): Promise<void> {
  await phone.tap('Sign in');
  await phone.tap('User name');
  await phone.type(user);
  await phone.tap('Password');
  await phone.type(PASSWORD);
  await phone.tap('Sign in');
  await phone.sees('Home', 'pxa-tab-bar');
}

/** What a sign-in leaves in the storage, by user. */
const sessions = new Map<string, StoredSession>();

/** Opens the app for somebody who signed in before. */
export async function signIn(phone: Phone, { user = USER, at = '/home' } = {}): Promise<void> {
  if (!sessions.has(user)) {
    await enterAccessCode(phone);
    await signInByHand(phone, user);
    sessions.set(user, await readSession(phone));
    await phone.forgetAll();
  }
  await writeSession(phone, sessions.get(user)!);
  await phone.open(at);
}
