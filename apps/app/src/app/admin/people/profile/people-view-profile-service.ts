/*
 * Loads the person named by the route's hash and flattens the reply for display. A change of the
 * route parameter passes through hash to the resource, which loads again, and from there to
 * person, path and breadcrumbs. The service isn't provided automatically: the profile's frame
 * provides it, and the tabs below inject that instance. A change to people refreshes the loaded
 * person.
 */
import { Service, computed, inject, resource } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { PersonMinimal } from '#domain/person/person-minimal.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import type { ManagedPerson } from '#generated/person_account';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import type { ShownPerson } from '#app/session/shown-person.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PeopleProfileMessages } from './people-profile-messages.ts';

/** The person whose profile is open, for its frame and all of its tabs. */
@Service({ autoProvided: false })
export class PeopleViewProfileService implements ShownPerson {
  private readonly people = inject(PeopleManagerService);
  /**
   * Route parameters are emitted on subscription, so requireSync holds and the signal has no
   * undefined phase before the first value.
   */
  private readonly params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
  /** Follows the route, because the frame stays when a link opens another profile. */
  readonly hash = computed(() => this.params().get('hash')!);
  /**
   * Has no leading slash. The frame adds one when it navigates by URL.
   */
  readonly path = computed(() => `people/profile/${this.hash()}`);
  readonly isProfile = true;
  /** The page from which the profile was opened, if that page has passed its URL. */
  private readonly origin = inject(Router).currentNavigation()?.extras.state?.['origin'] as
    { readonly title: string; readonly path: string } | undefined;

  readonly fetched = resource({
    params: this.hash,
    loader: async ({ params: hash }) => {
      // The call takes and returns a list. An empty one leaves person undefined, which the
      // conversion turns into an error, so the resource fails instead of holding an empty profile.
      const [person] = await this.people.readPeople([hash], true);
      return toProfilePerson(hash, person);
    },
  });
  /**
   * Reading value() of a failed resource throws, so hasValue() has to come first. Readers get
   * undefined both during the first load and after a failure.
   */
  readonly person = computed(() => (this.fetched.hasValue() ? this.fetched.value() : undefined));

  /**
   * The origin is read once, on creation, so the first breadcrumb stays the same when a link
   * inside the frame opens another profile.
   */
  readonly breadcrumbs = computed(() => [
    this.origin ?? { title: PeopleProfileMessages.PEOPLE, path: 'people' },
    { title: PeopleProfileMessages.PROFILE, path: this.path() },
  ]);

  constructor() {
    refreshOn(PEOPLE_CHANGED, this.fetched);
  }
}

export interface ProfilePerson extends PersonMinimal {
  readonly role: SorlaRoleType;
  /**
   * Empty if the reply has no identity or no address.
   */
  readonly email: string;
  readonly parentEmail: readonly string[];
  readonly archived: boolean;
}

/** Throws if there is no such person, or if this version doesn't know their role. */
function toProfilePerson(hash: string, person: ManagedPerson | undefined): ProfilePerson {
  if (!person) throw new Error('No such person');
  const role = toEnumValue(SorlaRoleType, person.accountRoleType);
  const { name, iconUrl, iconColor } = roleFromType(role);
  const { identity, account, filename } = person;
  // The defaults keep missing parts from appearing as "undefined". With only the last name "Ek",
  // the display name is " Ek" before trimming and "Ek" after it.
  const { firstName = '', lastName = '', studentId = '', emailAddress = '' } = identity ?? {};
  return {
    hash,
    role,
    badgeRoleName: name,
    badgeIconUrl: iconUrl,
    badgeIconColor: iconColor,
    firstName,
    lastName,
    displayName: `${firstName} ${lastName}`.trim(),
    studentId,
    email: emailAddress,
    avatarUrl: account?.profileImageUrl ?? '',
    grade: account?.grade ?? '',
    parentEmail: account?.parentEmail ?? [],
    archived: person.archived,
    filename,
  };
}
