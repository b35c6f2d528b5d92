import {
  Service,
  computed,
  inject,
  linkedSignal,
  resource,
  signal,
  untracked,
} from '@angular/core';
import { create } from '@bufbuild/protobuf';
import { lastValueFrom } from 'rxjs';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { mergeChanges } from '#domain/equal/merge-changes.ts';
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
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RosteringOutcomes, SftpAccountQuestion } from './rostering-messages.ts';
import { SIS_FIELD_NAMES } from './sis-fields.ts';
import { hasClasses, withoutOrphans } from './sis-roles.ts';

type StoredSettings = Readonly<Partial<Record<string, SisSettings>>>;

/**
 * The rostering settings of the current Sorla: the stored values of each method, and the active
 * method. They contain credentials, so the service lives only as long as its page. It shows the
 * results of its calls itself.
 */
@Service({ autoProvided: false })
export class SisSettingsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(SorlaManager);
  private readonly publisher = grpcClient(Publisher);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly termManager = grpcClient(TermManager);
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly calls = injectCallRunner();
  private readonly sorla = inject(SorlaFacade);
  private readonly storage = inject(UserStorage);
  private lastChange: Promise<unknown> = Promise.resolve();
  /** The method whose first save on this page hasn't succeeded yet. */
  private unfinished: string | undefined;

  private readonly loaded = resource({ loader: () => this.read() });
  readonly error = this.loaded.error;
  readonly isLoaded = computed(() => this.loaded.hasValue());
  readonly stored = computed(() => (this.loaded.hasValue() ? this.loaded.value() : {}));

  readonly activeMethod = computed(() => activeMethodOf(this.stored()));
  /**
   * The method shown on the page. A method that was switched off stays, if the owner can edit its
   * settings.
   */
  readonly rosteringMethod = linkedSignal<string | undefined, string>({
    source: this.activeMethod,
    computation: (active, before) =>
      active ??
      EDITABLE_METHODS.find(method => method === before?.value) ??
      untracked(() => lastEditedOf(this.stored())),
  });
  /**
   * Whether automatic rostering should be on. If the method has no settings yet, it starts when
   * they are saved.
   */
  readonly methodStatus = linkedSignal(() => this.activeMethod() === this.rosteringMethod());

  /** The account with which the SIS uploads its files. The backend sends it only once. */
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
    const isDone = await this.change(RosteringOutcomes.SWITCH_FAILED, async () => {
      if (isOn && !this.stored()[rosteringMethod]) return;
      if (isOn) await this.client.activateRosteringMethod({ rosteringMethod });
      else await this.client.deactivateAllRosteringMethods({});
      this.markActive(isOn ? rosteringMethod : undefined);
    });
    if (!isDone) this.methodStatus.set(!isOn);
  }

  /**
   * Saves what differs between the draft and the settings that it was `opened` with, over what others
   * have saved since. Resolves to whether the settings were saved. If they weren't, rostering
   * continues as before.
   */
  async save(draft: SisSettings, opened = this.stored()[draft.rosteringMethod]): Promise<boolean> {
    const { rosteringMethod, sisType } = draft;
    if (rosteringMethod === RosteringMethod.ONE_ROSTER && !sisType) {
      this.snackBar.warning(RosteringOutcomes.TYPE_REQUIRED);
      return false;
    }
    let needsAccount: boolean | undefined;
    if (rosteringMethod === RosteringMethod.SFTP) {
      const ask = async () => void (needsAccount = await this.needsSftpAccount());
      const options = { failed: RosteringOutcomes.SAVE_FAILED, retry: false, onlyReads: true };
      if (!(await this.calls.run(ask, options)) || needsAccount === undefined) return false;
    }
    let isSaved: boolean | undefined;
    await this.change(RosteringOutcomes.SAVE_FAILED, async () => {
      const all = await this.read();
      const current = all[rosteringMethod];
      if (!current) this.unfinished = rosteringMethod;
      // Once there are settings, the page's switch is saved on its own, so the stored state counts.
      const isFirst = this.unfinished === rosteringMethod;
      const active = !!current?.active || (isFirst && this.methodStatus());
      const settings = { ...withoutOrphans(mergeSettings(draft, opened, current)), active };
      // Only another method has to be switched off. Switching off this one too would end rostering
      // if the connection was lost before the settings are saved.
      const switchedOff = active && !current?.active ? activeMethodOf(all) : undefined;
      let stored: string | undefined;
      try {
        if (switchedOff) await this.client.deactivateAllRosteringMethods({});
        await this.client.updateSIS({ fields: toSisSettingsProto(settings) });
        // Settings that were there before may be those of a colleague.
        if (!current) stored = rosteringMethod;
        isSaved = !needsAccount || (await this.createSftpAccount());
      } finally {
        if (!isSaved) await this.undo(stored, switchedOff);
      }
      if (!isSaved) return;
      if (isFirst) this.unfinished = undefined;
      if (needsAccount) await this.storage.removeItem(this.missingAccountKey());
      this.loaded.update(others => ({ ...others, [rosteringMethod]: settings }));
      if (active) this.markActive(rosteringMethod);
    });
    if (!isSaved) return false;
    this.snackBar.success(RosteringOutcomes.SAVED);
    return true;
  }

  /** Saves only the choice of classes. Other changes stay in the draft. */
  async saveClassRosters(choice: Pick<SisSettings, 'termSourcedIds' | 'grades'>): Promise<void> {
    const rosteringMethod = this.rosteringMethod();
    const stored = this.stored()[rosteringMethod];
    if (!stored || !hasClasses(stored)) return;
    const isSaved = await this.change(RosteringOutcomes.SAVE_FAILED, async () => {
      // All settings are saved together, so read them again to keep the changes of colleagues.
      const current = (await this.read())[rosteringMethod] ?? stored;
      const merged = mergeChanges(current, stored, { ...stored, ...choice });
      const settings = { ...merged, classListRostering: true };
      await this.client.updateSIS({ fields: toSisSettingsProto(settings) });
      this.loaded.update(all => ({ ...all, [rosteringMethod]: settings }));
    });
    if (!isSaved) return;
    this.snackBar.default(RosteringOutcomes.CLASS_ROSTERS_SAVED);
  }

  /**
   * Resolves to whether the settings of the method were deleted. Automatic rostering ends with
   * them.
   */
  async delete(rosteringMethod: string): Promise<boolean> {
    const isDeleted = await this.change(RosteringOutcomes.DELETE_FAILED, async () => {
      await this.client.deleteSIS({ rosteringMethod });
      if (rosteringMethod === RosteringMethod.SFTP) {
        await this.storage.removeItem(this.missingAccountKey());
      }
      this.loaded.update(stored => ({ ...stored, [rosteringMethod]: undefined }));
      this.sftpCredentials.set(undefined);
      await this.client.deactivateAllRosteringMethods({});
      this.markActive(undefined);
    });
    if (isDeleted) this.rosteringMethod.set(RosteringMethod.ONE_ROSTER);
    return isDeleted;
  }

  /** Connects to the SIS with the stored settings. `testurl` can name another address. */
  async testSISIntegration(testurl: string): Promise<TestSISResponse | undefined> {
    let result: TestSISResponse | undefined;
    await this.attempt(RosteringOutcomes.TEST_FAILED, async () => {
      result = await this.client.testSISIntegration({ testurl });
    });
    return result;
  }

  /** Returns the terms of the SIS, the earliest first. */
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

  /**
   * Settings can be stored without an account, because the first save was interrupted or the user
   * wanted only to save them. The device remembers it, and each save asks until there is an account.
   * Resolves to undefined if the user doesn't want to save after all.
   */
  private async needsSftpAccount(): Promise<boolean | undefined> {
    const key = this.missingAccountKey();
    if (!(await this.read())[RosteringMethod.SFTP]) {
      await this.storage.setItem(key, true);
      return true;
    }
    return !!(await this.storage.getItem(key)) && this.modals.choose(SftpAccountQuestion);
  }

  private missingAccountKey(): string {
    return `missing-sftp-account:${this.sorla.sorlaInfo()?.hash}`;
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

  /**
   * Deletes settings that could not be activated, because otherwise a later save would not create
   * an account. Then restores the previous method.
   */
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

  /**
   * Waits for the change before it. A save sends all settings, so it would undo a switch that is
   * changed at the same time.
   */
  private change(failed: string, work: () => Promise<unknown>): Promise<boolean> {
    return this.attempt(failed, () => (this.lastChange = this.lastChange.then(work, work)));
  }

  private attempt(failed: string, work: () => Promise<unknown>): Promise<boolean> {
    return this.calls.run(work, { failed, retry: false });
  }
}

const activeMethodOf = (stored: StoredSettings): string | undefined =>
  Object.values(stored).find(settings => settings?.active)?.rosteringMethod;

/** The operators of the platform set up the other method. */
const EDITABLE_METHODS = [RosteringMethod.ONE_ROSTER, RosteringMethod.SFTP] as const;

function lastEditedOf(stored: StoredSettings): string {
  const methods = EDITABLE_METHODS.filter(method => stored[method]);
  return (
    methods.find(method => stored[method]?.lastModified) ?? methods[0] ?? RosteringMethod.ONE_ROSTER
  );
}

/** These depend on each other: the credentials of one kind of SIS mean nothing to another. */
const CONNECTION_FIELDS = ['sisType', ...SIS_FIELD_NAMES] as const;

/**
 * Merges the user's changes into the current settings. If the kind of SIS was changed meanwhile, by the
 * user or by a colleague, the whole connection is taken from one of them.
 */
function mergeSettings(
  draft: SisSettings,
  opened: SisSettings | undefined,
  current: SisSettings | undefined,
): SisSettings {
  if (!opened || !current) return draft;
  const changes = changedFields(opened, draft);
  const merged = mergeChanges(current, opened, draft);
  if (current.sisType === draft.sisType) return merged;
  const source = CONNECTION_FIELDS.some(name => name in changes) ? draft : current;
  return { ...merged, ...Object.fromEntries(CONNECTION_FIELDS.map(name => [name, source[name]])) };
}
