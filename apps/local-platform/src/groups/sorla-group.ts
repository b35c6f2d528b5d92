import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import type { GroupInputs } from '#generated/group';
import { SorlaGroup } from '#generated/services/sorla_group';
import { callerOf } from '../caller.ts';
import { contentKind } from '../content/content-kind.ts';
import { contentReleased, contentStore, place, save } from '../content/content-store.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { bannerOf } from '../libraries/banners.ts';
import { ownSchools, visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import { groupCategories } from './categories.ts';
import { deleteGroup } from './delete-group.ts';
import { groupDetailsView, groupListView, groupView } from './group-views.ts';
import { hasGroupRight, requireGroup } from './group-access.ts';
import { groups, handOver, rankOf } from './groups.ts';
import { admitWaiting } from './join-request-notice.ts';
import { type SchoolGroup, newGroup } from './school-group.ts';

interface GroupSettings {
  readonly groupHash: string;
  readonly isNew: boolean;
  readonly inputs: GroupInputs;
  isApplied?: boolean;
  /** Whether later settings of the group have been applied. */
  isReplaced?: boolean;
}

/** New settings of a group are moderated like content, and apply when they pass. */
const groupSettingsKind = contentKind<GroupSettings>({
  typeString: 'group',
  text: ({ inputs }) => `${inputs.name}\n${inputs.description}`,
  pictures: ({ inputs: { banner } }) => (banner.case === 'bannerAsset' ? [banner.value] : []),
  isVisibleTo: (actor, { content }) =>
    content.authorHash === actor.person.hash || actor.has(Permission.CONTENT_REPORTS_MANAGE),
  // Blocked settings may be published much later, when their author doesn't own the group any more.
  isReplaced(school, { content: { authorHash, data } }) {
    const author = school.people.get(authorHash);
    if (!author || data.isReplaced) return true;
    if (data.isNew) return data.isApplied ?? false;
    const group = groups(school).get(data.groupHash);
    return !group || !hasGroupRight(actorOf(school, author), group, 'edit');
  },
});

contentReleased.on((school, { content }) => {
  if (!groupSettingsKind.is(content) || content.data.isApplied) return;
  content.data.isApplied = true;
  const { groupHash: hash, isNew, inputs } = content.data;
  const { $typeName, $unknown, private: isPrivate, ownerPersonHash, ...fields } = inputs;
  if (isNew) groups(school).set(hash, newGroup({ hash, name: '', ownerHash: content.authorHash }));
  const group = groups(school).get(hash)!;
  Object.assign(group, fields, { isPrivate });
  if (!isNew && school.people.has(ownerPersonHash)) handOver(school, group, ownerPersonHash);
  if (!isPrivate) admitWaiting(school, group);
  for (const earlier of contentStore(school).contents.values()) {
    if (earlier === content) break;
    if (groupSettingsKind.is(earlier) && earlier.data.groupHash === hash) {
      earlier.data.isReplaced = true;
    }
  }
});

const invalid = (message: string) => new ConnectError(message, Code.InvalidArgument);

function saveGroup(actor: SchoolActor, inputs: GroupInputs | undefined, before?: SchoolGroup) {
  const { school, person } = actor;
  if (!inputs?.name.trim()) throw invalid('A group needs a name');
  const { categoryId, banner, parentGroupHash, ownerPersonHash } = inputs;
  if (!groupCategories.some(({ id }) => id === categoryId)) throw invalid('No such category');
  if (banner.case === 'bannerAsset') imageInfoOf(school, banner.value);
  if (banner.case === 'bannerHash' && !bannerOf(school, banner.value))
    throw invalid('No such banner');
  if (parentGroupHash && parentGroupHash !== before?.parentGroupHash) {
    if (before?.isParent || !groups(school).get(parentGroupHash)?.isParent) {
      throw invalid('No such school');
    }
    requireRight(ownSchools(school, person)?.includes(parentGroupHash) ?? true);
  }
  if (before && ownerPersonHash && ownerPersonHash !== before.ownerHash) {
    const owner = school.people.get(ownerPersonHash);
    if (!owner || rankOf(before, owner) !== 'MEMBER') throw invalid('The owner must be a member');
  }

  const groupHash = before?.hash ?? randomUUID();
  const content = save(school, groupSettingsKind, person, { groupHash, isNew: !before, inputs });
  const { placement, verdict } = place(school, content, { type: 'sorla' });
  const group = groups(school).get(groupHash);
  return {
    ...(group && {
      group: groupView(school, group, person),
      groupDetails: groupDetailsView(actor, group),
    }),
    ...verdict,
    contentContextHash: placement.contextHash,
  };
}

const access = {
  getSorlaGroups: 'signed in',
  getDetails: 'signed in',
  getPersonGroups: 'signed in',
  create: [Permission.CONTENT_GROUP_CREATE],
  update: 'signed in',
  deleteGroup: 'signed in',
} as const;

export const sorlaGroup = platformService(SorlaGroup, access, school => ({
  getSorlaGroups: (_, context) => groupListView(school, callerOf(context)),

  getDetails({ sorlaGroupHash }, context) {
    const actor = actorOf(school, callerOf(context));
    return { groupDetails: groupDetailsView(actor, requireGroup(actor, sorlaGroupHash)) };
  },

  getPersonGroups({ personHash }, context) {
    const actor = actorOf(school, callerOf(context));
    const isSelf = personHash === actor.person.hash;
    requireRight(isSelf || actor.has(Permission.VIEW_PROFILE));
    const person = visiblePerson(school, actor.person, personHash);
    if (!person) throw new ConnectError('No such person', Code.NotFound);
    const theirs = [...groups(school).values()].filter(group => {
      const rank = rankOf(group, person);
      const needed = rank === 'PENDING' ? 'manageMembers' : 'seeMembers';
      return rank && (isSelf || hasGroupRight(actor, group, needed));
    });
    return { group: theirs.map(group => groupView(school, group, person)) };
  },

  create: ({ inputs }, context) => saveGroup(actorOf(school, callerOf(context)), inputs),

  update({ sorlaGroupHash, inputs }, context) {
    const actor = actorOf(school, callerOf(context));
    return saveGroup(actor, inputs, requireGroup(actor, sorlaGroupHash, 'edit'));
  },

  deleteGroup({ sorlaGroupHash }, context) {
    const group = requireGroup(actorOf(school, callerOf(context)), sorlaGroupHash, 'delete');
    const isInUse =
      [...groups(school).values()].some(one => one.parentGroupHash === group.hash) ||
      [...school.people.values()].some(one => one.parentGroup?.includes(group.hash));
    if (isInUse) {
      throw new ConnectError('The school still has people or groups', Code.FailedPrecondition);
    }
    deleteGroup(school, group.hash, callerOf(context));
    return {};
  },
}));
