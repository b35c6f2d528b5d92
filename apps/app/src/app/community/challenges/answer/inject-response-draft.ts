import { type Signal, linkedSignal } from '@angular/core';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import type { ChallengePicture } from '#app/community/challenge-data/challenge-content-info-service.ts';

/** An answer that was not sent yet. The body is HTML. */
export interface ResponseDraft {
  readonly ownerContextHash: string;
  readonly body: string;
  /** The asset ID of the photo. */
  readonly asset: string;
  /** A picture of the library or a colour, never both. */
  readonly background:
    (ChallengePicture & { readonly color?: undefined }) | { readonly color: string } | null;
}

const emptyResponse = (ownerContextHash: string): ResponseDraft => ({
  ownerContextHash,
  body: '',
  asset: '',
  background: null,
});

/** The signed-in person's one answer in the making. A draft for another challenge counts as none. */
export function injectResponseDraft(challengeContextHash: Signal<string>) {
  const draft = injectDraft<ResponseDraft>({
    key: () => 'SorlaChallengeResponseDraft',
    empty: () => emptyResponse(challengeContextHash()),
  });
  const value = linkedSignal<ResponseDraft>(
    () => {
      const stored = draft.value();
      const owner = challengeContextHash();
      return stored.ownerContextHash === owner ? stored : emptyResponse(owner);
    },
    { set: changed => draft.value.set(changed) },
  );
  return { ...draft, value };
}

export const isEmptyResponse = ({ body, asset, background }: ResponseDraft): boolean =>
  !body && !asset && !background;
