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
  /** Those of published polls, which may not be offered any more. */
  private readonly others = sessionSignal<readonly PollStyle[]>(() => []);

  /** The chosen style, or the first of the library. */
  find(pollStyleId: number): PollStyle | undefined {
    const styles = this.styles.hasValue() ? this.styles.value() : [];
    if (!pollStyleId) return styles[0];
    return [...styles, ...this.others()].find(one => one.pollStyleId === pollStyleId);
  }

  /** Makes the style of a published poll known to `find`. */
  async load(pollStyleId: number): Promise<void> {
    if (!pollStyleId || this.find(pollStyleId)) return;
    try {
      const style = await this.client.get({ pollStyleId });
      this.others.update(others => [...others, style]);
    } catch (error) {
      // The poll can be edited without its picture.
      this.failures.report(error);
    }
  }
}
