import { Component, inject, input, resource } from '@angular/core';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { StickersService } from '#app/shared/membership-list/stickers-service.ts';
import { imageOf } from '#app/shared/membership-list/membership-list-row.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { StickersCardMessages, ProfileStickersMessages } from '../tools-dashboard-messages.ts';
import type { ToolsTile } from './tools-tile.ts';
import { ToolsTilesCardComponent } from './tools-tiles-card-component.ts';

/** The default picture, which the ID shows too if the school hasn't chosen one. */
const NO_ACCESS_IMAGE = 'assets/student-id/no-access.svg';

/** The stickers on a person's ID. Lists that deny access come first. */
@Component({
  selector: 'sl-tools-stickers',
  imports: [ToolsTilesCardComponent],
  template: '<sl-tools-tiles-card [source]="stickers" [texts]="texts" />',
})
export class ToolsStickersComponent {
  private readonly service = inject(StickersService);

  readonly personHash = input.required<string>();

  protected readonly texts = injectShownPerson().isProfile
    ? ProfileStickersMessages
    : StickersCardMessages;
  protected readonly stickers = resource({
    params: () => this.personHash() || undefined,
    loader: async ({ params }): Promise<readonly ToolsTile[]> => {
      const lists = await this.service.getStickersByPerson(params);
      const isDenied = (list: (typeof lists)[number]) =>
        list.listType === MembershipListType.NO_ACCESS;
      return [...lists.filter(isDenied), ...lists.filter(list => !isDenied(list))].map(list => ({
        name: list.name,
        image: imageOf(list) || (isDenied(list) ? NO_ACCESS_IMAGE : ''),
      }));
    },
  });
}
