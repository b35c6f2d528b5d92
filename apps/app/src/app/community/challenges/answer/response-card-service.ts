/*
 * Turns an unsent answer into a protobuf card, joining the draft with the challenge's type and
 * color and the signed-in person as author. Privacy and approval are fixed values, and nothing is
 * stored or sent.
 */
import { Service, inject } from '@angular/core';
import { create } from '@bufbuild/protobuf';
import {
  ChallengeApprovalState,
  type ChallengeColor,
  ChallengePrivacy,
  type ChallengeType,
} from '#domain/challenge/challenge-values.ts';
import { type ChallengeResponseCard, ChallengeResponseCardSchema } from '#generated/challenge';
import { toAuthorView } from '#app/community/content/to-author-view.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { ResponseDraft } from './inject-response-draft.ts';

/** Creates the card for the preview of an answer. */
@Service()
export class ResponseCardService {
  private readonly person = inject(AuthInfoService).authPerson;

  toCard(
    { body, asset, background }: ResponseDraft,
    challenge: { readonly type: ChallengeType; readonly color: ChallengeColor },
  ): ChallengeResponseCard {
    // `background` is a picture, a color or null, so the `in` check narrows the type as well. With
    // `{ color: '#123456' }` the image stays undefined and the color branch below applies.
    const image = background && 'image' in background ? background.image : undefined;
    const person = this.person();
    // Empty parts are left off the card: spreading `''` or undefined adds no field.
    return create(ChallengeResponseCardSchema, {
      ...challenge,
      body,
      privacy: ChallengePrivacy.PUBLIC,
      approved: ChallengeApprovalState.PENDING,
      ...(asset && { featuredImage: { size: { raw: { path: asset } } } }),
      ...(image && { backgroundImage: image }),
      ...(background?.color && {
        background: { case: 'backgroundColor' as const, value: background.color },
      }),
      ...(person && { authorPersonView: toAuthorView(person) }),
    });
  }
}
