/*
 * Holds one gRPC client for the likes, which its users share through injection.
 */
import { Service } from '@angular/core';
import { LikesManager } from '#generated/services/likes_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';

@Service()
export class LikesListService {
  readonly client = grpcClient(LikesManager);
}
