import { PASSWORD } from '../demo-users';
import { problem } from '../frame/answer';
import { type Area, onGateway } from '../frame/area';
import { isRecord } from '../frame/shape';

const refuse = (what: string, title: string): Error =>
  problem(422, title, { type: `/error.mobile-gateway.password-${what}-error` });

/** Says no as each peer that keeps passwords does. */
export function checkPasswords(body: unknown): void {
  const { currentPassword, newPassword } = isRecord(body) ? body : {};
  if (typeof newPassword !== 'string') throw problem(400, 'newPassword is missing');
  if (currentPassword !== PASSWORD) throw refuse('incorrect', 'The current password is not right');
  if (newPassword === PASSWORD) throw refuse('used-before', 'This password was used before');
  if (newPassword.length < 12) throw refuse('too-weak', 'A password has at least 12 characters');
}

/** Takes a new password without changing how the demo users sign in: other people use them as well. */
export const password: Area = {
  routes: () => [onGateway('PUT /api/v1/password', ({ body }) => checkPasswords(body))],
};
