/*
 * Asks remote services whether an email address or a PIN is free and which user lists there are,
 * and keeps no answers of its own.
 */
import { Service, inject } from '@angular/core';
import { UserLists } from '#generated/services/user_lists';
import { PeopleUniqueCheck } from '#generated/services/people_unique_check';
import type { UserListMinimal } from '#generated/user_list';
import { grpcClient } from '#wire/client';
import { RegionsService } from '../core/regions/index.ts';
import { SorlaFacade } from '../session/index.ts';

/** Answers what form fields and filters ask about accounts and lists. */
@Service()
export class PeopleSourceService {
  private readonly regions = inject(RegionsService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly uniqueCheck = grpcClient(PeopleUniqueCheck);
  private readonly userLists = grpcClient(UserLists);

  /** Whether no region knows the address. */
  isEmailUnique(emailAddress: string): Promise<boolean> {
    // The hash is read at the moment of the call and is undefined while there is no Sorla info.
    return this.regions.emailUniqueInRegions(emailAddress, this.sorlaFacade.sorlaInfo()?.hash);
  }

  /**
   * A failed call rejects, so it counts neither as unique nor as taken.
   */
  async isPinUnique(pin: number): Promise<boolean> {
    return (await this.uniqueCheck.pinUnique({ pin })).unique;
  }

  /**
   * The options are sent unchanged as the request.
   */
  async getUserLists(options: { readonly onlyMyLists: boolean }): Promise<UserListMinimal[]> {
    return (await this.userLists.getUserListMinimals(options)).userLists;
  }
}
