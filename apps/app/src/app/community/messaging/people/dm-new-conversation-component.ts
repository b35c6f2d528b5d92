/*
 * Lets the user search for people, collect them and start a conversation with their hashes. Typed
 * text passes through a debounced copy into the results resource, which queries the people facade
 * and filters the answer. The chosen people are held apart from the results, so a new search
 * doesn't lose them.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, resource, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounceTime } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import type { Participant } from '../conversation-people-service.ts';
import { injectConversationStarter } from '../inject-conversation-starter.ts';
import { MessagingMessages } from '../messaging-messages.ts';

/**
 * In milliseconds. Keys pressed 100 ms apart cause a single search, 250 ms after the last one.
 */
const TYPING_PAUSE = 250;
/** One or two people are quickly found again. */
const MANY_PEOPLE = 3;

/** Chooses the people to write to, and opens the conversation with them. */
@Component({
  selector: 'sl-dm-new-conversation',
  imports: [
    DecimalPipe,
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
  /**
   * Reading a required view query before the template exists throws, so use it in event handlers
   * and not in the constructor.
   */
  private readonly field = viewChild.required(FormTextInputComponent);
  private readonly myHash = inject(AuthInfoService).authPersonHash;
  private readonly people = inject(PeopleFacade);
  private readonly permissions = inject(PermissionsService);
  protected readonly navigator = inject(ConversationNavigatorService);
  protected readonly starter = injectConversationStarter();

  protected readonly messages = MessagingMessages;
  /**
   * Changes must put a new array here, because the signal doesn't notify its readers if the same
   * array is mutated.
   */
  protected readonly newPeopleToAdd = signal<readonly Participant[]>([]);
  /**
   * False with two chosen people and true with three, but false again while the conversation is
   * being started, although the people are still chosen.
   */
  protected readonly isChanged = computed(
    () => this.newPeopleToAdd().length >= MANY_PEOPLE && !this.starter.isStarting(),
  );
  protected readonly searchText = signal('');
  /**
   * Undefined until the first debounced value arrives, which the search below treats like empty
   * text.
   */
  private readonly settledText = toSignal(
    toObservable(this.searchText).pipe(debounceTime(TYPING_PAUSE)),
  );
  protected readonly results = resource({
    // Blank text becomes undefined, which keeps the resource idle, so no request is made for it.
    params: () => this.settledText()?.trim() || undefined,
    // Leaves out the user and kiosk accounts. If the text changes during a request, the resource
    // ignores the old answer, so a slow one can't replace newer results.
    loader: async ({ params }) =>
      (await this.people.makePeopleSearchRequest(params)).filter(
        ({ personHash, roleType }) => personHash !== this.myHash() && roleType !== 'KIOSK',
      ),
  });
  private readonly isStaff = computed(() =>
    this.permissions.hasPermission(Permission.DM_CAN_MESSAGE),
  );

  /**
   * Someone with direct messages turned off can still be chosen by a user who has the
   * DM_CAN_MESSAGE permission.
   */
  protected isDisabled({ dmEnabled }: Participant): boolean {
    return !dmEnabled && !this.isStaff();
  }

  protected isUserHashAdded(hash: string): boolean {
    return this.newPeopleToAdd().some(({ personHash }) => personHash === hash);
  }

  /** Adds the person, or removes them if they are already chosen. */
  protected toggle(person: Participant): void {
    // Read before the update, since the clearing of the search text below also depends on the
    // earlier state.
    const isAdded = this.isUserHashAdded(person.personHash);
    this.newPeopleToAdd.update(chosen =>
      isAdded ? chosen.filter(one => one.personHash !== person.personHash) : [...chosen, person],
    );
    // After a removal, the text and its results stay.
    if (!isAdded) this.searchText.set('');
    this.field().focus();
  }

  protected start(): void {
    void this.starter.open(this.newPeopleToAdd().map(({ personHash }) => personHash));
  }
}
