/*
 * Empties the feeds of a school in one call, for people who may manage its account. Each placement
 * is removed separately through the content store, in the name of the caller.
 */
import { Permission } from '#domain/role/permission.ts';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { contentStore, remove } from './content-store.ts';

/** Deletes everything in the feeds. The content of programs stays. */
export const resetContent = platformService(
  ContentCleanup,
  { resetSorlaContent: [Permission.SORLA_ACCOUNT_MANAGE] },
  school => ({
    resetSorlaContent(_request, context) {
      // Only the type of the owner decides, so placements below other content, such as comments,
      // are removed as well as those in the Sorla and in groups.
      for (const placement of contentStore(school).placements.values()) {
        if (placement.owner.type !== 'program') remove(school, placement, callerOf(context));
      }
      return {};
    },
  }),
);
