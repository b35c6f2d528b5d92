/*
 * Serves the poll backgrounds to everyone who is signed in, as a plain list, one by one, and as a
 * live search. The list and the search start from the same choice of styles that the caller may
 * see. Reading by ID skips that choice, since a poll may use a style that is no longer offered.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import type { PollStyle } from '#generated/poll_style';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { callerOf } from '../caller.ts';
import { liveList } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person } from '../school.ts';
import { pollStyleOf, pollStyles } from './poll-styles.ts';

const access = {
  list: 'signed in',
  get: 'signed in',
  search: 'signed in',
  searchControl: 'signed in',
} as const;

export const pollStyleLibrary = platformService(PollStyleLibrary, access, school => {
  const visibleTo = (caller: Person) => {
    // Read anew on each call, so that edits show up.
    const all = [...pollStyles(school.region).library.values()];
    if (hasPermission(school, caller, Permission.SUPERADMIN)) return all;
    return all.filter(({ archived, adminOnly }) => !archived && !adminOnly);
  };

  const list = liveList<PollStyle>(school, {
    find: visibleTo,
    idOf: ({ pollStyleId }) => String(pollStyleId),
    // Each switch limits the list while it is on, and has no effect while it is off.
    rules: {
      // For example, a style that is not archived passes while `only` is off and drops out once it
      // is on.
      archived: ({ archived }, only) => !only || archived,
      adminOnly: ({ adminOnly }, only) => !only || adminOnly,
    },
  });

  return {
    list({ count, offset }, context) {
      // Super administrators get archived styles from `visibleTo`, but this list offers them to
      // nobody.
      const offered = visibleTo(callerOf(context)).filter(({ archived }) => !archived);
      // A count of 0 means no limit. Offset 2 with count 5 gives positions 2 to 6.
      return { pollStyle: offered.slice(offset, count ? offset + count : undefined) };
    },

    get({ pollStyleId }) {
      const style = pollStyleOf(school, pollStyleId);
      if (!style) throw new ConnectError('No such poll background', Code.NotFound);
      return style;
    },

    search: list.stream,
    searchControl: list.control,
  };
});
