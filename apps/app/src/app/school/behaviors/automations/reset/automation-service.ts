import { Service } from '@angular/core';
import { AutomationManager } from '#generated/services/automation_manager';
import type { PbisAutomationStats } from '#generated/stats_report';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Sets automation counters. Failed calls reject. */
@Service()
export class AutomationService {
  private readonly client = grpcClient(AutomationManager);

  /** Sets a group's counters to 0. */
  async resetAutomationCounts(hashes: string[], id: number): Promise<void> {
    // The backend understands an empty list as "all students".
    if (hashes.length) await this.client.resetAutomationCount({ id, hashes });
  }

  async resetMultipleAutomationCounts(
    automationIds: number[],
    counterValue: number,
    people: string[] | 'all',
  ): Promise<void> {
    const request = { automationIds, counterValue };
    if (people === 'all') {
      await this.client.resetAllAutomations(request);
    } else if (people.length) {
      await this.client.resetAllAutomationsForPeople({ ...request, personHashes: people });
    }
  }

  /**
   * Makes one call for each group and stops at the first failure. Groups that were already reset
   * stay reset.
   */
  async resetReportAutomations(rows: readonly PbisAutomationStats[], value: number): Promise<void> {
    for (const groupId of new Set(rows.map(row => row.automationGroupId))) {
      const hashes = rows
        .filter(row => row.automationGroupId === groupId)
        .map(row => row.person!.personHash);
      await this.resetMultipleAutomationCounts([groupId], value, hashes);
    }
  }
}
