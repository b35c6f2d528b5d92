import { Service, inject } from '@angular/core';
import { type MembershipListRecord, MembershipListType } from '#domain/membership-list';
import { MembershipListService } from './membership-list-service.ts';

const { NO_ACCESS, STICKER } = MembershipListType;

/** A sticker is a list whose members wear its picture on their ID; "no access" is shown among them. */
@Service()
export class StickersService {
  private readonly lists = inject(MembershipListService);

  getStickersList(): Promise<MembershipListRecord[]> {
    return this.lists.getMembershipListByType([STICKER]);
  }

  getStickersAndNoAccessList(): Promise<MembershipListRecord[]> {
    return this.lists.getMembershipListByType([STICKER, NO_ACCESS]);
  }

  getStickersByPerson(personHash: string): Promise<MembershipListRecord[]> {
    return this.lists.getListsByPerson({ personHash, types: [STICKER, NO_ACCESS] });
  }
}
