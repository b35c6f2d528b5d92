/*
 * Answers requests to republish something with a stream of progress messages. The hash is tried as
 * the name of a sync, then as a school of the region, and last as content or a placement; the
 * first match ends the stream. Only a sync changes anything, by adding its run to the school's
 * list.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { Publisher } from '#generated/services/publisher';
import { clock } from '../clock.ts';
import { contentStore } from '../content/content-store.ts';
import { actingAt } from '../content/may-see.ts';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { sis } from './sis.ts';
import { runSync } from './sis-syncs.ts';

const access = { republish: [Permission.SUPERADMIN] } as const;

// Cards are always created when they are sent, so publishing them again only simulates its
// progress.
export const publisher = platformService(Publisher, access, school => ({
  // eslint-disable-next-line @typescript-eslint/require-await -- what answers in pieces has to be async
  async *republish({ hash }, context) {
    if (hash === 'sis_sync' || hash === 'full_sis_sync') {
      // The newest run goes to the front, and `getRosterJobs` pages from there. Only
      // `full_sis_sync` passes true.
      sis(school).syncs.unshift(runSync(school, clock.now(), hash === 'full_sis_sync'));
      yield { message: 'The sync has run' };
      return;
    }

    const sorla = school.region.schools.find(one => one.hash === hash);
    if (sorla) {
      // Only live placements count, and by placement: one content with two live placements adds 2
      // to its type.
      const counts: Record<string, number> = {};
      for (const { content, state } of contentStore(sorla).placements.values()) {
        if (state === 'live') counts[content.typeString] = (counts[content.typeString] ?? 0) + 1;
      }
      yield { message: `Publishing ${sorlaRecord(sorla).name}` };
      for (const [type, count] of Object.entries(counts)) yield { message: `${type}: ${count}` };
      yield { message: 'The Sorla has been republished' };
      return;
    }

    const home = actingAt(actorOf(school, callerOf(context)), hash).school;
    const { contents, placements } = contentStore(home);
    // The hash may name the content itself or one of its placements, which leads to the same
    // content.
    const content = contents.get(hash) ?? placements.get(hash)?.content;
    if (!content) throw new ConnectError(`Nothing is known as ${hash}`, Code.NotFound);
    yield { message: `Publishing ${content.typeString} ${content.hash}` };
    yield { message: 'The content has been republished' };
  },
}));
