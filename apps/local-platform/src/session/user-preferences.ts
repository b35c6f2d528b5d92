/*
 * Lets signed-in people read, change and reset their own preferences, and keeps the keys that they
 * have seen. The person comes from the context of the call, never from the request. After a change
 * or a reset, the answer holds the full set as it now stands.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { UserPreferences } from '#generated/services/user_preferences';
import { accounts } from './accounts.ts';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { PREFERENCES, preferences } from './preferences.ts';

const access = {
  ftueMarkSeen: 'signed in',
  metadata: 'signed in',
  get: 'signed in',
  update: 'signed in',
  reset: 'signed in',
} as const;

export const userPreferences = platformService(UserPreferences, access, school => {
  const chosen = preferences(school.region);
  // Wraps each value in the form of a protobuf oneof: `true` becomes `{ case: 'boolValue', value:
  // true }`. Somebody who has changed nothing gets the defaults.
  const infoOf = (hash: string) => ({
    idValues: Object.fromEntries(
      Object.entries(chosen.of(hash)).map(([id, value]) => [
        id,
        typeof value === 'boolean'
          ? { value: { case: 'boolValue' as const, value } }
          : { value: { case: 'stringValue' as const, value } },
      ]),
    ),
  });

  return {
    ftueMarkSeen({ key }, context) {
      accounts(school.region).accountOf(callerOf(context).hash).seenScreens.add(key);
      return {};
    },

    metadata: () => ({ metadata: PREFERENCES.map(({ value: _, ...preference }) => preference) }),

    get: (_, context) => ({ userPreferences: infoOf(callerOf(context).hash) }),

    update({ id, value }, context) {
      const { hash } = callerOf(context);
      // A oneof that isn't set has the case `undefined`, so a missing value is refused like an
      // unknown id, before anything is stored.
      if (value?.value.case === undefined || !PREFERENCES.some(one => one.id === id)) {
        throw new ConnectError('No such preference', Code.InvalidArgument);
      }
      chosen.choose(hash, id, value.value.value);
      return { updatedUserPreferences: infoOf(hash) };
    },

    reset(_, context) {
      const { hash } = callerOf(context);
      chosen.reset(hash);
      return { resettedUserPreferences: infoOf(hash) };
    },
  };
});
