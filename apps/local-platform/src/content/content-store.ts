import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { endOfDay } from 'date-fns/endOfDay';
import { isSameSecond } from 'date-fns/isSameSecond';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { clock } from '../clock.ts';
import { type Judgement, moderate } from '../moderation/moderate.ts';
import { caseOf, recordStep } from '../moderation/moderation-cases.ts';
import { personDeleted } from '../people/people-events.ts';
import { runLater } from '../run-later.ts';
import { schoolEvent } from '../school-event.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { type ContentKind, kindOf } from './content-kind.ts';
import {
  type Content,
  type Owner,
  type Placement,
  type Schedule,
  isInFeed,
  isInWindow,
  isPublished,
} from './placement.ts';

/**
 * Emitted when a placement has passed the moderation or was published despite it. Its publish date
 * may still be to come.
 */
export const contentReleased = schoolEvent<Placement>();

/** Emitted when people can see a placement for the first time. Not emitted for seed data. */
export const contentPublished = schoolEvent<Placement>();

/** Emitted when somebody has deleted a placement itself, not the group or the feed around it. */
export const contentDeleted = schoolEvent<Placement>();

/** Emitted when the data of content was replaced, or the roles that may comment on it. */
export const contentChanged = schoolEvent<Content>();

const seeds: ((school: School) => void)[] = [];

/**
 * Registers a function that creates seed data with `save` and `place`. Import the seeds on which it
 * depends.
 */
export function seedContent(seed: (school: School) => void): void {
  seeds.push(seed);
}

const stores = schoolData(() => ({
  stage: 'empty' as 'empty' | 'seeding' | 'ready',
  contents: new Map<string, Content>(),
  /** The placements by context hash, in the order in which they were created. */
  placements: new Map<string, Placement>(),
  /**
   * The placements that people can see or could see before. `contentPublished` isn't emitted again
   * for them.
   */
  published: new WeakSet<Placement>(),
  /** What `whenVisible` has yet to run. */
  waiting: new Map<Placement, (() => void)[]>(),
  cancelJobs: new Map<Placement, (() => void)[]>(),
}));

export function contentStore(school: School) {
  const store = stores(school);
  if (store.stage === 'empty') {
    store.stage = 'seeding';
    for (const seed of seeds) seed(school);
    store.stage = 'ready';
  }
  return store;
}

// The following functions don't check rights. Calls have to do that first, with `may-see.ts` and
// `content-rights.ts`.

/** Stores new content. Seed data passes a readable hash. */
export function save<Data>(
  school: School,
  { typeString }: ContentKind<Data>,
  author: Pick<Person, 'hash'>,
  data: Data,
  hash: string = randomUUID(),
): Content<Data> {
  const content = {
    hash,
    typeString,
    authorHash: author.hash,
    data,
    commentingRoles: [],
    contextHashes: [],
  };
  contentStore(school).contents.set(hash, content);
  return content;
}

export const placementsOf = (school: School, { contextHashes }: Content): Placement[] =>
  contextHashes.flatMap(hash => contentStore(school).placements.get(hash) ?? []);

/** Where the content already is. When a call to place it is repeated, nothing is placed again. */
export const placementIn = (school: School, content: Content, owner: Owner) =>
  placementsOf(school, content).find(
    one => one.state !== 'deleted' && isDeepEqual(one.owner, owner),
  );

/**
 * Replaces the data and moderates it again in all of its placements. Returns a `ContentSaveResult`.
 */
export function update<Data>(school: School, content: Content<Data>, data: Data) {
  const before = inspectedPartOf(content);
  content.data = data;
  // What somebody has published anyway stays visible until its text or pictures change.
  const isSame = isDeepEqual(inspectedPartOf(content), before);
  const placements = placementsOf(school, content).filter(({ state }) => state !== 'deleted');
  const verdicts = placements.map(placement =>
    isSame && placement.state === 'live' ? {} : judge(school, placement),
  );
  contentChanged.emit(school, content);
  return {
    contentHash: content.hash,
    contentContextHash: placements[0]?.contextHash ?? '',
    ...verdicts[0],
  };
}

type PlacementOptions = Partial<
  Schedule & Pick<Placement, 'contextHash' | 'programContextHash' | 'series'>
>;

/** Places content and moderates it. Spread `verdict` into the response. */
export function place<Data>(
  school: School,
  content: Content<Data>,
  owner: Owner,
  options: PlacementOptions = {},
): { placement: Placement<Data>; verdict: Judgement['verdict'] } {
  const { placements } = contentStore(school);
  const placement: Placement<Data> = {
    ...options,
    contextHash: options.contextHash ?? randomUUID(),
    publishAt: options.publishAt ?? clock.now(),
    content,
    owner,
    state: 'blocked',
    likedBy: new Set(),
    children: [],
  };
  Object.assign(placement, wholeDay(placement));
  placements.set(placement.contextHash, placement);
  content.contextHashes.push(placement.contextHash);
  if (owner.type === 'context') placements.get(owner.hash)?.children.push(placement.contextHash);
  return { placement, verdict: judge(school, placement) };
}

/** Returns the occurrences of a recurring series. Other placements have none. */
export function occurrencesOf(school: School, { contextHash, series }: Placement): Placement[] {
  if (series?.contextHash !== contextHash) return [];
  return [...contentStore(school).placements.values()].filter(
    one => one.series?.contextHash === contextHash && one.contextHash !== contextHash,
  );
}

personDeleted.on((school, { hash }) => {
  for (const { likedBy } of contentStore(school).placements.values()) likedBy.delete(hash);
});

/** Moves the likes and the comments to another placement. */
export function moveReactions(school: School, from: Placement, to: Placement): void {
  for (const hash of from.likedBy) to.likedBy.add(hash);
  from.likedBy.clear();
  for (const hash of from.children.splice(0)) {
    contentStore(school).placements.get(hash)!.owner = { type: 'context', hash: to.contextHash };
    to.children.push(hash);
  }
}

/** Changes the given dates. An undefined end date removes it. */
export function move(school: School, placement: Placement, changes: Partial<Schedule>): void {
  const end = wholeDay({ ...placement, ...changes });
  for (const one of [placement, ...occurrencesOf(school, placement)]) {
    Object.assign(one, changes, end);
    schedule(school, one);
  }
}

/** Deletes a placement and closes its reports. Deleting a series also deletes its occurrences. */
export function remove(school: School, placement: Placement, by: Pick<Person, 'hash'>): void {
  const doomed = [placement, ...occurrencesOf(school, placement)];
  for (const one of doomed) {
    if (one.state === 'deleted') continue;
    if (one !== placement) one.stateInSeries = one.state;
    one.state = 'deleted';
    if (caseOf(school, one)) recordStep(school, one, { status: 'DELETED', personHash: by.hash });
  }
}

/**
 * Makes a blocked or deleted placement live. People see it from its publish date on. A series has
 * the occurrences again that were deleted with it.
 */
export function release(school: School, placement: Placement): void {
  placement.state = 'live';
  placement.stateInSeries = undefined;
  const occurrences = occurrencesOf(school, placement);
  // What should have appeared before is on top of the feed, and not where nobody looks any more.
  if (wasHeldBack(school, placement)) {
    const [now, { published }] = [clock.now(), contentStore(school)];
    for (const one of [placement, ...occurrences])
      if (isInWindow(one, now) && !published.has(one)) one.publishAt = now;
  }
  for (const one of occurrences) restore(school, one);
  contentReleased.emit(school, placement);
  schedule(school, placement);
}

/**
 * Whether people in a feed would have seen the content before if it hadn't been blocked or deleted.
 * Each item of a program keeps the date that the program gives it.
 */
function wasHeldBack(school: School, placement: Placement): boolean {
  const { history = [] } = caseOf(school, placement) ?? {};
  return (
    isInFeed(placement) &&
    !placement.programContextHash &&
    !contentStore(school).published.has(placement) &&
    isPublished(placement, clock.now()) &&
    history.some(({ status }) => status === 'BLOCKED' || status === 'PUBLISHED')
  );
}

/**
 * Runs a job once, as soon as people can see the placement: now, or when it is published, also if
 * it was visible before. For mails and invitations, which must not lead nowhere.
 */
export function whenVisible(school: School, placement: Placement, job: () => void): void {
  const { waiting } = contentStore(school);
  if (isPublished(placement, clock.now())) job();
  else waiting.set(placement, [...(waiting.get(placement) ?? []), job]);
}

function restore(school: School, occurrence: Placement): void {
  const { stateInSeries } = occurrence;
  if (!stateInSeries) return;
  const { history = [] } = caseOf(school, occurrence) ?? {};
  const before = history.findLast(({ status }) => status !== 'DELETED');
  if (before) recordStep(school, occurrence, { status: before.status });
  occurrence.state = stateInSeries;
  occurrence.stateInSeries = undefined;
  if (stateInSeries === 'live') release(school, occurrence);
}

/**
 * Content that starts and ends at the same time is meant for that day: whoever chooses only a day
 * gets the same time for both. Returns the end of the day for it. Throws if the end comes first.
 */
function wholeDay({ publishAt, unpublishAt }: Schedule): Partial<Schedule> {
  if (!unpublishAt) return {};
  // Messages have no milliseconds, but content that is published at once does.
  if (isSameSecond(publishAt, unpublishAt)) return { unpublishAt: endOfDay(publishAt) };
  if (unpublishAt > publishAt) return {};
  throw new ConnectError('The end must not come before the start', Code.InvalidArgument);
}

function inspectedPartOf(content: Content): { text: string; pictures: readonly string[] } {
  const kind = kindOf(content);
  const data = kind.ownPart?.(content.data) ?? content.data;
  return { text: kind.text(data), pictures: kind.pictures?.(data) ?? [] };
}

function inspect(school: School, content: Content): Judgement {
  const { text, pictures } = inspectedPartOf(content);
  return moderate(school, text, pictures);
}

/** The verdict about content that was placed before. Spread it into a response. */
export const verdictOn = (school: School, { state, content }: Placement): Judgement['verdict'] =>
  state === 'blocked' ? inspect(school, content).verdict : {};

function judge(school: School, placement: Placement): Judgement['verdict'] {
  const { findings, isBlocked, verdict } = inspect(school, placement.content);
  if (findings[0]) {
    const status = isBlocked ? 'BLOCKED' : 'REPORTED';
    recordStep(school, placement, { status, findings, reasonIndex: findings[0].reasonIndex });
  } else if (placement.state === 'blocked' && caseOf(school, placement)) {
    // If an edit passes the moderation, the content is no longer blocked, but reports from before
    // are still open.
    const before = caseOf(school, placement)!.history.findLast(step => step.status !== 'BLOCKED');
    recordStep(school, placement, {
      status: before?.status === 'REPORTED' ? 'REPORTED' : 'PUBLISHED',
    });
  }
  if (isBlocked) placement.state = 'blocked';
  else if (placement.state === 'blocked') release(school, placement);
  return verdict;
}

/** Schedules a job for each future date of the placement. Every job also updates the live lists. */
function schedule(school: School, placement: Placement): void {
  const store = contentStore(school);
  function catchUp(): void {
    const now = clock.now();
    if (placement.pinEnd && placement.pinEnd <= now) placement.pinEnd = undefined;
    if (!isPublished(placement, now)) return;
    const jobs = store.waiting.get(placement) ?? [];
    store.waiting.delete(placement);
    for (const job of jobs) job();
    if (store.published.has(placement)) return;
    store.published.add(placement);
    if (store.stage === 'ready') contentPublished.emit(school, placement);
  }

  for (const cancel of store.cancelJobs.get(placement) ?? []) cancel();
  const { publishAt, unpublishAt, pinEnd } = placement;
  const coming = [publishAt, unpublishAt, pinEnd].filter(time => time && time > clock.now());
  store.cancelJobs.set(
    placement,
    coming.map(time => runLater(school, time!, catchUp)),
  );
  catchUp();
}
