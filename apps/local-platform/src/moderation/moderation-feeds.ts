/*
 * Provides the two live lists of the moderation pages: the reports, open or resolved, and the
 * results of moderation by tab. Both are built by caseList(), which differs only in the filter key
 * that selects the tab and in how its value is translated. On each search it takes the cases that
 * the caller may see, keeps those of the tab, sorts them by their latest change and converts them
 * with toItem(). Nothing is cached in this code, so a search reflects the current histories.
 */
import { create } from '@bufbuild/protobuf';
import { ContentType } from '#domain/content/content-type.ts';
import {
  MODERATION_FILTER_TYPES,
  type ModerationFilterType,
} from '#domain/moderation/moderation-status.ts';
import { Permission } from '#domain/role/permission.ts';
import { DetailedModerationResultSchema } from '#generated/moderation';
import { AdminModerationManager } from '#generated/services/admin_moderation_manager';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { toTimestamp } from '../content/card-facts.ts';
import { kindOf } from '../content/content-kind.ts';
import { rootOf } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import type { Photo } from '../gallery/photos.ts';
import { liveList } from '../lists/live-list.ts';
import { displayNameOf } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { CASE_FILTERS, casesFor } from './cases-for.ts';
import { type ModerationCase, statusOf } from './moderation-cases.ts';
import type { Subject } from './subject.ts';

/**
 * The parent and the root are given only for a placement that is owned by another context, such as
 * a comment. For a reply to a comment, the two can differ.
 */
function contentFields(school: School, placement: Placement) {
  const { content, owner, contextHash, publishAt } = placement;
  const kind = kindOf(content);
  return {
    title: kind.text(content.data),
    contentType: kind.contentType,
    contentContextHash: contextHash,
    timestamp: toTimestamp(publishAt),
    ...(owner.type === 'context' && {
      parentContextHash: owner.hash,
      actionContextHash: rootOf(school, placement).contextHash,
    }),
  };
}

const photoFields = ({ uuid, description, addedAt }: Photo) => ({
  title: description,
  contentType: ContentType.IMAGE,
  galleryPhotoUuid: uuid,
  timestamp: toTimestamp(addedAt),
});

/**
 * The school must be the one that the case belongs to, not the caller's, because the author and
 * the people in the history are looked up there. Exactly one of `placement` and `photo` is set, so
 * only one group of fields is filled in.
 */
function toItem(school: School, one: ModerationCase, { placement, photo, authorHash }: Subject) {
  const author = school.people.get(authorHash);
  return create(DetailedModerationResultSchema, {
    ...(placement && contentFields(school, placement)),
    ...(photo && photoFields(photo)),
    sorlaHash: school.hash,
    sorlaName: sorlaRecord(school).name,
    contentAuthorHash: authorHash,
    contentAuthorFirstName: author?.firstName ?? '',
    contentAuthorLastName: author?.lastName ?? '',
    status: statusOf(one)!,
    contentHistory: one.history.toReversed().map(step => {
      // Steps are shown newest first, although the case stores them oldest first. If the person
      // isn't found in this school, the name stays empty.
      const person = school.people.get(step.personHash ?? '');
      return {
        status: step.status,
        timestamp: toTimestamp(step.time),
        personDisplayName: person ? displayNameOf(person) : '',
        reasonindex: step.reasonIndex ?? 0,
        details: step.findings ?? [],
      };
    }),
  });
}

/**
 * Relies on a case having at least one step, which holds because recordStep() adds one before it
 * stores a new case.
 */
const lastChangeOf = ({ history }: ModerationCase) => history.at(-1)!.time.getTime();

/** Returns the cases of the tab in the filter's `tabKey`, the latest change first. */
function caseList(school: School, tabKey: string, toTab: (value: unknown) => ModerationFilterType) {
  return liveList(school, {
    find(caller, filter) {
      const wanted = (key: string) => filter?.keyValues[key]?.values.value;
      // Only a real `true` asks for the whole region, for which casesFor() requires the super
      // administrator's permission. A missing value means the caller's own school.
      return casesFor(actorOf(school, caller), wanted('global') === true)
        .filter(CASE_FILTERS[toTab(wanted(tabKey))])
        .sort((a, b) => lastChangeOf(b) - lastChangeOf(a))
        .map(one => toItem(one.school, one, one.subject));
    },
    // A global list mixes several schools, so the school's hash keeps items apart even if their
    // content hashes are equal.
    idOf: ({ sorlaHash, contentContextHash, galleryPhotoUuid }) =>
      `${sorlaHash} ${contentContextHash || galleryPhotoUuid}`,
    rules: { global: () => true, [tabKey]: () => true },
  });
}

const managers = [Permission.CONTENT_REPORTS_MANAGE] as const;

export const reportsFeed = platformService(
  ContentReportManager,
  { streamReports: managers, streamReportsControl: managers },
  school => {
    // A missing or false value selects the open reports.
    const list = caseList(school, 'resolved', resolved => (resolved ? 'RESOLVED' : 'REPORTED'));
    return { streamReports: list.stream, streamReportsControl: list.control };
  },
);

export const moderationFeed = platformService(
  AdminModerationManager,
  { streamDetailedModerationResults: managers, streamDetailedModerationResultsControl: managers },
  school => {
    // An unknown or missing tab falls back to ALL, which lists every flagged case that the caller
    // may see.
    const toTab = (value: unknown) => MODERATION_FILTER_TYPES.find(one => one === value) ?? 'ALL';
    const { stream, control } = caseList(school, 'moderationFilter', toTab);
    return {
      streamDetailedModerationResults: stream,
      streamDetailedModerationResultsControl: control,
    };
  },
);
