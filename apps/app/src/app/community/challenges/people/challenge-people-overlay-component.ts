/*
 * Loads the people of one challenge and lists them, with tags for the current user and the owner.
 * A single resource combines two requests, the content for its author and the invites for the
 * others, and runs again when the route passes another hash. The template draws the list only once
 * the resource has a value, and the status element above it is given the same resource and the
 * text for a failure.
 */
import { Component, inject, input, resource } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ChallengeInvitesService } from '#app/community/challenge-data/challenge-invites-service.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

/** Shows the author of a challenge and the people who were invited. */
@Component({
  selector: 'sl-challenge-people-overlay',
  imports: [
    SlAvatarComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonMinimalComponent,
    SlTagComponent,
  ],
  template: `
    <sl-overlay-primary size="small" [overlayTitle]="messages.PEOPLE">
      <sl-load-status [source]="people" [failed]="messages.PEOPLE_FAILED" />
      @if (people.hasValue()) {
        <ul>
          @for (person of people.value().all; track person.personHash) {
            <li>
              <sl-avatar
                [src]="person.profileImageUrl"
                [name]="person.displayName"
                [color]="person.badgeIconColor"
              />
              <sl-person-minimal [person]="person" />
              @if (person.personHash === currentUserHash()) {
                <sl-tag>{{ messages.YOU }}</sl-tag>
              }
              @if (person.personHash === people.value().ownerHash) {
                <sl-tag color="green">{{ messages.OWNER }}</sl-tag>
              }
            </li>
          }
        </ul>
      }
    </sl-overlay-primary>
  `,
  styles: `
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      --sl-avatar-size: 2.5rem;
      display: flex;
      align-items: center;
      gap: 0.75rem;
      min-height: 3.5rem;
    }
    sl-person-minimal {
      flex: 1;
      min-width: 0;
    }
  `,
})
export default class ChallengePeopleOverlayComponent {
  private readonly contents = inject(ContentDataCacheService);
  private readonly invites = inject(ChallengeInvitesService);

  /** The challenge's context hash. Set by the route. */
  readonly hash = input.required<string>();

  protected readonly messages = ChallengesMessages;
  /**
   * Called in the template and not in the loader, so it affects only the tag and never starts a
   * new request.
   */
  protected readonly currentUserHash = inject(AuthInfoService).authPersonHash;
  protected readonly people = resource({
    params: this.hash,
    loader: async ({ params: contextHash }) => {
      // Both requests run at the same time. If either one rejects, the whole resource fails, so
      // the list is never shown with only half of its data.
      const [content, invited] = await Promise.all([
        this.contents.getData({ contextHash }),
        this.invites.fetchChallengeInvites(contextHash),
      ]);
      const view = content?.view;
      // Only this kind of view is read for an author. For missing content or another kind, `owner`
      // is undefined, and the list then consists of the invited people without an owner tag.
      const owner = view?.case === 'longChallengeCard' ? view.value.authorPersonView : undefined;
      // An invite without a person adds an empty array, which `flatMap` drops, so the list has no
      // gaps.
      const others = invited.flatMap(({ authorPersonView }) => authorPersonView?.personInfo ?? []);
      // The owner comes first and is taken out of the invited people. With owner A and invites for
      // B, A and C, the result is A, B, C. A second A would also repeat the key by which the
      // template tracks its rows.
      return {
        ownerHash: owner?.personHash,
        all: [
          ...(owner ? [owner] : []),
          ...others.filter(({ personHash }) => personHash !== owner?.personHash),
        ],
      };
    },
  });
}
