import type { Permission } from './permission.ts';

/** A person as the shared rules see them: the signed-in user in the app, the caller on the platform. */
export interface Actor {
  readonly role: string | undefined;
  has(permission: Permission): boolean;
}
