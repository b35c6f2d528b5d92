import { type SisSettings, toSisSettingsProto } from '#domain/sis/sis-settings.ts';
import type { SorlaManager } from '#generated/services/sorla_manager';
import type { GrpcClient } from '#wire/client/grpc-client.ts';

interface SisSave {
  readonly settings: SisSettings;
  /** Whether the backend has no settings of this method yet. */
  readonly isNew: boolean;
  /** The active method that this one replaces. */
  readonly replaced: string | undefined;
  /** Creates the SFTP account. Undefined if the save needs none. */
  readonly createAccount: (() => Promise<boolean>) | undefined;
  /** Receives the error if the replaced method could not be switched on again after a failure. */
  readonly stopped: (error: unknown) => void;
  /** Receives the error if new settings could not be deleted again after a failure. */
  readonly report: (error: unknown) => void;
}

interface Step {
  /** Resolves to false if the step has failed and has already shown the reason. */
  readonly run: () => Promise<unknown>;
  /** Restores what was there before the step. It never rejects. */
  readonly undo?: () => Promise<unknown>;
}

/** Resolves to whether the settings were saved. If they weren't, rostering continues as before. */
export function saveSisSettings(
  client: GrpcClient<typeof SorlaManager>,
  { settings, isNew, replaced, createAccount, stopped, report }: SisSave,
): Promise<boolean> {
  const { rosteringMethod } = settings;
  const steps: readonly (Step | false)[] = [
    // Only another method has to be switched off. If this one was, too, a connection that is lost
    // before the next step would end rostering.
    !!replaced && {
      run: () => client.deactivateAllRosteringMethods({}),
      undo: () => client.activateRosteringMethod({ rosteringMethod: replaced }).catch(stopped),
    },
    { run: () => client.updateSIS({ fields: toSisSettingsProto(settings) }) },
    !!createAccount && {
      run: createAccount,
      // Only the first settings of a method come with an account, so the next save has to be the
      // first again. Settings that were there before may be those of a colleague.
      undo: async () => isNew && client.deleteSIS({ rosteringMethod }).catch(report),
    },
  ];
  return runSteps(steps.filter(step => !!step));
}

/**
 * Runs the steps in order. If one fails, it is undone as well, because the backend may have done it
 * before the connection was lost. Then those before it are undone, the latest first.
 */
async function runSteps([step, ...later]: readonly Step[]): Promise<boolean> {
  if (!step) return true;
  let isDone = false;
  try {
    isDone = (await step.run()) !== false && (await runSteps(later));
    return isDone;
  } finally {
    if (!isDone) await step.undo?.();
  }
}
