import { Service } from '@angular/core';
import { SorlaManager } from '#generated/services/sorla_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Finds any Sorla by its name. Only super administrators may use it. */
@Service()
export class SorlaSearchService {
  private readonly client = grpcClient(SorlaManager);

  async searchForSorla(searchText: string) {
    return (await this.client.searchForSorla({ searchText })).sorlas;
  }
}
