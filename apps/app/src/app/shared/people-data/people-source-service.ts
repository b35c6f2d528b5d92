/*
 * Checks whether an email address or a PIN is still free. The address goes to the regions service
 * with the current Sorla's hash, the PIN straight to the backend.
 */
import { Service, inject } from '@angular/core';
import { PeopleUniqueCheck } from '#generated/services/people_unique_check';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/** Answers the UI library's questions about accounts. */
@Service()
export class PeopleSourceService {
  private readonly regions = inject(RegionsService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly uniqueCheck = grpcClient(PeopleUniqueCheck);

  /** Whether no region has an account with this address. */
  isEmailUnique(emailAddress: string): Promise<boolean> {
    // The hash is read at each call, and is undefined while there is no Sorla info.
    return this.regions.emailUniqueInRegions(emailAddress, this.sorlaFacade.sorlaInfo()?.hash);
  }

  async isPinUnique(pin: number): Promise<boolean> {
    return (await this.uniqueCheck.pinUnique({ pin })).unique;
  }
}
