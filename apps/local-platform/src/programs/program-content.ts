import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { publishTimeOf } from '#domain/program/publish-time-of.ts';
import { kindOf } from '../content/content-kind.ts';
import {
  contentChanged,
  contentDeleted,
  contentReleased,
  contentStore,
  move,
  occurrencesOf,
  place,
  placementsOf,
  release,
  remove,
  update,
} from '../content/content-store.ts';
import type { Content, Owner, Placement, Schedule } from '../content/placement.ts';
import { assets } from '../file-upload/assets.ts';
import { caseOf, recordStep, statusOf } from '../moderation/moderation-cases.ts';
import type { Region } from '../region.ts';
import type { Person, School } from '../school.ts';
import {
  type Program,
  type ProgramContext,
  type ProgramItem,
  carriersOf,
  contextsOf,
  programContexts,
  programs,
} from './programs.ts';

/** Returns an item's content for a list. It may be the content of another school. */
export function readItem(school: School, { contentHash, holders }: ProgramItem): Content {
  const holder = holders.has(school) ? school : [...holders][0]!;
  return contentStore(holder).contents.get(contentHash)!;
}

/** Returns an item's content in this school, with the answers of its own people. */
export function contentOf(school: School, program: Program, item: ProgramItem): Content {
  const original = readItem(school, item);
  if (item.holders.has(school)) return original;

  const from = [...item.holders][0]!;
  const data = copyData(from, school, original);
  const copy = { ...original, data, contextHashes: [] };
  contentStore(school).contents.set(copy.hash, copy);
  item.holders.add(school);
  placeItem(program, item, school, { type: 'program', hash: program.hash });
  for (const placement of placementsOf(from, original)) spreadDays(from, placement);
  return copy;
}

/** Whether somebody has published the item although the moderation had blocked it. */
function isPublishedAnyway(program: Program, { contentHash, holders }: ProgramItem): boolean {
  const school = [...holders][0]!;
  const original = placementsOf(school, contentStore(school).contents.get(contentHash)!).find(
    ({ owner }) => owner.type === 'program' && owner.hash === program.hash,
  );
  return !!original && isPublished(school, original);
}

/**
 * Content that was published despite the moderation isn't blocked again in every school that gets
 * the program.
 */
function placeItem(
  program: Program,
  item: ProgramItem,
  school: School,
  owner: Owner,
  options: Partial<Schedule & Pick<Placement, 'programContextHash'>> = {},
): void {
  const content = contentStore(school).contents.get(item.contentHash)!;
  const { placement } = place(school, content, owner, options);
  if (isPublishedAnyway(program, item)) publishBlocked(school, placement);
}

const isPublished = (school: School, placement: Placement): boolean =>
  statusOf(caseOf(school, placement)) === 'PUBLISHED';

function publishBlocked(school: School, placement: Placement): void {
  if (placement.state !== 'blocked') return;
  recordStep(school, placement, { status: 'PUBLISHED' });
  release(school, placement);
}

function copyData(from: School, to: School, content: Content, own?: Content): unknown {
  const kind = kindOf(content);
  const { data } = content;
  for (const path of [...(kind.pictures?.(data) ?? []), ...(kind.files?.(data) ?? [])]) {
    const file = assets(from).get(path);
    if (file) assets(to).set(path, file);
  }
  return kind.copyForSorla ? kind.copyForSorla(data, own?.data, to) : data;
}

/** Applies a change that was made in one school to the others. */
function spreadChange(school: School, content: Content): void {
  for (const placement of placementsOf(school, content)) {
    const { owner, series, state } = placement;
    // A blocked edit reaches the others when somebody publishes it.
    if (owner.type !== 'program' || state !== 'live') continue;
    const itemHash = series?.contentHash ?? content.hash;
    const items = programs(school.region).catalogue.get(owner.hash)?.items ?? [];
    const { holders = [] } = items.find(one => one.contentHash === itemHash) ?? {};
    for (const other of holders) {
      if (other !== school) updateCopy(school, placement, other);
    }
  }
}

/** One day of a recurring event may have been moved, cancelled or deleted. */
function spreadDays(school: School, series: Placement): void {
  for (const day of occurrencesOf(school, series)) {
    spreadChange(school, day.content);
    if (day.state === 'deleted' && !day.stateInSeries) spreadDeletion(school, day);
  }
}

const isFromProgram = ({ owner, programContextHash }: Placement): boolean =>
  owner.type === 'program' || !!programContextHash;

/** A day isn't an item of its own that could be removed from the program. */
function spreadDeletion(school: School, day: Placement): void {
  const { content, series } = day;
  if (!isFromProgram(day) || !series || series.contentHash === content.hash) return;
  const items = [...programs(school.region).catalogue.values()].flatMap(one => one.items);
  const item = items.find(one => one.contentHash === series.contentHash);
  for (const holder of item?.holders ?? []) {
    const copy = contentStore(holder).contents.get(content.hash);
    const placed = copy ? placementsOf(holder, copy).filter(isFromProgram) : [];
    for (const one of placed) remove(holder, one, { hash: content.authorHash });
  }
}

contentDeleted.on(spreadDeletion);

function updateCopy(school: School, placement: Placement, other: School): void {
  const { content } = placement;
  const copy = contentStore(other).contents.get(content.hash);
  if (!copy) return;
  const data = copyData(school, other, content, copy);
  const { commentingRoles } = content;
  // Without this check, the schools would update each other for ever.
  if (!isDeepEqual([copy.data, copy.commentingRoles], [data, commentingRoles])) {
    copy.commentingRoles = commentingRoles;
    update(other, copy, data);
  }
  if (!isPublished(school, placement)) return;
  for (const one of placementsOf(other, copy)) publishBlocked(other, one);
}

contentChanged.on(spreadChange);

/** Returns the placement of this content in the school's program. */
const placementIn = (
  school: School,
  { hash }: ProgramContext,
  content: Content,
): Placement | undefined =>
  placementsOf(school, content).find(one => one.programContextHash === hash);

/** Places an item in the feeds of the schools that use the program, or moves it there. */
export function spreadItem(program: Program, item: ProgramItem, carriers: readonly School[]): void {
  for (const school of carriers) {
    const content = contentOf(school, program, item);
    for (const context of contextsOf(school, program.hash)) {
      const publishAt = publishTimeOf(item, context.startDay);
      const placement = placementIn(school, context, content);
      if (placement) move(school, placement, { publishAt });
      else {
        const options = { publishAt, programContextHash: context.hash };
        placeItem(program, item, school, { type: 'sorla' }, options);
      }
    }
  }
}

/** Blocked content, with the function that adds it to its program when it is published. */
const blockedItems = new WeakMap<Placement, () => void>();

/** Adds an item to its program at once, or when its blocked content is published. */
export function addItem(
  region: Region,
  program: Program,
  item: ProgramItem,
  placement: Placement,
): void {
  const add = () => {
    program.items = [...program.items, item];
    spreadItem(program, item, carriersOf(region, program.hash));
  };
  if (placement.state === 'live') add();
  else blockedItems.set(placement, add);
}

contentReleased.on((school, placement) => {
  blockedItems.get(placement)?.();
  blockedItems.delete(placement);
  // The item may have been blocked in the feed too, because of an edit.
  if (placement.owner.type !== 'program' || !isPublished(school, placement)) return;
  spreadChange(school, placement.content);
  spreadDays(school, placement);
  for (const other of placementsOf(school, placement.content)) {
    if (other.programContextHash) publishBlocked(school, other);
  }
});

export function removeItem(program: Program, item: ProgramItem, by: Pick<Person, 'hash'>): void {
  program.items = program.items.filter(one => one !== item);
  for (const school of item.holders) {
    for (const placement of placementsOf(school, readItem(school, item))) {
      remove(school, placement, by);
    }
  }
}

export function addContext(school: School, program: Program, context: ProgramContext): void {
  programContexts(school).set(context.hash, context);
  for (const item of program.items) spreadItem(program, item, [school]);
}

/** Removes the program's content from the school's feed. */
export function removeContext(
  school: School,
  { hash }: ProgramContext,
  by: Pick<Person, 'hash'>,
): void {
  programContexts(school).delete(hash);
  for (const placement of contentStore(school).placements.values()) {
    if (placement.programContextHash === hash) remove(school, placement, by);
  }
}

export function deleteProgram(school: School, program: Program, by: Pick<Person, 'hash'>): void {
  program.isDeleted = true;
  for (const carrier of carriersOf(school.region, program.hash)) {
    for (const context of contextsOf(carrier, program.hash)) removeContext(carrier, context, by);
  }
}
