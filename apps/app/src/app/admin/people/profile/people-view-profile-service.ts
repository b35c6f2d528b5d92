import { Service, computed, inject, resource } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { SorlaRoleType } from '#domain/role';
import { roleFromType } from '#domain/role-catalogue';
import { toEnumValue } from '#domain/type';
import type { ManagedPerson } from '#generated/person_account';
import { refreshOn } from '#ui/stream-manager';
import { PEOPLE_CHANGED } from '#app/shared/people-data';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';

/** The person whose profile is open, for its frame and all of its tabs. */
@Service({ autoProvided: false })
export class PeopleViewProfileService {
  private readonly people = inject(PeopleManagerService);
  private readonly params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
  /** The frame stays when a link leads from one profile to another. */
  readonly hash = computed(() => this.params().get('hash')!);
  /** Where the profile was opened from, when that page has told. */
  private readonly origin = inject(Router).currentNavigation()?.extras.state?.['origin'] as
    { readonly title: string; readonly path: string } | undefined;

  readonly fetched = resource({
    params: this.hash,
    loader: async ({ params: hash }) => {
      const [person] = await this.people.readPeople([hash], true);
      return toProfilePerson(hash, person);
    },
  });
  readonly person = computed(() => (this.fetched.hasValue() ? this.fetched.value() : undefined));

  readonly breadcrumbs = computed(() => [
    this.origin ?? { title: PeopleProfileMessages.PEOPLE, path: 'people' },
    { title: PeopleProfileMessages.PROFILE, path: `people/profile/${this.hash()}` },
  ]);

  constructor() {
    refreshOn(PEOPLE_CHANGED, this.fetched);
  }
}

export type ProfilePerson = ReturnType<typeof toProfilePerson>;

/** Fails for nobody, and for roles that this version doesn't know. */
function toProfilePerson(hash: string, person: ManagedPerson | undefined) {
  if (!person) throw new Error('No such person');
  const roleType = toEnumValue(SorlaRoleType, person.accountRoleType);
  const { identity, account, filename } = person;
  return {
    hash,
    roleType,
    badgeRoleName: roleFromType(roleType).name,
    badgeIconUrl: roleFromType(roleType).iconUrl,
    firstName: identity?.firstName ?? '',
    lastName: identity?.lastName ?? '',
    studentId: identity?.studentId ?? '',
    email: identity?.emailAddress ?? '',
    profileImageUrl: account?.profileImageUrl ?? '',
    grade: account?.grade ?? '',
    parentEmail: account?.parentEmail ?? [],
    filename,
  };
}
