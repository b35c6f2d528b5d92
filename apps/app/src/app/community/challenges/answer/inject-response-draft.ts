import type { Signal } from '@angular/core';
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

const STORAGE_KEY = 'SorlaChallengeResponseDraft';
/** Where the answer to this challenge is stored. */
export const responseDraftKey = (challengeContextHash: string) =>
  `${STORAGE_KEY}:${challengeContextHash}`;

/** The signed-in person's answer to this challenge. */
export const injectResponseDraft = (challengeContextHash: Signal<string>) =>
  injectDraft<ResponseDraft>({
    key: () => responseDraftKey(challengeContextHash()),
    empty: () => emptyResponse(challengeContextHash()),
    // Earlier versions kept one answer, whatever it was for.
    prepare: store =>
      store.move(STORAGE_KEY, draft => [
        responseDraftKey((draft as ResponseDraft).ownerContextHash),
        draft,
      ]),
  });

export const isEmptyResponse = ({ body, asset, background }: ResponseDraft): boolean =>
  !body && !asset && !background;
