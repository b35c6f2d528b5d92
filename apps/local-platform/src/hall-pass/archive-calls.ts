import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { callerOf } from '../caller.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { hallPasses } from './hall-passes.ts';
import { pastPasses } from './past-passes.ts';
import { allPasses } from './reported-passes.ts';

const access = { archiveHallPass: [Permission.HALL_PASS_TYPE_MANAGE] } as const;

/** No call reads an archived pass again, so archiving removes it. */
export const archiveCalls = platformService(HallPassManager, access, school => ({
  archiveHallPass({ ids }, context) {
    const archived = allPasses(school).filter(({ id }) => ids.includes(id));
    const isHidden = archived.some(
      pass => !visiblePerson(school, callerOf(context), pass.recipientPersonView!.personHash),
    );
    if (isHidden) throw new ConnectError('No such pass', Code.NotFound);
    for (const passes of [pastPasses(school), hallPasses(school).passes]) {
      for (const pass of archived) {
        if (passes.includes(pass)) passes.splice(passes.indexOf(pass), 1);
      }
    }
    return {};
  },
}));
