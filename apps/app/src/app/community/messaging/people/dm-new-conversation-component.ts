import { Component, computed, inject, resource, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounceTime } from 'rxjs';
import { Permission } from '#domain/role';
import { SlAvatarComponent } from '#ui/avatar';
import { SlBtnComponent } from '#ui/button';
import { SlChipComponent } from '#ui/chip';
import { FormTextInputComponent } from '#ui/form';
import { SlIconComponent } from '#ui/icon';
import { SlLoadStatusComponent } from '#ui/load-status';
import { SlOverlayPrimaryComponent } from '#ui/overlay';
import { SlPersonMinimalComponent } from '#ui/person';
import { AuthInfoService, PermissionsService } from '#app/session';
import { PeopleFacade } from '#app/shared/people-data';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import type { Participant } from '../conversation-people-service.ts';
import { injectConversationStarter } from '../inject-conversation-starter.ts';
import { MessagingMessages } from '../messaging-messages.ts';

const TYPING_PAUSE = 250;

/** Chooses the people to write to, and opens the conversation with them. */
@Component({
  selector: 'sl-dm-new-conversation',
  imports: [
    FormTextInputComponent,
    SlAvatarComponent,
    SlBtnComponent,
    SlChipComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonMinimalComponent,
  ],
  templateUrl: './dm-new-conversation-component.html',
  styleUrls: ['./people-rows.css', './dm-new-conversation-component.css'],
})
export default class DmNewConversationComponent {
  private readonly field = viewChild.required(FormTextInputComponent);
  private readonly myHash = inject(AuthInfoService).authPersonHash;
  private readonly people = inject(PeopleFacade);
  private readonly permissions = inject(PermissionsService);
  protected readonly navigator = inject(ConversationNavigatorService);
  protected readonly starter = injectConversationStarter();

  protected readonly messages = MessagingMessages;
  protected readonly newPeopleToAdd = signal<readonly Participant[]>([]);
  protected readonly searchText = signal('');
  private readonly settledText = toSignal(
    toObservable(this.searchText).pipe(debounceTime(TYPING_PAUSE)),
  );
  protected readonly results = resource({
    params: () => [this.settledText()?.trim()].find(Boolean),
    loader: async ({ params }) =>
      (await this.people.makePeopleSearchRequest(params)).filter(
        ({ personHash, roleType }) => personHash !== this.myHash() && roleType !== 'KIOSK',
      ),
  });
  private readonly isStaff = computed(() =>
    this.permissions.hasPermission(Permission.DM_CAN_MESSAGE),
  );

  protected isDisabled({ dmEnabled }: Participant): boolean {
    return !dmEnabled && !this.isStaff();
  }

  protected isUserHashAdded(hash: string): boolean {
    return this.newPeopleToAdd().some(({ personHash }) => personHash === hash);
  }

  /** Adds the person, or removes them if they are chosen already. */
  protected toggle(person: Participant): void {
    const isAdded = this.isUserHashAdded(person.personHash);
    this.newPeopleToAdd.update(chosen =>
      isAdded ? chosen.filter(one => one.personHash !== person.personHash) : [...chosen, person],
    );
    if (!isAdded) this.searchText.set('');
    this.field().focus();
  }

  protected start(): void {
    void this.starter.open(this.newPeopleToAdd().map(({ personHash }) => personHash));
  }
}
