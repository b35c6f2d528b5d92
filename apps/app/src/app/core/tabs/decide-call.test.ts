import { expect, it } from 'vitest';
import { decideCall } from './decide-call.ts';
import { CHANGING } from './session.ts';

const page = { person: 'helen', sorla: 'maple-ridge' };
const elsewhere = { ...page, sorla: 'fairhollow' };
const unclear = { ...page, sorla: CHANGING };
const closed = { ...page, sorla: '' };

/** Nothing has happened: the backend has been asked, and the call shares the lock. */
const usual = { page, stored: page, lock: 'shared', backend: 'no objection' } as const;
/** A call that writes has just been made. */
const isNew = { lock: 'none', backend: 'not asked' } as const;
const isOpenElsewhere = { backend: 'another is open' } as const;

it.each([
  // What has happened                               a call that reads    one that writes
  ['nothing, and the Sorla is confirmed', {}, 'send', 'send'],
  ['the backend has not been asked yet', isNew, 'send', 'wait'],
  ['a change of Sorla may still begin', { lock: 'none' }, 'send', 'wait'],
  ['another device has opened another Sorla', isOpenElsewhere, 'refuse', 'refuse'],

  ['another tab is changing the Sorla', { stored: unclear, lock: 'none' }, 'wait', 'wait'],
  ['another tab has changed it', { stored: elsewhere }, 'refuse', 'refuse'],
  ['a tab was closed while changing it', { ...isNew, stored: closed }, 'refuse', 'wait'],
  ['and the backend has not answered since', { stored: closed }, 'refuse', 'refuse'],

  ['this tab is changing it', { page: unclear, stored: unclear, lock: 'alone' }, 'send', 'refuse'],
  ['this tab has begun to change it since', { stored: unclear, lock: 'alone' }, 'refuse', 'refuse'],

  ['the person has signed out', { stored: { person: '', sorla: '' } }, 'refuse', 'refuse'],
  // The backend refuses these calls, so that the user can sign in.
  ['the sign-in has expired', { stored: { ...page, person: CHANGING } }, 'send', 'send'],
  ['somebody else has signed in', { stored: { ...page, person: 'clara' } }, 'refuse', 'refuse'],
] as const)('%s', (_, change, reads, writes) => {
  const situation = { ...usual, ...change };
  expect(decideCall({ ...situation, isWriting: false })).toBe(reads);
  expect(decideCall({ ...situation, isWriting: true })).toBe(writes);
});
