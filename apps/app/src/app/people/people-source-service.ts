import { Service, inject } from '@angular/core';
import { StatusCode } from '#generated/common';
import { PeopleUniqueCheck } from '#generated/services/people_unique_check';
import { grpcClient } from '#wire/client';
import { RegionsService } from '../core/regions/index.ts';
import { SorlaFacade } from '../session/index.ts';

/** Answers what form fields ask about accounts. */
@Service()
export class PeopleSourceService {
  private readonly regions = inject(RegionsService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly uniqueCheck = grpcClient(PeopleUniqueCheck);

  /** Whether no region knows the address. */
  async isEmailUnique(emailAddress: string): Promise<boolean> {
    const sorlaHash = this.sorlaFacade.sorlaInfo()?.hash ?? '';
    const { early: isTaken } = await this.regions.invokeOnAllRegions(
      PeopleUniqueCheck.method.emailUnique,
      { emailAddress, sorlaHash },
      ({ status, unique }) => status === StatusCode.OK && !unique,
    );
    return !isTaken;
  }

  async isPinUnique(pin: number): Promise<boolean> {
    return (await this.uniqueCheck.pinUnique({ pin })).unique;
  }
}
