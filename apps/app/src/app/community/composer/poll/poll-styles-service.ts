import { Service, inject, resource } from '@angular/core';
import type { PollStyle } from '#generated/poll_style';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { injectSessionKey, sessionSignal } from '#app/session/session-key.ts';

const OFFERED_STYLES = 10;

/** The backgrounds for polls, in the library's order. */
@Service()
export class PollStylesService {
  private readonly client = grpcClient(PollStyleLibrary);
  private readonly failures = inject(FailureService);
  readonly styles = resource({
    params: injectSessionKey(),
    loader: async () => (await this.client.list({ count: OFFERED_STYLES, offset: 0 })).pollStyle,
  });
  /** The styles of published polls, which the library may no longer offer. */
  private readonly others = sessionSignal<readonly PollStyle[]>(() => []);

  /** Returns the chosen style, or the first one of the library. */
  find(pollStyleId: number): PollStyle | undefined {
    const styles = this.styles.hasValue() ? this.styles.value() : [];
    if (!pollStyleId) return styles[0];
    return [...styles, ...this.others()].find(one => one.pollStyleId === pollStyleId);
  }

  /** Loads the style of a published poll, so that `find` returns it. */
  async load(pollStyleId: number): Promise<void> {
    if (!pollStyleId || this.find(pollStyleId)) return;
    try {
      const style = await this.client.get({ pollStyleId });
      this.others.update(others => [...others, style]);
    } catch (error) {
      // The poll can be edited without its background.
      this.failures.report(error);
    }
  }
}
