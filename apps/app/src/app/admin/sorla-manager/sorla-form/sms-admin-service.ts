import { Service } from '@angular/core';
import { SmsAdmin } from '#generated/services/sms_admin';
import type { SmsDetails } from '#generated/sms_admin';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** The largest block or maximum. Sums of these numbers fit into the messages' 32 bits. */
const MAX_COUNT = 100_000_000;

export const isSmsCount = (count: number | null): count is number =>
  count !== null && Number.isInteger(count) && count >= 0 && count <= MAX_COUNT;

/** The quota of text messages of a Sorla. Every call resolves to the new quota. */
@Service()
export class SmsAdminService {
  private readonly client = grpcClient(SmsAdmin);

  getDetails(sorlaHash: string): Promise<SmsDetails> {
    return this.client.getDetails({ sorlaHash });
  }

  setMaxSendCount(sorlaHash: string, newMaxSendCount: number): Promise<SmsDetails> {
    return this.client.setMaxSendCount({ sorlaHash, newMaxSendCount });
  }

  addMessageBlock(sorlaHash: string, blockSize: number): Promise<SmsDetails> {
    return this.client.addMessageBlock({ sorlaHash, blockSize });
  }
}
