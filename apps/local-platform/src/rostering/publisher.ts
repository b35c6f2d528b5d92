import { Permission } from '#domain/role';
import { Publisher } from '#generated/services/publisher';
import { clock } from '../clock.ts';
import { contentStore } from '../content/content-store.ts';
import { platformService } from '../platform-service.ts';
import { sis } from './sis.ts';
import { runSync } from './sis-syncs.ts';

const access = { republish: [Permission.SUPERADMIN] } as const;

export const publisher = platformService(Publisher, access, school => ({
  // eslint-disable-next-line @typescript-eslint/require-await -- what answers in pieces has to be async
  async *republish({ hash }) {
    const { contents, placements } = contentStore(school);
    // Cards are built whenever they are sent, so there is nothing to build again.
    if (contents.has(hash) || placements.has(hash)) {
      yield { message: 'The content has been republished' };
      return;
    }
    sis(school).syncs.unshift(runSync(school, clock.now(), hash === 'full_sis_sync'));
    yield { message: 'The sync has run' };
  },
}));
