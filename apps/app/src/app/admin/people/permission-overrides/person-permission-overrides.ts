/*
 * Holds the overrides of one person as signals and keeps them in step with the backend. Calls to
 * set and unset write to the backend first and update the local values afterwards, so a rejected
 * write leaves the values unchanged and passes the error to the caller. A failed reload, in
 * contrast, doesn't reject but ends in the status "failed".
 */
import { signal } from '@angular/core';
import type { Permission } from '#domain/role/permission.ts';
import type { PermissionOverrideManager } from '#generated/services/permission_override_manager';
import type { GrpcClient } from '#wire/client/grpc-client.ts';

/**
 * The permissions that one person has or lacks regardless of their role. For all others, the role
 * decides.
 */
export class PersonPermissionOverrides {
  private readonly personHash: string;
  private readonly client: GrpcClient<typeof PermissionOverrideManager>;
  /**
   * Keyed by the number of the permission. A missing key means that the role decides.
   */
  private readonly values = signal<Readonly<Record<number, boolean>>>({});

  readonly status = signal<'loading' | 'loaded' | 'failed'>('loading');
  /** The reason for the status "failed". */
  readonly error = signal<unknown>(undefined);

  constructor(personHash: string, client: GrpcClient<typeof PermissionOverrideManager>) {
    this.personHash = personHash;
    this.client = client;
  }

  get(permission: Permission): boolean | undefined {
    return this.values()[permission];
  }

  async set(permission: Permission, permissionOverride: boolean): Promise<void> {
    const { personHash } = this;
    await this.client.setPermissionOverride({ personHash, permission, permissionOverride });
    // A new object, because a signal doesn't notify its readers of a change inside the same one.
    this.values.update(values => ({ ...values, [permission]: permissionOverride }));
  }

  async unset(permission: Permission): Promise<void> {
    const { personHash } = this;
    await this.client.unsetPermissionOverride({ personHash, permission });
    // Copies everything except this permission: without 5, { 5: true, 7: false } becomes { 7:
    // false }.
    this.values.update(({ [permission]: _, ...others }) => others);
  }

  /**
   * Can be called again after a failure. The earlier error stays in place until another one
   * replaces it, so it has a meaning only together with "failed".
   */
  async reload(): Promise<void> {
    this.status.set('loading');
    try {
      const { personHash } = this;
      const { overridePermissions } = await this.client.getPermissionOverrides({ personHash });
      // Set before the status, so the values are there once it says "loaded".
      this.values.set(overridePermissions);
      this.status.set('loaded');
    } catch (error) {
      this.error.set(error);
      this.status.set('failed');
    }
  }
}
