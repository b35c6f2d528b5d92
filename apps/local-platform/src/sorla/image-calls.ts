/*
 * Changes the logo of a Sorla and the picture of a person to an image that was uploaded before.
 * Both calls look the asset up in the caller's school, then store its path where the image is
 * shown. An empty hash in the request means the caller's own Sorla or own person.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { Profile } from '#generated/services/profile';
import { SorlaManager } from '#generated/services/sorla_manager';
import { callerOf } from '../caller.ts';
import { assets } from '../file-upload/assets.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { findSorla, sorlaRecord } from './sorla-record.ts';

const logoAccess = { updateSorlaImage: [Permission.SORLA_PROFILE_EDIT] } as const;

export const logoCalls = platformService(SorlaManager, logoAccess, school => ({
  updateSorlaImage({ asset, sorlaHash }, context) {
    const isOwn = !sorlaHash || sorlaHash === school.hash;
    // Runs before findSorla, so others get the same refusal whether or not the hash exists.
    if (!isOwn && !hasPermission(school, callerOf(context), Permission.SUPERADMIN)) {
      throw new ConnectError("You may not change this Sorla's logo", Code.PermissionDenied);
    }
    const sorla = isOwn ? school : findSorla(school.region, sorlaHash);
    const sorlaImageInfo = imageInfoOf(school, asset);
    // Copies the logo, because the Sorla in which it was uploaded may be deleted.
    assets(sorla).set(asset, assets(school).get(asset)!);
    sorlaRecord(sorla).imageUrl = `/${asset}`;
    return { sorlaImageInfo };
  },
}));

export const avatarCalls = platformService(
  Profile,
  { updateProfileImage: 'signed in' },
  school => ({
    updateProfileImage({ asset, personHash }, context) {
      const { hash } = callerOf(context);
      if (personHash && personHash !== hash) {
        throw new ConnectError('You may only change your own picture', Code.PermissionDenied);
      }
      const profileImageInfo = imageInfoOf(school, asset);
      // A person has an entry with the same hash in every school they belong to, so the picture is
      // changed in all of them. Each entry is replaced by a changed copy, which means that a
      // person object fetched earlier keeps the old picture.
      for (const { people } of school.region.schools) {
        const person = people.get(hash);
        if (person) people.set(hash, { ...person, avatarUrl: `/${asset}` });
      }
      return { profileImageInfo };
    },
  }),
);
