import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import type { School } from '../school.ts';
import type { NamedPerson, SchoolPlan } from './school-plans.ts';

const TOWNS = [
  'Alder Creek',
  'Bayview',
  'Copper Hill',
  'Dunmore',
  'Elm Valley',
  'Foxglove',
  'Granite Falls',
  'Heron Lake',
  'Ironwood',
  'Juniper',
];
const KINDS = [
  ['Elementary School', ['3', '4', '5']],
  ['Middle School', ['6', '7', '8']],
  ['High School', ['9', '10', '11']],
] as const;
const CITIES = ['madison', 'portland', 'austin', 'denver', 'columbus', 'sacramento'];
const STATUSES = [SorlaStatus.ACTIVE, SorlaStatus.ACTIVE, SorlaStatus.TRIAL, SorlaStatus.INACTIVE];

const ALL = Object.values(ModuleToggleKey);
const MODULE_MIXES: readonly (readonly ModuleToggleKey[])[] = [
  ALL,
  ['studentIdEnabled', 'hallPassEnabled'],
  ['studentIdEnabled', 'communityEnabled', 'checkinEnabled', 'photoGalleryEnabled'],
  ['studentIdEnabled', 'hallPassEnabled', 'trackingEnabled', 'flexTimeEnabled'],
  ['communityEnabled', 'directMessagingEnabled', 'trackingEnabled'],
  ALL,
  [],
];

/** She manages the three schools of Alder Creek. */
export const DISTRICT_MANAGER_OF_THREE = {
  name: 'Dana Whitfield',
  hash: 'dana-whitfield',
  email: 'dana.whitfield@aldercreek.example',
  role: 'DISTRICT_MANAGER',
} satisfies NamedPerson;

/** Further Sorlas for the lists of the console. The last one has no people and no dates yet. */
export const SMALL_SORLAS = TOWNS.flatMap((town, townIndex) =>
  KINDS.map(([kind, grades], kindIndex) => {
    const index = townIndex * KINDS.length + kindIndex;
    const isEmpty = index === TOWNS.length * KINDS.length - 1;
    const plan: SchoolPlan = {
      name: `${town} ${kind}`,
      mailDomain: `${town.replace(' ', '').toLowerCase()}.example`,
      grades,
      people: isEmpty ? {} : { OWNER: 1, TEACHER: 9, STAFF: 3, STUDENT: 18 + ((index * 5) % 13) },
      unregistered: isEmpty ? 0 : index % 8,
      named: townIndex === 0 ? [DISTRICT_MANAGER_OF_THREE] : [],
    };
    return {
      plan,
      // Higher than the IDs of the demo schools, and lower than those of new schools.
      id: 50 + index,
      placeId: CITIES[townIndex % CITIES.length]!,
      districtId: (townIndex % 5) + 1,
      partnerId: index % 4,
      status: STATUSES[index % STATUSES.length]!,
      modules: MODULE_MIXES[index % MODULE_MIXES.length]!,
    };
  }),
);

export const smallSorlaOf = ({ id }: School) => SMALL_SORLAS.find(one => one.id === id);
