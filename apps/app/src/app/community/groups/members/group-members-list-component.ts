/*
 * Derives two lists from the details of one group: the open requests to join, and everybody else
 * as a searchable, virtualised list. Data flows through computed signals from the `groupDetails`
 * input to `everybody`, then to `pendingMembers` or through the search to `rows`, so new details
 * or a new search text need no further calls. The component doesn't change the group itself:
 * accepting, declining and the member menu are outputs for the parent to handle.
 */
import {
  Component,
  type ElementRef,
  computed,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import {
  type GroupDetailsRecord,
  type GroupMembershipRank,
  resolveMyGroupStatusRank,
} from '#domain/group/group-record.ts';
import type { PersonViewMinimal } from '#generated/person';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlVirtualRowDirective } from '#ui/list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '#ui/list/inject-virtual-rows.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { optionFilter } from '#ui/select/option-filter.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { SlEllipsisComponent } from '#app/community/content/components/sl-ellipsis-component.ts';
import { menuPosition } from '#app/core/loading/menu-position.ts';
import { GroupMemberMessages } from '../groups-messages.ts';

/**
 * How long typing has to pause before the search starts, in milliseconds. A search among thousands
 * must not block typing.
 */
const SEARCH_PAUSE = 200;

export interface GroupMember {
  readonly person: PersonViewMinimal;
  /**
   * Undefined isn't 'PENDING', so a person whose rank can't be resolved is listed with the
   * members.
   */
  readonly rank: GroupMembershipRank | undefined;
}

/** The people of a group with a search. Requests to join come first, followed by the members. */
@Component({
  selector: 'sl-group-members-list',
  imports: [
    SlBtnComponent,
    SlEllipsisComponent,
    SlPersonListElement,
    SlNavsearchComponent,
    SlTagComponent,
    SlVirtualRowDirective,
  ],
  templateUrl: './group-members-list-component.html',
  styleUrl: './group-members-list-component.css',
})
export class GroupMembersListComponent {
  readonly groupDetails = input.required<GroupDetailsRecord>();
  /** The hash of the signed-in person. */
  readonly currentPersonHash = input.required<string>();
  readonly canUpdateMembers = input(false);

  readonly acceptMember = output<GroupMember>();
  readonly declineMember = output<GroupMember>();
  readonly memberMenu = output<{
    readonly member: GroupMember;
    readonly x: number;
    readonly y: number;
  }>();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');

  protected readonly messages = GroupMemberMessages;
  protected readonly searchPause = SEARCH_PAUSE;
  protected readonly memberSearchText = signal('');
  /**
   * Entries without a person are dropped, since the list needs a name and a hash. The rank is
   * resolved once here, so the code below can compare it with names such as 'PENDING'.
   */
  private readonly everybody = computed(() =>
    this.groupDetails().members.flatMap(({ person, rank }): GroupMember[] =>
      person ? [{ person, rank: resolveMyGroupStatusRank(rank) }] : [],
    ),
  );
  protected readonly pendingMembers = computed(() =>
    this.everybody().filter(({ rank }) => rank === 'PENDING'),
  );
  /**
   * Depends on the members but not on the search text, so typing reuses the built filter and only
   * `shown` runs again. Requests to join are left out, which keeps them visible during a search.
   */
  private readonly find = computed(() =>
    optionFilter(
      this.everybody()
        .filter(({ rank }) => rank !== 'PENDING')
        .map(member => ({ label: member.person.displayName, value: member })),
    ),
  );
  protected readonly shown = computed(() => this.find()(this.memberSearchText()));

  /**
   * The container is read inside a function because a required view child throws when it is read
   * before the view exists.
   */
  protected readonly rows = injectVirtualRows({
    entries: computed(() =>
      this.shown().map(({ value }) => ({ itemId: value.person.personHash, item: value })),
    ),
    estimatedSize: 56,
    bufferAmount: () => 5,
    container: () => this.container().nativeElement,
  });

  /**
   * Returns before `preventDefault` if there is no menu to offer, so the event keeps its default
   * action in the browser.
   */
  protected openMenu(event: MouseEvent, member: GroupMember): void {
    if (!this.canUpdateMembers() || member.rank === 'OWNER') return;
    event.preventDefault();
    this.memberMenu.emit({ member, ...menuPosition(event) });
  }
}
