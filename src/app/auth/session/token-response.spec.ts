import { expect, test } from 'vitest';
import { jwt, tokenSet } from '../auth.fixtures';
import { toTokenSet } from './token-response';
import { IdToken, signInTimeOf } from './token.model';

const token = (claims: Readonly<Record<string, number>>, signedInAt?: number): IdToken => ({
  value: jwt(claims),
  signedInAt,
});

test.each([
  ['a sign-in that its token tells', null, { auth_time: 5, iat: 9 }, 5],
  ['a sign-in that it doesn’t tell, made with it', null, { iat: 9 }, 9],
  ['a renewal of that', token({ iat: 9 }, 9), { iat: 70 }, 9],
  ['a renewal whose token no longer tells', token({ auth_time: 5 }), { iat: 70 }, 5],
  ['a renewal of what nobody has noted', token({ iat: 9 }), { iat: 70 }, 0],
])('the time of %s', (_, idToken, claims, time) => {
  const answer = { access_token: jwt({ sub: 'maya' }), id_token: jwt(claims) };
  const tokens = toTokenSet(answer, idToken && { ...tokenSet('old', 0), idToken }, 0);
  expect(signInTimeOf(tokens.idToken)).toBe(time);
});
