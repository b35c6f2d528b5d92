/*
 * Works out what the header of a group shows from the group, its optional details and the user's
 * rights. The group alone gives the banner, the join state and a first member count; once the
 * details arrive, they replace the count and supply the avatars. `openMemberList` is public
 * because the feed page calls it through a view child when a link asks for the list.
 */
import { Component, computed, inject, input } from '@angular/core';
import {
  type GroupDetailsRecord,
  type GroupRecord,
  isGroupMemberOrOwner,
  isMember,
  memberCount,
} from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { ImageUrlsPipe } from '#ui/asset/image-urls-pipe.ts';
import { SlAvatarClusterComponent } from '#ui/avatar/sl-avatar-cluster-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupChangesService } from '#app/shared/group-data/group-changes-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupJoinButtonComponent } from '../cards/group-join-button-component.ts';
import { GroupContextMenuService } from '../group-context-menu-service.ts';
import { GroupCardMessages, GroupMemberMessages } from '../groups-messages.ts';
import { GroupMemberListOverlayComponent } from '../members/group-member-list-overlay-component.ts';
import { GroupMembersService } from '../members/group-members-service.ts';

/**
 * The highest number of avatars drawn. A smaller group shows all its people.
 */
const CLUSTER_SIZE = 4;

/**
 * The banner, name and members of a group. Projected content with the class "group-name-suffix"
 * stands beside the name.
 */
@Component({
  selector: 'sl-group-details',
  imports: [
    GroupJoinButtonComponent,
    ImageUrlsPipe,
    SlAvatarClusterComponent,
    SlBtnComponent,
    SlImageComponent,
  ],
  templateUrl: './group-details-component.html',
  styleUrl: './group-details-component.css',
})
export class GroupDetailsComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly overlays = inject(ModalOverlayService);
  private readonly permissions = inject(PermissionsService);
  protected readonly changes = inject(GroupChangesService);
  protected readonly members = inject(GroupMembersService);
  protected readonly menu = inject(GroupContextMenuService);

  readonly group = input.required<GroupRecord>();
  readonly groupDetails = input<GroupDetailsRecord>();

  protected readonly messages = GroupMemberMessages;
  protected readonly cardMessages = GroupCardMessages;
  /**
   * `??` falls through only on null or undefined, so an empty `banner` would still win over the
   * image of `bannerObject`.
   */
  protected readonly banner = computed(
    () => this.group().banner ?? this.group().bannerObject?.image,
  );
  protected readonly parentGroup = computed(() =>
    this.groups.getGroup(this.group().parentGroupHash),
  );
  /**
   * A group that isn't private is open to everybody. For a private one, the role comes from the
   * permissions service and not from the group, so a MANAGER passes without being a member.
   */
  protected readonly allowedToView = computed(() => {
    const role = this.permissions.sorlaRoleType();
    return (
      !this.group().isPrivate || role === 'MANAGER' || role === 'OWNER' || isMember(this.group())
    );
  });
  /**
   * Wider than `allowedToView`: the permission alone also shows the pictures of a private group to
   * somebody who isn't a member.
   */
  protected readonly showsPictures = computed(
    () => this.allowedToView() || this.permissions.hasPermission(Permission.CONTENT_GROUP_VIEWALL),
  );
  protected readonly canEditMembers = computed(() =>
    this.groups.may('manageMembers', this.group()),
  );
  protected readonly canJoin = computed(() => !isMember(this.group()));
  /**
   * Falls back to the number stored with the group, so there is a count before the details have
   * loaded.
   */
  protected readonly membersCount = computed(() =>
    this.groupDetails() ? memberCount(this.groupDetails()) : this.group().memberCount,
  );
  /** Some random members. They change only when the list changes. */
  protected readonly memberAvatarItems = computed(() => {
    // `flatMap` creates a new array, so the `splice` calls below don't remove anybody from the
    // members in the group's details.
    const people = (this.groupDetails()?.members ?? []).flatMap(({ person, rank }) =>
      person && isGroupMemberOrOwner(rank) ? person : [],
    );
    // Draws without repeats, since each `splice` takes the person out before the next draw. With
    // 10 people, the indexes are drawn from 10, 9, 8 and then 7 entries; a random value of 0.5
    // picks index 5 in the first round. With 2 people there are two rounds and both are shown. The
    // number of rounds is fixed before the list starts to shrink.
    const drawn = Array.from({ length: Math.min(CLUSTER_SIZE, people.length) }, () =>
      people.splice(Math.floor(Math.random() * people.length), 1),
    );
    // Each `splice` returns an array with one person, so the result has to be flattened first.
    return drawn.flat().map(one => ({ src: one.profileImageUrl, name: one.displayName }));
  });

  openMemberList(): void {
    const data = { groupHash: this.group().hash };
    this.overlays.open(GroupMemberListOverlayComponent, { data });
  }
}
