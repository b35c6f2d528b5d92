import type { Signal } from '@angular/core';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import type { ChallengePicture } from '#app/community/challenge-data/challenge-content-info-service.ts';

/** An answer that has not been sent. The body is HTML. */
export interface ResponseDraft {
  readonly ownerContextHash: string;
  readonly body: string;
  /** The asset ID of the photo. */
  readonly asset: string;
  /** Either a picture from the library or a color. */
  readonly background:
    (ChallengePicture & { readonly color?: undefined }) | { readonly color: string } | null;
}

const emptyResponse = (ownerContextHash: string): ResponseDraft => ({
  ownerContextHash,
  body: '',
  asset: '',
  background: null,
});

const STORAGE_KEY = 'SorlaChallengeResponseDraft';
/** Returns the storage key of the answer to this challenge. */
export const responseDraftKey = (challengeContextHash: string) =>
  `${STORAGE_KEY}:${challengeContextHash}`;

/** The draft of the signed-in person's answer to this challenge. */
export const injectResponseDraft = (challengeContextHash: Signal<string>) =>
  injectDraft<ResponseDraft>({
    key: () => responseDraftKey(challengeContextHash()),
    empty: () => emptyResponse(challengeContextHash()),
    // Earlier versions stored only one draft for all challenges.
    prepare: store =>
      store.move(STORAGE_KEY, draft => [
        responseDraftKey((draft as ResponseDraft).ownerContextHash),
        draft,
      ]),
  });

export const isEmptyResponse = ({ body, asset, background }: ResponseDraft): boolean =>
  !body && !asset && !background;
