import {
  Service,
  type WritableSignal,
  computed,
  inject,
  linkedSignal,
  resource,
  signal,
  untracked,
} from '@angular/core';
import { create } from '@bufbuild/protobuf';
import { firstValueFrom } from 'rxjs';
import { mergeAttempts } from '#domain/equal/merge-changes.ts';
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
import { trackAttempt } from '#ui/failure/track-attempt.ts';
import { injectReloadAfterLoss } from '#ui/stream-manager/inject-reload-after-loss.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { RosteringOutcomes } from './rostering-messages.ts';
import { mergeSisSettings } from './save/merge-sis-settings.ts';
import { saveSisSettings } from './save/save-sis-settings.ts';
import { SftpAccountService } from './save/sftp-account-service.ts';
import { hasClasses, withoutOrphans } from './sis-roles.ts';

type StoredSettings = Readonly<Partial<Record<string, SisSettings>>>;

/** The settings that a draft started from, and what was sent since without an answer. */
type Versions = WritableSignal<readonly SisSettings[]>;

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
  private readonly calls = injectCallRunner();
  private readonly sftpAccount = inject(SftpAccountService);
  readonly sftpCredentials = this.sftpAccount.credentials.asReadonly();
  private lastChange: Promise<unknown> = Promise.resolve();
  /** Otherwise the switch would show the former state, although the new one may be saved. */
  private readonly noticeLoss = injectReloadAfterLoss(() =>
    this.inTurn(async () => this.markActive(activeMethodOf(await this.read()))),
  );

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

  /** The stored settings of the method, or those that its form starts with. */
  lastKnown(rosteringMethod: string): SisSettings {
    return this.stored()[rosteringMethod] ?? this.blankSettings(rosteringMethod);
  }

  async setMethodStatus(isOn: boolean): Promise<void> {
    const rosteringMethod = this.rosteringMethod();
    this.methodStatus.set(isOn);
    const isDone = await this.change(RosteringOutcomes.SWITCH_FAILED, async () => {
      if (isOn && !this.stored()[rosteringMethod]) return;
      try {
        if (isOn) await this.client.activateRosteringMethod({ rosteringMethod });
        else await this.client.deactivateAllRosteringMethods({});
      } catch (error) {
        this.noticeLoss(error);
        throw error;
      }
      this.markActive(isOn ? rosteringMethod : undefined);
    });
    // If switching it off and on again has failed both times, the state before isn't `!isOn`.
    if (!isDone) this.methodStatus.set(this.stored()[rosteringMethod]?.active ?? !isOn);
  }

  /**
   * Saves what the user has changed since the first of the `versions`, over what others have saved.
   * Resolves to whether the settings were saved.
   */
  async save(
    draft: SisSettings,
    versions: Versions = signal([this.lastKnown(draft.rosteringMethod)]),
  ): Promise<boolean> {
    const { rosteringMethod, sisType } = draft;
    if (rosteringMethod === RosteringMethod.ONE_ROSTER && !sisType) {
      this.snackBar.warning(RosteringOutcomes.TYPE_REQUIRED);
      return false;
    }
    const needsAccount = rosteringMethod === RosteringMethod.SFTP && (await this.needsAccount());
    if (needsAccount === undefined) return false;
    let isSaved: boolean | undefined;
    await this.change(RosteringOutcomes.SAVE_FAILED, async () => {
      const all = await this.read();
      const current = all[rosteringMethod];
      // The page's switch is saved on its own, unless the page knows of no settings yet. A first save
      // that has failed may have stored some nevertheless.
      const isFirst = !current || !this.stored()[rosteringMethod];
      const active = !!current?.active || (isFirst && this.methodStatus());
      const merged = current
        ? mergeAttempts(current, [...versions(), draft], mergeSisSettings)
        : draft;
      const settings = { ...withoutOrphans(merged), active };
      const saving = saveSisSettings(this.client, {
        settings,
        isNew: !current,
        replaced: active && !current?.active ? activeMethodOf(all) : undefined,
        createAccount: needsAccount ? () => this.sftpAccount.create() : undefined,
        stopped: error => this.markStopped(error),
        report: this.failures.report,
      });
      isSaved = await trackAttempt(versions, draft, saving);
      if (!isSaved) return;
      this.loaded.update(others => ({ ...others, [rosteringMethod]: settings }));
      if (active) this.markActive(rosteringMethod);
    });
    if (!isSaved) return false;
    this.snackBar.success(RosteringOutcomes.SAVED);
    return true;
  }

  /**
   * Saves only the choice of classes. Other changes stay in the draft. Resolves to whether the choice
   * was saved.
   */
  async saveClassRosters(
    choice: Pick<SisSettings, 'termSourcedIds' | 'grades'>,
    versions: Versions = signal([this.lastKnown(this.rosteringMethod())]),
  ): Promise<boolean> {
    const rosteringMethod = this.rosteringMethod();
    const stored = this.stored()[rosteringMethod];
    if (!stored || !hasClasses(stored)) return false;
    const isSaved = await this.change(RosteringOutcomes.SAVE_FAILED, async () => {
      // All settings are saved together, so read them again to keep the changes of colleagues.
      const current = (await this.read())[rosteringMethod] ?? stored;
      const choices = [...versions(), choice].map(({ termSourcedIds, grades }) => ({
        ...stored,
        termSourcedIds,
        grades,
      }));
      const merged = mergeAttempts(current, choices);
      const settings = { ...merged, classListRostering: true };
      const sent = { ...choices.at(-1)!, classListRostering: true };
      const saving = this.client.updateSIS({ fields: toSisSettingsProto(settings) });
      await trackAttempt(versions, sent, saving);
      this.loaded.update(all => ({ ...all, [rosteringMethod]: settings }));
    });
    if (isSaved) this.snackBar.default(RosteringOutcomes.CLASS_ROSTERS_SAVED);
    return isSaved;
  }

  /**
   * Resolves to whether the settings of the method were deleted. Automatic rostering ends with
   * them.
   */
  async delete(rosteringMethod: string): Promise<boolean> {
    const isDeleted = await this.change(RosteringOutcomes.DELETE_FAILED, async () => {
      await this.client.deleteSIS({ rosteringMethod });
      if (rosteringMethod === RosteringMethod.SFTP) await this.sftpAccount.forget();
      this.loaded.update(stored => ({ ...stored, [rosteringMethod]: undefined }));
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
    // The first message says that the sync runs. It may take longer than a call may last.
    const isStarted = await this.attempt(RosteringOutcomes.SYNC_FAILED, () =>
      firstValueFrom(this.publisher.republish({ hash }), { defaultValue: undefined }),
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

  /** Resolves to undefined if that is unknown or if the user doesn't want to save after all. */
  private async needsAccount(): Promise<boolean | undefined> {
    let isNeeded: boolean | undefined;
    const ask = async () => {
      const hasSettings = !!(await this.read())[RosteringMethod.SFTP];
      isNeeded = await this.sftpAccount.isNeeded(hasSettings);
    };
    // While a question waits for its answer, nothing is being saved.
    const options = { failed: RosteringOutcomes.SAVE_FAILED, retry: false, onlyReads: true };
    await this.calls.run(ask, options);
    return isNeeded;
  }

  /** The next save starts rostering again, so the switch stays as it is. */
  private markStopped(error: unknown): void {
    this.failures.report(error);
    const isOn = this.methodStatus();
    this.markActive(undefined);
    this.methodStatus.set(isOn);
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
    return this.attempt(failed, () => this.inTurn(work));
  }

  private inTurn(work: () => Promise<unknown>): Promise<unknown> {
    return (this.lastChange = this.lastChange.then(work, work));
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
