import { Service, resource } from '@angular/core';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { grpcClient } from '#wire/client';
import { injectSessionKey } from '#app/session';

const OFFERED_STYLES = 10;

/** The backgrounds for polls, in the library's order. */
@Service()
export class PollStylesService {
  private readonly client = grpcClient(PollStyleLibrary);
  readonly styles = resource({
    params: injectSessionKey(),
    loader: async () => (await this.client.list({ count: OFFERED_STYLES, offset: 0 })).pollStyle,
  });

  /** The chosen style, or the first of the library. */
  find(pollStyleId: number) {
    const styles = this.styles.hasValue() ? this.styles.value() : [];
    return pollStyleId ? styles.find(one => one.pollStyleId === pollStyleId) : styles[0];
  }
}
