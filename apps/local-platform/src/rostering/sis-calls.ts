/*
 * Answers the calls about a school's rostering settings and its syncs, for callers who may manage
 * the account. The calls share one state object: a map of settings by method, a list of syncs and
 * the error that holds a sync back. Changes of the active method pass through `activate`, which
 * keeps at most one method active, and a sync that is triggered adds a simulated run to the list.
 */
import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { RosteringMethod } from '#domain/sis/sis-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { clock } from '../clock.ts';
import { platformService } from '../platform-service.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { sis } from './sis.ts';
import { runSync, syncLogs, unifiedSyncLog } from './sis-syncs.ts';
import { testSis } from './test-sis.ts';

const owners = [Permission.SORLA_ACCOUNT_MANAGE] as const;

const access = {
  getSIS: owners,
  updateSIS: owners,
  deleteSIS: owners,
  activateRosteringMethod: owners,
  deactivateAllRosteringMethods: owners,
  getSISErrorDetails: owners,
  triggerSISSync: owners,
  getSISSync: owners,
  getSISUnifiedSync: owners,
  testSISIntegration: owners,
  generateSorlaSFTPGoUser: owners,
} as const;

export const sisCalls = platformService(SorlaManager, access, school => {
  const data = sis(school);
  // The map and the array are changed in place, but `error` is replaced, so it has to be read and
  // written through `data`.
  const { methods, syncs } = data;

  // Without a method, this switches them all off and leaves the lastModified marks alone. Setting
  // a key that exists adds no entry, so the loops over the map end.
  function activate(method?: string): void {
    for (const [name, fields] of methods) {
      methods.set(name, { ...fields, active: name === method });
    }
    if (method) markModified(method);
  }

  function markModified(method: string): void {
    for (const [name, fields] of methods) {
      methods.set(name, { ...fields, lastModified: name === method });
    }
  }

  return {
    getSIS: () => ({ fields: [...methods.values()] }),

    updateSIS({ fields }) {
      if (!fields?.rosteringMethod) refuse('There is no rostering method');
      // The settings must be in the map first, because `activate` and `markModified` only rewrite
      // entries that they find there.
      methods.set(fields.rosteringMethod, fields);
      // A colleague may have activated another method meanwhile.
      if (fields.active) activate(fields.rosteringMethod);
      else markModified(fields.rosteringMethod);
      return {};
    },

    deleteSIS({ rosteringMethod }) {
      methods.delete(rosteringMethod);
      return {};
    },

    activateRosteringMethod({ rosteringMethod }) {
      // Without this check, an unknown name would match no entry and switch every method off.
      if (!methods.has(rosteringMethod)) refuse('This method has no settings');
      activate(rosteringMethod);
      return {};
    },

    deactivateAllRosteringMethods() {
      activate();
      return {};
    },

    getSISErrorDetails: () => ({ error: data.error }),

    triggerSISSync({ massDelete }) {
      // A mass delete confirms a sync that was held back, so it needs an error. A plain sync needs
      // none, and clears it too.
      if (massDelete && !data.error) refuse('No sync waits for a decision');
      data.error = '';
      // The newest sync comes first, as in the seeded list.
      syncs.unshift(runSync(school, clock.now(), false));
      return {};
    },

    getSISSync: () => ({ logs: syncs.flatMap(sync => syncLogs(school, sync)) }),
    getSISUnifiedSync: () => ({ logs: syncs.map(sync => unifiedSyncLog(school, sync)) }),

    testSISIntegration: ({ testurl }) =>
      testSis(methods.get(RosteringMethod.ONE_ROSTER), sorlaRecord(school).name, testurl),

    generateSorlaSFTPGoUser: () => ({
      host: 'sftp.sis.example',
      username: school.hash,
      password: randomUUID(),
    }),
  };
});

/**
 * The return type `never` lets the compiler treat `fields` as present after the check in
 * `updateSIS`.
 */
function refuse(reason: string): never {
  throw new ConnectError(reason, Code.FailedPrecondition);
}
