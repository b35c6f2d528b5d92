/*
 * Shows the participants of one conversation as rows in an overlay and tags the row of the
 * signed-in user. The conversation's ID, load status and participants come from an
 * OpenConversationService that the component provides itself. When the overlay closes, the same
 * service supplies the ID for navigating back.
 */
import { Component, inject } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import { OpenConversationService } from '../conversation/open-conversation-service.ts';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';

/** The members of a conversation. Closing it returns to the conversation. */
@Component({
  selector: 'sl-dm-conversation-people-overlay',
  imports: [
    SlAvatarComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonMinimalComponent,
    SlTagComponent,
  ],
  providers: [OpenConversationService],
  template: `
    <sl-overlay-primary size="medium" [overlayTitle]="messages.PEOPLE">
      <sl-load-status [source]="open.status" [failed]="messages.PEOPLE_FAILED" />
      <ul>
        @for (person of open.participants(); track person.personHash) {
          <li class="person">
            <sl-avatar
              [src]="person.profileImageUrl"
              [name]="person.displayName"
              [color]="person.badgeIconColor"
            />
            <sl-person-minimal [person]="person" />
            @if (person.personHash === myHash()) {
              <sl-tag size="small">{{ messages.YOU }}</sl-tag>
            }
          </li>
        }
      </ul>
    </sl-overlay-primary>
  `,
  styleUrl: './people-rows.css',
})
export default class DmConversationPeopleOverlayComponent implements OverlayContent {
  private readonly navigator = inject(ConversationNavigatorService);
  /**
   * Comes from the providers above, so each overlay gets its own instance, which is destroyed with
   * it.
   */
  protected readonly open = inject(OpenConversationService);
  /**
   * Holds the getter and not its value. The template calls it for each row and shows the tag where
   * the two hashes are equal.
   */
  protected readonly myHash = inject(AuthInfoService).authPersonHash;
  protected readonly messages = MessagingMessages;

  /**
   * Reads the ID at the moment of closing and returns the navigator's promise, so the caller can
   * wait for the navigation.
   */
  onOverlayClose(): Promise<boolean> {
    return this.navigator.navigateByConversationId(this.open.id());
  }
}
