import { Service } from '@angular/core';
import { PermissionOverrideManager } from '#generated/services/permission_override_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { PersonPermissionOverrides } from './person-permission-overrides.ts';

@Service()
export class PermissionOverrideAdminService {
  private readonly client = grpcClient(PermissionOverrideManager);

  /** The overrides of a person, which load meanwhile. */
  personPermissionOverrides(personHash: string): PersonPermissionOverrides {
    const overrides = new PersonPermissionOverrides(personHash, this.client);
    void overrides.reload();
    return overrides;
  }
}
