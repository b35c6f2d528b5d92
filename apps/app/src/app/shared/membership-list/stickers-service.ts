import { Service, inject } from '@angular/core';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { MembershipListService } from './membership-list-service.ts';

const { NO_ACCESS, STICKER } = MembershipListType;

/**
 * A sticker is a list whose picture appears on its members' IDs. The "no access" list is shown
 * there too.
 */
@Service()
export class StickersService {
  private readonly lists = inject(MembershipListService);

  getStickersList(): Promise<MembershipListRecord[]> {
    return this.lists.getMembershipListByType([STICKER]);
  }

  getStickersAndNoAccessList(): Promise<MembershipListRecord[]> {
    return this.lists.getMembershipListByType([STICKER, NO_ACCESS]);
  }

  /** Returns what the person's ID shows, so without stickers that are switched off. */
  async getStickersByPerson(personHash: string): Promise<MembershipListRecord[]> {
    const lists = await this.lists.getListsByPerson({ personHash, types: [STICKER, NO_ACCESS] });
    return lists.filter(({ active }) => active);
  }
}
