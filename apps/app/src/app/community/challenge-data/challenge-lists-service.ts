/*
 * Shares two clients and the names of two streams. The service itself opens no stream and keeps no
 * list, which is left to its callers.
 */
import { Service } from '@angular/core';
import { BannerLibrary } from '#generated/services/banner_library';
import { ContentFeed } from '#generated/services/content_feed';
import { grpcClient } from '#wire/client/grpc-client.ts';

export const CHALLENGES_STREAM = 'challengesSorlaFeed';
export const OWN_CHALLENGES_STREAM = 'challengesPersonalFeed';

/** The clients for the live lists of challenges. */
@Service()
export class ChallengeListsService {
  readonly feed = grpcClient(ContentFeed);
  readonly banners = grpcClient(BannerLibrary);
}
