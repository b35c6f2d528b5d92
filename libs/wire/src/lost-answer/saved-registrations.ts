import type { GetMyRegistrationsRequest } from '#generated/flex_time';
import type { RegistrationManager } from '#generated/services/registration_manager';
import { finders } from './search.ts';

export const savedRegistrations = finders<typeof RegistrationManager>({
  async register({ personHash, id }, { client, lastRead }) {
    // The screen has read the days that it shows, and these include the chosen activity's.
    const asked = lastRead('getMyRegistrations')?.request as GetMyRegistrationsRequest | undefined;
    if (asked?.personHash !== personHash) return undefined;
    const { registration: all } = await client.getMyRegistrations(asked);
    const registration = all.find(one => one.registration.value?.id === id.value);
    return registration && { registration };
  },
});
