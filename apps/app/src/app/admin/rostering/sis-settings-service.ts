import { Service, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { create } from '@bufbuild/protobuf';
import { lastValueFrom } from 'rxjs';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { RosteringMethod, SisIdFieldKey } from '#domain/sis/sis-type.ts';
import {
  type SisSettings,
  fromSisSettingsProto,
  toSisSettingsProto,
} from '#domain/sis/sis-settings.ts';
import { Publisher } from '#generated/services/publisher';
import { SorlaManager } from '#generated/services/sorla_manager';
import { TermManager } from '#generated/services/term_manager';
import type { TestSISResponse } from '#generated/sis';
import { sisFieldsSchema } from '#generated/sorla';
import type { SisTerm } from '#generated/term';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { RosteringOutcomes } from './rostering-messages.ts';
import { hasClasses, withoutOrphans } from './sis-roles.ts';

type StoredSettings = Readonly<Partial<Record<string, SisSettings>>>;

/**
 * How the current Sorla gets its rosters: what is stored for each method, and which is active. It holds
 * credentials, so it lives only as long as its page. How each call went is told here.
 */
@Service({ autoProvided: false })
export class SisSettingsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(SorlaManager);
  private readonly publisher = grpcClient(Publisher);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly termManager = grpcClient(TermManager);
  private readonly failures = inject(FailureService);
  private readonly calls = injectCallRunner();

  private readonly loaded = resource({ loader: () => this.read() });
  readonly error = this.loaded.error;
  readonly isLoaded = computed(() => this.loaded.hasValue());
  readonly stored = computed(() => (this.loaded.hasValue() ? this.loaded.value() : {}));

  readonly activeMethod = computed(() => activeMethodOf(this.stored()));
  /** The method on the page. One that is switched off stays, if the owner has anything to set for it. */
  readonly rosteringMethod = linkedSignal<string | undefined, string>({
    source: this.activeMethod,
    computation: (active, before) =>
      active ??
      (before?.value === RosteringMethod.SFTP ? before.value : RosteringMethod.ONE_ROSTER),
  });
  /** Whether automatic rostering is wanted. Without stored settings it begins when there are some. */
  readonly methodStatus = linkedSignal(() => this.activeMethod() === this.rosteringMethod());

  /** Where the SIS uploads its files. The backend tells it only once. */
  readonly sftpCredentials = signal<
    Readonly<Record<'host' | 'username' | 'password', string>> | undefined
  >(undefined);

  reload(): void {
    this.loaded.reload();
  }

  blankSettings(rosteringMethod: string): SisSettings {
    return fromSisSettingsProto(
      create(sisFieldsSchema, {
        rosteringMethod,
        idNumberFieldName: SisIdFieldKey.IDENTIFIER,
        termSourcedIdsNull: true,
        gradesNull: true,
      }),
    );
  }

  async setMethodStatus(isOn: boolean): Promise<void> {
    const rosteringMethod = this.rosteringMethod();
    this.methodStatus.set(isOn);
    if (isOn && !this.stored()[rosteringMethod]) return;
    const isDone = await this.attempt(RosteringOutcomes.SWITCH_FAILED, async () => {
      if (isOn) await this.client.activateRosteringMethod({ rosteringMethod });
      else await this.client.deactivateAllRosteringMethods({});
    });
    if (isDone) this.markActive(isOn ? rosteringMethod : undefined);
    else this.methodStatus.set(!isOn);
  }

  /**
   * Stores what differs between the draft and the settings that it was `opened` with, and keeps what others have
   * changed since. Answers whether that is done. If not, the rosters come as they did before.
   */
  async save(draft: SisSettings, opened = this.stored()[draft.rosteringMethod]): Promise<boolean> {
    const { rosteringMethod, sisType } = draft;
    if (rosteringMethod === RosteringMethod.ONE_ROSTER && !sisType) {
      this.snackBar.warning(RosteringOutcomes.TYPE_REQUIRED);
      return false;
    }
    let settings = draft;
    let needsAccount: boolean | undefined;
    let switchedOff: string | undefined;

    const isStored = await this.attempt(RosteringOutcomes.SAVE_FAILED, async () => {
      const all = await this.read();
      const current = all[rosteringMethod];
      needsAccount = rosteringMethod === RosteringMethod.SFTP && !current;
      // Once there are settings, the page's switch is saved on its own, so the stored state counts.
      const active = current?.active ?? this.methodStatus();
      settings = { ...withoutOrphans(mergeSettings(draft, opened, current)), active };
      if (active) {
        await this.client.deactivateAllRosteringMethods({});
        switchedOff = activeMethodOf(all);
      }
      await this.client.updateSIS({ fields: toSisSettingsProto(settings) });
    });
    const isSaved = isStored && (!needsAccount || (await this.createSftpAccount()));
    if (!isSaved) {
      await this.undo(isStored ? rosteringMethod : undefined, switchedOff);
      return false;
    }
    this.loaded.update(stored => ({ ...stored, [rosteringMethod]: settings }));
    if (settings.active) this.markActive(rosteringMethod);
    this.snackBar.success(RosteringOutcomes.SAVED);
    return true;
  }

  /** Stores only which classes are synced, now that there is a choice; other changes wait for their save. */
  async saveClassRosters(choice: Pick<SisSettings, 'termSourcedIds' | 'grades'>): Promise<void> {
    const rosteringMethod = this.rosteringMethod();
    const stored = this.stored()[rosteringMethod];
    if (!stored || !hasClasses(stored)) return;
    const isSaved = await this.attempt(RosteringOutcomes.SAVE_FAILED, async () => {
      // All settings are saved together, so read them again to keep what others have changed.
      const current = (await this.read())[rosteringMethod] ?? stored;
      const settings = { ...current, ...choice, classListRostering: true };
      await this.client.updateSIS({ fields: toSisSettingsProto(settings) });
      this.loaded.update(all => ({ ...all, [rosteringMethod]: settings }));
    });
    if (!isSaved) return;
    this.snackBar.default(RosteringOutcomes.CLASS_ROSTERS_SAVED);
  }

  /** Answers whether the settings of the method are gone, and automatic rostering with them. */
  async delete(rosteringMethod: string): Promise<boolean> {
    const isDeleted = await this.attempt(RosteringOutcomes.DELETE_FAILED, async () => {
      await this.client.deleteSIS({ rosteringMethod });
      this.loaded.update(stored => ({ ...stored, [rosteringMethod]: undefined }));
      this.sftpCredentials.set(undefined);
      await this.client.deactivateAllRosteringMethods({});
      this.markActive(undefined);
    });
    if (isDeleted) this.rosteringMethod.set(RosteringMethod.ONE_ROSTER);
    return isDeleted;
  }

  /** Calls the SIS with what is stored, and the address if there is one. */
  async testSISIntegration(testurl: string): Promise<TestSISResponse | undefined> {
    let result: TestSISResponse | undefined;
    await this.attempt(RosteringOutcomes.TEST_FAILED, async () => {
      result = await this.client.testSISIntegration({ testurl });
    });
    return result;
  }

  /** The terms that the SIS knows, the earliest first. */
  async getTermsFromSis(): Promise<SisTerm[]> {
    return (await this.termManager.getTermsFromSis({})).terms;
  }

  async startSync(hash: 'sis_sync' | 'full_sis_sync', success: string): Promise<void> {
    const isStarted = await this.attempt(RosteringOutcomes.SYNC_FAILED, () =>
      lastValueFrom(this.publisher.republish({ hash }), { defaultValue: undefined }),
    );
    if (!isStarted) return;
    this.cache.clearCacheByNamespace('userList');
    this.snackBar.success(success);
  }

  private async read(): Promise<StoredSettings> {
    const { fields } = await this.client.getSIS({});
    return Object.fromEntries(
      fields.map(settings => [settings.rosteringMethod, fromSisSettingsProto(settings)]),
    );
  }

  private async createSftpAccount(): Promise<boolean> {
    try {
      const { host, username, password } = await this.client.generateSorlaSFTPGoUser({});
      this.sftpCredentials.set({ host, username, password });
      return true;
    } catch (error) {
      this.failures.report(error);
      this.snackBar.error(RosteringOutcomes.SFTP_FAILED + (error as Error).message);
      return false;
    }
  }

  /** Takes away what was stored in vain, else no later save asks for an account, and brings back the rest. */
  private async undo(stored: string | undefined, switchedOff: string | undefined): Promise<void> {
    try {
      if (stored) await this.client.deleteSIS({ rosteringMethod: stored });
      if (switchedOff) await this.client.activateRosteringMethod({ rosteringMethod: switchedOff });
    } catch (error) {
      this.failures.report(error);
      if (switchedOff) this.markActive(undefined);
    }
  }

  private markActive(method: string | undefined): void {
    this.loaded.update(stored =>
      Object.fromEntries(
        Object.entries(stored ?? {}).map(([name, settings]) => [
          name,
          settings && { ...settings, active: name === method },
        ]),
      ),
    );
  }

  private attempt(failed: string, work: () => Promise<unknown>): Promise<boolean> {
    return this.calls.run(work, { failed, retry: false });
  }
}

const activeMethodOf = (stored: StoredSettings): string | undefined =>
  Object.values(stored).find(settings => settings?.active)?.rosteringMethod;

/** The fields of one kind of SIS mean nothing to another, so they are only merged for the same one. */
function mergeSettings(
  draft: SisSettings,
  opened: SisSettings | undefined,
  current: SisSettings | undefined,
): SisSettings {
  if (!opened || current?.sisType !== draft.sisType) return draft;
  return { ...current, ...changedFields(opened, draft) };
}
