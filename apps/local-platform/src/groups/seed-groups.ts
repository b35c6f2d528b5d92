import { GroupRoleConstants } from '#domain/group/group-constants.ts';
import { roles } from '../roles/roles.ts';
import type { School } from '../school.ts';
import { assets } from '../file-upload/assets.ts';
import { seedFile } from '../files/seed-files.ts';
import { drawGarden } from '../home/seed-pictures.ts';
import { createRandom } from '../seed/create-random.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import { GroupCategory } from './categories.ts';
import { type GroupPlan, MAPLE_RIDGE, PER_SCHOOL } from './group-plans.ts';
import { type SchoolGroup, newGroup } from './school-group.ts';

const STAFF_ROLES = [
  GroupRoleConstants.GROUP_OWNER,
  'OWNER',
  'MANAGER',
  'TEACHER',
  'STAFF',
  'DISTRICT_MANAGER',
];

function bannerOf(school: School, { banner, upload }: GroupPlan): SchoolGroup['banner'] {
  if (upload) {
    const path = `local-platform/assets/group-${upload}.svg`;
    const bytes = new TextEncoder().encode(drawGarden(9));
    assets(school).set(path, { type: 'image/svg+xml', bytes });
    return { case: 'bannerAsset', value: path };
  }
  return banner ? { case: 'bannerHash', value: `event-${banner}` } : { case: undefined };
}

const toHash = (name: string) => name.toLowerCase().replaceAll(' ', '-');
const toName = (hash: string) =>
  hash.replaceAll('-', ' ').replace(/\b\w/g, letter => letter.toUpperCase());

export function seedGroups(school: School): SchoolGroup[] {
  if (school.isNew) return [];
  const plan = SCHOOL_PLANS[school.region.country].find(({ name }) => name === school.seededName);
  const random = createRandom(`groups of ${school.seededName}`);
  const people = [...school.people.values()];
  const named = new Set(plan?.named.map(({ name }) => name));
  const everyRole = roles(school)
    .filter(({ commentPermittable }) => commentPermittable)
    .map(({ type }) => type);

  function seed({ others: [count, role] = [18, 'STUDENT'], ...group }: GroupPlan, parent = '') {
    // Tests depend on the groups of the named people, so they aren't added at random.
    const pool = people.filter(
      ({ firstName, lastName, parentGroup }) =>
        !named.has(`${firstName} ${lastName}`) && (!parent || parentGroup?.includes(parent)),
    );
    const pick = (wanted: string) => random.pick(pool.filter(one => one.role === wanted)).hash;
    const ownerHash = group.owner ?? pick('TEACHER');
    return newGroup({
      hash: [parent, toHash(group.name)].filter(Boolean).join('-'),
      name: [toName(parent), group.name].join(' ').trim(),
      description: group.description,
      isPrivate: group.isPrivate ?? false,
      parentGroupHash: parent,
      categoryId: GroupCategory[group.category],
      allowedRoleTypes: [...new Set([...STAFF_ROLES, ...(group.onlyStaffPosts ? [] : everyRole)])],
      allowedCommentingRoleTypes: [...everyRole],
      ownerHash,
      banner: bannerOf(school, group),
      files: (group.files ?? []).map((name, index) =>
        seedFile(school, `${toHash(group.name)}-${index}`, [name, ownerHash, 2 + index * 9, name]),
      ),
      members: new Set([
        ...(group.members ?? []),
        ...Array.from({ length: count }, () => pick(role)),
      ]),
      pending: new Set(group.pending),
    });
  }

  if (plan === SCHOOL_PLANS.USA[0]) return MAPLE_RIDGE.map(group => seed(group));
  return (plan?.parentGroups ?? []).flatMap((hash, index) => [
    newGroup({
      hash,
      // People who want to join the middle school need the owner's approval.
      isPrivate: index === 1,
      banner: {
        case: 'bannerHash',
        value: ['event-sun', 'event-books', 'event-graduation-cap'][index] ?? '',
      },
      name: toName(hash),
      isParent: true,
      categoryId: GroupCategory.Community,
      allowedRoleTypes: [...STAFF_ROLES, 'SCHOOL_MANAGER'],
      allowedCommentingRoleTypes: [...everyRole],
      ownerHash: people.find(one => one.role === 'TEACHER' && one.parentGroup?.includes(hash))!
        .hash,
    }),
    ...PER_SCHOOL.map(group => seed(group, hash)),
  ]);
}
