import { Service, inject, signal } from '@angular/core';
import { Code } from '@connectrpc/connect';
import { firstValueFrom, from, mergeMap, toArray } from 'rxjs';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { FlexTimeRegistrationService } from '#app/school/flex-time/flex-time-registration-service.ts';
import { MembershipListService } from '#app/shared/membership-list/membership-list-service.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { isFlexList } from './my-class-preferences.ts';
import type { MyClassActivity, MyClassList, MyClassStudent } from './my-class-types.ts';

type Names = Omit<MyClassStudent, 'personHash' | 'listTypeOrigin' | 'flexTimeActivity'>;

/** The students of user lists, classes, homerooms and today's activities. */
@Service({ autoProvided: false })
export class MyClassListMembersService {
  private readonly cache = inject(CacheService);
  private readonly lists = inject(MembershipListService);
  private readonly registrations = inject(FlexTimeRegistrationService);

  private readonly members = this.cache.create(
    CacheKey.MY_CLASS_LIST_MEMBERS,
    (id: number) => this.lists.getMembersOfList(id),
    { ttl: 60 },
  );
  private readonly fetchRegistrants = (id: number, checkinReasonId: number) =>
    this.registrations.fetchRegisteredPeople(id, { checkinReasonId });
  private readonly registrants = this.cache.create(
    CacheKey.MY_CLASS_FLEX_LIST_MEMBERS,
    this.fetchRegistrants,
    { ttl: 15 },
  );
  /**
   * Separate, because a teacher who chooses one of these activities needs its current students. Expires
   * before My Class loads it again.
   */
  private readonly registrantsOfPeriod = this.cache.create(
    CacheKey.MY_CLASS_PERIOD_REGISTRATIONS,
    this.fetchRegistrants,
    { ttl: 4 },
  );

  /** The lists that turned out to be deleted or private when they were last loaded. */
  readonly goneLists = signal<readonly MyClassList[]>([]);

  /**
   * A student on several lists appears once. If one of the lists is an activity, the entry with the
   * registration is used.
   */
  async fetchMembersForLists(lists: readonly MyClassList[]): Promise<MyClassStudent[]> {
    const ordered = [...lists].sort((a, b) => Number(isFlexList(b)) - Number(isFlexList(a)));
    const found = await Promise.all(
      ordered.map(list =>
        (isFlexList(list) ? this.registrantsOf(list) : this.membersOf(list)).catch(undefinedIfGone),
      ),
    );
    this.goneLists.set(ordered.filter((_, index) => !found[index]));
    const students = new Map<string, MyClassStudent>();
    for (const student of found.flatMap(one => one ?? [])) {
      if (!students.has(student.personHash)) students.set(student.personHash, student);
    }
    return [...students.values()];
  }

  /** Returns the activity of each student who is registered for one of these, by person hash. */
  async findActivities(
    instances: readonly FlexTimeActivityInstance[],
  ): Promise<ReadonlyMap<string, FlexTimeActivityInstance>> {
    const find = async (instance: FlexTimeActivityInstance) => {
      const { id, checkinReasonId } = instance;
      const people = await this.registrantsOfPeriod.get(id, checkinReasonId).catch(undefinedIfGone);
      return (people ?? []).map(({ personHash }) => [personHash, instance] as const);
    };
    // A period can have dozens of activities. A browser opens six connections to a host, so more calls
    // at once would only hold up what the teacher does meanwhile.
    const found = from(instances).pipe(mergeMap(find, 6), toArray());
    return new Map((await firstValueFrom(found)).flat());
  }

  /** Loads the students of these lists past their cache. */
  async refresh(lists: readonly MyClassList[]): Promise<void> {
    await Promise.all(lists.map(list => this.refreshList(list)));
  }

  private async refreshList(list: MyClassList): Promise<void> {
    const { value: id, data } = list;
    const reasonId = isFlexList(list) && (data as MyClassActivity).checkinReasonId;
    try {
      await (reasonId === false
        ? this.members.revalidate(id)
        : this.registrants.revalidate(id, reasonId));
    } catch (error) {
      undefinedIfGone(error);
      // The cache would go on showing the students of a list that was deleted or made private.
      if (reasonId === false) this.members.clear(id);
      else this.registrants.clear(id, reasonId);
    }
  }

  private async membersOf({ value }: MyClassList): Promise<MyClassStudent[]> {
    return (await this.members.get(value)).map(person => ({
      ...namesOf(person),
      personHash: person.personHash,
      listTypeOrigin: 'userlist',
    }));
  }

  private async registrantsOf({ value, data }: MyClassList): Promise<MyClassStudent[]> {
    const instance = data as MyClassActivity;
    const registrants = await this.registrants.get(value, instance.checkinReasonId);
    return registrants
      .filter(({ archived }) => !archived)
      .map(person => ({
        ...namesOf(person),
        personHash: person.personHash,
        listTypeOrigin: 'flextime',
        flexTimeActivity: {
          instance,
          status: person.checkInStatus,
          checkedInAt: person.checkedInAt,
        },
      }));
  }
}

/** How backends refuse a list that was deleted or made private. */
const GONE: readonly Code[] = [
  Code.NotFound,
  Code.PermissionDenied,
  Code.InvalidArgument,
  Code.FailedPrecondition,
];

/** Such a list must not hide the students of the others. */
function undefinedIfGone(error: unknown): undefined {
  if (error instanceof GrpcError && GONE.includes(error.code)) return undefined;
  throw error;
}

const namesOf = ({ firstName, lastName, profileImageUrl, studentId, filename }: Names): Names => ({
  firstName,
  lastName,
  profileImageUrl,
  studentId,
  filename,
});
