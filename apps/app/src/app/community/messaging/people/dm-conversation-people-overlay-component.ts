import { Component, inject } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar';
import { SlLoadStatusComponent } from '#ui/load-status';
import { SlOverlayPrimaryComponent } from '#ui/overlay';
import { SlPersonMinimalComponent } from '#ui/person';
import { SlTagComponent } from '#ui/tag';
import { AuthInfoService } from '#app/session';
import type { OverlayContent } from '#app/shell/overlay';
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
            <sl-avatar [src]="person.profileImageUrl" [color]="person.badgeIconColor" />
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
  protected readonly open = inject(OpenConversationService);
  protected readonly myHash = inject(AuthInfoService).authPersonHash;
  protected readonly messages = MessagingMessages;

  onOverlayClose(): Promise<boolean> {
    return this.navigator.navigateByConversationId(this.open.id());
  }
}
