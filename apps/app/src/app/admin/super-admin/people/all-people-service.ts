import { Service } from '@angular/core';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Searches the people of all Sorlas. */
@Service()
export class AllPeopleService {
  readonly client = grpcClient(SorlaPeopleManager);
}
