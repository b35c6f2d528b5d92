import { Component, inject, input, resource } from '@angular/core';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { GroupsService } from '#app/shared/group-data/groups-service.ts';
import { GroupMembershipRank, type GroupRecord } from '#domain/group/group-record.ts';
import { groupViewRoute } from '#domain/group/groups-route.ts';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { GroupsCardMessages, ProfileGroupsMessages } from '../tools-dashboard-messages.ts';
import type { ToolsTile } from './tools-tile.ts';
import { ToolsTilesCardComponent } from './tools-tiles-card-component.ts';

/** The ranks of people who belong to a group. Those who are still waiting to be accepted don't. */
const RANKS: readonly string[] = [GroupMembershipRank.MEMBER, GroupMembershipRank.OWNER];

const toTile = ({ hash, name, banner, bannerObject }: GroupRecord): ToolsTile => ({
  name,
  image: getImageUrl(bannerObject?.image ?? banner, 'cardbanner'),
  link: `/${groupViewRoute(hash).join('/')}`,
});

/** The groups that a person belongs to. */
@Component({
  selector: 'sl-tools-groups',
  imports: [ToolsTilesCardComponent],
  template: '<sl-tools-tiles-card [source]="groups" [texts]="texts" />',
})
export class ToolsGroupsComponent {
  private readonly service = inject(GroupsService);

  readonly personHash = input.required<string>();

  protected readonly texts = injectShownPerson().isProfile
    ? ProfileGroupsMessages
    : GroupsCardMessages;
  protected readonly groups = resource({
    params: () => this.personHash() || undefined,
    loader: async ({ params }): Promise<readonly ToolsTile[]> =>
      (await this.service.getPersonGroups(params))
        .filter(({ currentMemberRank }) => RANKS.includes(currentMemberRank))
        .map(toTile)
        .sort((a, b) => compareTexts(a.name, b.name)),
  });
}
