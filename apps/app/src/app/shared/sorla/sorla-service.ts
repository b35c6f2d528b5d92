import { Service } from '@angular/core';
import type { SorlaSettings } from '#domain/setting/sorla-settings.ts';
import type { SchoolType } from '#domain/sorla/school-type.ts';
import { toSorlaSettings } from '#domain/sorla/sorla-minimal.ts';
import { StatusCode } from '#generated/common';
import type { FileDetails, NewFileAsset } from '#generated/group_manager';
import { RosterManager } from '#generated/services/roster_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import type { SorlaLink, SorlaRecord } from '#generated/sorla_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { requireRecord } from '#wire/client/require-record.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import {
  type FeatureToggles,
  type NewSorla,
  type SorlaChanges,
  toSorlaInput,
  toSorlaRecord,
} from './sorla-draft.ts';
import { type SorlaProfile, toSorlaProfile } from './sorla-profile.ts';

/** An uploaded file or a link. */
type NewFile = Partial<Pick<NewFileAsset, 'assetPath' | 'url'>> & { readonly title?: string };

/**
 * Reads and changes the current Sorla and, by their hashes, others. Every failure rejects. The
 * first page doesn't need it, so load it on demand.
 */
@Service()
export class SorlaService {
  private readonly client = grpcClient(SorlaManager);
  private readonly rosterManager = grpcClient(RosterManager);

  // The following calls work with any Sorla.

  async createSorlas(sorla: NewSorla): Promise<SorlaRecord> {
    const answer = await expectOk(this.client.createSorlas({ sorla: [toSorlaRecord(sorla)] }));
    const [created] = answer.sorla;
    if (created) return created;
    throw new Error('Create sorla did not return a sorla, but the status code was OK');
  }

  /** Without hashes, returns all Sorlas in which the person can work. */
  async getSorlas(hashes: readonly string[]): Promise<SorlaRecord[]> {
    const { sorla } = await expectOk(this.client.readSorlas({ hash: [...hashes] }));
    if (sorla.length) return sorla;
    throw new Error(`No Sorla ${hashes.join()}`);
  }

  async getSorla(hash: string): Promise<SorlaRecord> {
    return requireRecord((await this.getSorlas([hash]))[0]);
  }

  async updateSorla(hash: string, changes: SorlaChanges): Promise<void> {
    const sorla = toSorlaInput(assertChanges(changes));
    await expectOk(this.client.updateSorlas({ sorla: [{ ...sorla, hash }] }));
  }

  async deleteSorla(hash: string): Promise<void> {
    await expectOk(this.client.deleteSorlas({ hash: [hash] }));
  }

  /** Returns the Sorlas whose names match. */
  async searchForSorla(searchText: string) {
    return (await this.client.searchForSorla({ searchText })).sorlas;
  }

  async getSorlaSettings(sorlaHash: string): Promise<SorlaSettings> {
    return toSorlaSettings((await this.client.getSorlaSettings({ sorlaHash })).settings);
  }

  async getSorlaFeatureToggles(sorlaHash: string): Promise<FeatureToggles> {
    const { featureToggle } = await this.client.getSorlaFeatureToggles({ sorlaHash });
    if (featureToggle) return featureToggle;
    throw new Error(`No modules of Sorla ${sorlaHash}`);
  }

  async updateSorlaFeatureToggles(sorlaHash: string, featureToggle: FeatureToggles): Promise<void> {
    await this.client.updateSorlaFeatureToggles({ sorlaHash, featureToggle });
  }

  async fetchSorlaPartners() {
    return (await this.client.getSorlaPartners({})).partners;
  }

  async upsertSorlaPartner(partner: { id?: number; name: string }): Promise<void> {
    await this.client.upsertSorlaPartner({ partner });
  }

  /** Returns one row for each Sorla that the person manages. */
  async getSorlaDashboard() {
    return (await this.client.getSorlaDashboard2({})).sorla;
  }

  async fetchSorlaDistricts() {
    return (await this.client.getSorlaDistricts({})).districts;
  }

  /** Without a hash, changes the logo of the current Sorla. */
  updateSorlaImage(sorlaHash: string, asset: string) {
    return expectOk(this.client.updateSorlaImage({ sorlaHash, asset }));
  }

  // The following calls work with the current Sorla.

  /** Resolves to undefined if the person may not see the profile. */
  async readUserSorla(): Promise<SorlaProfile | undefined> {
    const { status, sorla, memberCount, sorlaAddress } = await this.client.readUserSorla({});
    if (status !== StatusCode.OK || !sorla) return undefined;
    return { ...toSorlaProfile(sorla), memberCount, sorlaAddress };
  }

  /** Resolves to the stored profile after the change. */
  async updateSorlaProfile(changes: SorlaChanges) {
    const input = toSorlaInput(assertChanges(changes));
    const { sorla } = await expectOk(this.client.updateSorlaProfile({ sorla: input }));
    return sorla && toSorlaProfile(sorla);
  }

  /** Updates the link, or adds it if it has no ID. */
  async saveSorlaLink(link: Pick<SorlaLink, 'id' | 'title' | 'url' | 'icon'>): Promise<void> {
    if (link.id) await expectOk(this.client.updateSorlaLink({ link }));
    else await expectOk(this.client.addSorlaLink({ link }));
  }

  async removeSorlaLink(id: number): Promise<void> {
    await expectOk(this.client.removeSorlaLink({ id }));
  }

  async getSorlaSchoolType(): Promise<SchoolType | undefined> {
    return (await this.readUserSorla())?.schoolType;
  }

  async getUserSorlaAccountInfo() {
    const { sorla, setting, featureToggle } = await this.client.getUserSorlaAccountInfo({});
    if (!sorla || !featureToggle) throw new Error('The account information is incomplete');
    return { dashboardInfo: sorla, settings: setting, featureToggle };
  }

  /** The code with which people join the Sorla by themselves. Empty until somebody creates one. */
  async readJoinCode(): Promise<string> {
    return (await this.client.readUserSorlaJoinCode({})).sorlaJoinCode;
  }

  async createJoinCode(): Promise<string> {
    return (await this.client.createUserSorlaJoinCode({})).sorlaJoinCode;
  }

  /** `value` is JSON. */
  async updateUserSorlaSettings(keyName: string, value: string): Promise<void> {
    await this.client.updateUserSorlaSettings({ setting: [{ keyName, value }] });
  }

  async updateUserSorlaFeatureToggles(featureToggle: FeatureToggles): Promise<void> {
    await this.client.updateUserSorlaFeatureToggles({ featureToggle });
  }

  async readSorlaGradeOptions(): Promise<string[]> {
    return (await this.client.readUserSorlaGrades({})).gradeOptions;
  }

  async getRosterJobs(offset: number, limit: number) {
    return (await this.rosterManager.getRosterJobs({ offset, limit })).jobs;
  }

  async getFiles(): Promise<FileDetails[]> {
    return (await this.client.getFiles({})).file;
  }

  /** Like `removeFile`, resolves to all files. */
  async addFiles(files: readonly NewFile[]): Promise<FileDetails[]> {
    if (files.some(({ assetPath, url }) => !assetPath && !url)) {
      throw new Error('Unable to add non asset or url group file');
    }
    const assets = files.map(({ title = '', ...file }) => ({ ...file, name: title }));
    return (await this.client.addFiles({ file: assets })).file;
  }

  async removeFile(fileHash: string): Promise<FileDetails[]> {
    return (await this.client.removeFile({ fileHash })).file;
  }

  // The following calls reset data. It can't be restored.

  async resetGroups(): Promise<void> {
    await this.client.resetGroups({});
  }

  async resetGroupsMembers(): Promise<void> {
    await this.client.resetGroupsMembers({});
  }

  async resetPoints(): Promise<void> {
    await this.client.resetPoints({});
  }

  async resetAutomationCounters(): Promise<void> {
    await this.client.resetAutomationCounters({});
  }

  async resetUserLists(): Promise<void> {
    await this.client.resetUserLists({});
  }
}

function assertChanges(changes: SorlaChanges): SorlaChanges {
  if (!Object.keys(changes).length) throw new Error('Nothing to update');
  return changes;
}
