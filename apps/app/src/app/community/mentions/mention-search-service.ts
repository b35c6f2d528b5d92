/*
 * Looks up what a mention can point to, either by typed text or by the hash of an existing
 * mention. People and groups come from their facades, events from the sources that the content
 * kinds offer, and all three are converted to Mentionable so that they can be ranked and shown
 * together.
 */
import { Injector, Service, inject } from '@angular/core';
import type { GroupRecord } from '#domain/group/group-record.ts';
import type { PeopleCollectionPersonDetails } from '#generated/people_collection';
import { fuzzySearch } from '#domain/fuzzy-search/fuzzy-search.ts';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { CONTENT_KINDS, type MentionSource } from '#app/community/content/content-kind.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import type { Mentionable } from './mention.ts';

/**
 * Used only when no options are passed. An options object replaces it as a whole, so {
 * searchGroups: true } searches neither people nor events.
 */
const ALL_KINDS = { searchPeople: true, searchGroups: true, searchEvents: true };

/**
 * Finds people, groups and events for mentions. People are searched by the backend, since a school
 * can have thousands.
 */
@Service()
export class MentionSearchService {
  private readonly groups = inject(GroupsFacade);
  private readonly injector = inject(Injector);
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly people = inject(PeopleFacade);

  /** Returns the best match first. The options limit the search to some kinds. */
  async findMentionables(
    text: string,
    { searchPeople, searchGroups, searchEvents }: Partial<typeof ALL_KINDS> = ALL_KINDS,
  ): Promise<Mentionable[]> {
    // Empty text, as right after typing "@", gives no results and sends no request.
    if (!text) return [];
    // The searches run at the same time. If one of them fails, the whole search is rejected, even
    // if the others have results.
    const [people, groups, events] = await Promise.all([
      searchPeople ? this.people.makePeopleSearchRequest(text) : [],
      searchGroups ? this.groups.whenLoaded() : [],
      searchEvents ? this.askSources(source => source.findMentions(text)) : [],
    ]);
    const candidates = [
      ...people.map(fromPerson),
      ...groups.map(fromGroup),
      ...events.flat().map(({ hash, name }) => fromEvent(hash, name)),
    ];
    // Ranks the three kinds together by display name. Without this, people would come first
    // however well a group matched.
    return fuzzySearch(candidates, ({ displayName }) => displayName, text);
  }

  /**
   * If several items have the same hash, a group has priority over a person, and a person over an
   * event.
   */
  async getMentionable(hash: string): Promise<Mentionable | undefined> {
    // The lookups run one after the other, so a group's hash causes no request for people or
    // events.
    const group = (await this.groups.whenLoaded()).find(one => one.hash === hash);
    if (group) return fromGroup(group);
    const [person] = await this.people.getPeopleDetails([hash]);
    if (person) return fromPerson(person);
    // All sources are asked, and the first non-empty name counts, in the order of the content
    // kinds.
    const name = (await this.askSources(source => source.getMentionName(hash))).find(Boolean);
    return name ? fromEvent(hash, name) : undefined;
  }

  private askSources<T>(ask: (source: MentionSource) => Promise<T>): Promise<T[]> {
    // Kinds without a mention source add an empty array, which flatMap removes.
    const loaders = this.kinds().flatMap(({ loadMentionSource }) => loadMentionSource ?? []);
    // Each loader resolves to the token of its source, which is then taken from the injector, so a
    // source is loaded only when it is first asked.
    return Promise.all(loaders.map(async load => ask(this.injector.get(await load()))));
  }
}

const fromPerson = (person: PeopleCollectionPersonDetails): Mentionable => ({
  type: 'person',
  hash: person.personHash,
  displayName: person.displayName,
  imageUrl: person.profileImageUrl,
  badgeIconColor: person.badgeIconColor,
});

const fromGroup = ({ hash, name, banner }: GroupRecord): Mentionable => ({
  type: 'group',
  hash,
  displayName: name,
  imageUrl: getImageUrl(banner, 'cardbanner'),
});

const fromEvent = (hash: string, displayName: string): Mentionable => ({
  type: 'event',
  hash,
  displayName,
});
