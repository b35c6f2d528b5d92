import { Service } from '@angular/core';
import { toDateTime } from '#domain/date';
import type { CreateHallPassResponse, HallPassType } from '#generated/hall_pass';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { injectCallRunner } from '#ui/failure';
import { grpcClient } from '#wire/client';
import { createClientStreamControl } from '#wire/live-list';
import { HpmActionMessages } from './hpm-messages.ts';

/** Creates and ends hall passes. */
@Service()
export class HallPassService {
  private readonly client = grpcClient(HallPassManager);
  private readonly calls = injectCallRunner();

  /** The live list of passes. */
  streamPasses() {
    const { streamSorlaHallPasses, streamSorlaHallPassesControl } = this.client;
    return createClientStreamControl(streamSorlaHallPassesControl, streamSorlaHallPasses);
  }

  async listTypes(): Promise<HallPassType[]> {
    const { hallPassType } = await this.client.getSorlaHallPassTypes({ getActiveOnly: true });
    return hallPassType;
  }

  /** Those who may not have a pass are named in the answer's `errors`. */
  createHallPass(
    typeId: number,
    personHashes: string[],
    minutes: number,
    note: string,
  ): Promise<CreateHallPassResponse> {
    return this.client.createHallPass({
      hallPassTypeId: typeId,
      personHashIssuedTo: personHashes,
      hallPassDuration: minutes,
      note,
    });
  }

  async expireHallPass(hallPassId: number): Promise<void> {
    await this.calls.run(
      () => this.client.expireHallPass({ hallPassId, expiredDateTime: toDateTime(new Date()) }),
      { failed: HpmActionMessages.END_ERROR, succeeded: HpmActionMessages.END_SUCCESS },
    );
  }
}
