import { Service, inject } from '@angular/core';
import type { PollStyle } from '#generated/poll_style';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';

/** The name under which the list of backgrounds is restarted. */
export const POLL_BACKGROUNDS = 'PollStyleLibrary';

type Fields = Pick<PollStyle, 'pollStyleAsset' | 'archived' | 'adminOnly'>;

/** Changes the library of poll backgrounds, and reloads the lists that show it. */
@Service()
export class PollBackgroundService {
  private readonly streams = inject(StreamManager);
  readonly library = grpcClient(PollStyleLibrary);

  get(pollStyleId: number): Promise<PollStyle> {
    return this.library.get({ pollStyleId });
  }

  add(fields: Fields): Promise<PollStyle> {
    return this.refreshAfter(this.library.add(fields));
  }

  /** Always send the switches: the backend switches off a missing one. */
  update({ pollStyleId }: PollStyle, { pollStyleAsset, ...switches }: Fields): Promise<PollStyle> {
    const asset = toDeltas({ pollStyleAsset });
    return this.refreshAfter(this.library.update({ pollStyleId, ...asset, ...switches }));
  }

  delete({ pollStyleId }: PollStyle): Promise<PollStyle> {
    return this.refreshAfter(this.library.delete({ pollStyleId }));
  }

  private async refreshAfter(change: Promise<PollStyle>): Promise<PollStyle> {
    const style = await change;
    void this.streams.restartStreams(POLL_BACKGROUNDS);
    return style;
  }
}
