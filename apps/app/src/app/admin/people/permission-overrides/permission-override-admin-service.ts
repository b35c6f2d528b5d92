/*
 * Creates the override state of a person and starts loading it, handing it out before the answer
 * has arrived, so that the caller can show its status from the start.
 */
import { Service } from '@angular/core';
import { PermissionOverrideManager } from '#generated/services/permission_override_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { PersonPermissionOverrides } from './person-permission-overrides.ts';

@Service()
export class PermissionOverrideAdminService {
  private readonly client = grpcClient(PermissionOverrideManager);

  /** Returns the overrides of a person, which are still loading. */
  personPermissionOverrides(personHash: string): PersonPermissionOverrides {
    const overrides = new PersonPermissionOverrides(personHash, this.client);
    // Needn't be awaited: reload catches a failure itself and reports it through status and error.
    void overrides.reload();
    return overrides;
  }
}
