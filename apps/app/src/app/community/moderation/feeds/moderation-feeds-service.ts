/*
 * Describes the report list and the moderated-content list as plain data, so that one consumer can
 * drive either of them. Each list pairs its tabs with a stream call and a control call from the
 * same gRPC client. A tab's filter narrows the stream, and its optional formatter turns a number
 * into the text of a statistic. The service keeps no state that changes.
 */
import { Service } from '@angular/core';
import type { ModerationFilterType } from '#domain/moderation/moderation-status.ts';
import { AdminModerationManager } from '#generated/services/admin_moderation_manager';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';

interface FeedTab {
  readonly title: string;
  readonly type: ModerationFilterType;
  /**
   * The report tabs filter by `resolved` and the moderation tabs by `moderationFilter`, so a
   * filter fits only the stream of its own list.
   */
  readonly filter: FilterObject;
  /** The name of the tab's content for the message about an empty list. */
  readonly contentName: string;
  /** Undefined for a tab without a statistic. */
  readonly formatStat?: (value: number) => string;
}

const count = (value: number) => String(Math.round(value));
/**
 * Expects a value already in percent and keeps one decimal: 12.34 becomes "12.3%" and 5 becomes
 * "5.0%".
 */
const percentage = (value: number) => `${(Math.round(value * 10) / 10).toFixed(1)}%`;

// prettier-ignore
const REPORT_TABS: readonly FeedTab[] = [
  { title: 'Unresolved', type: 'REPORTED', filter: { resolved: false }, contentName: 'unresolved reported content', formatStat: count },
  { title: 'Resolved',   type: 'RESOLVED', filter: { resolved: true },  contentName: 'resolved reported content',   formatStat: count },
];

// prettier-ignore
const MODERATION_TABS: readonly FeedTab[] = [
  { title: 'All',       type: 'ALL',       filter: { moderationFilter: 'ALL' },       contentName: 'moderated content' },
  { title: 'Published', type: 'PUBLISHED', filter: { moderationFilter: 'PUBLISHED' }, contentName: 'published content',              formatStat: percentage },
  { title: 'Deleted',   type: 'DELETED',   filter: { moderationFilter: 'DELETED' },   contentName: 'deleted or unpublished content', formatStat: percentage },
];

/** The two lists, with their tabs, their calls and the names under which they are reloaded. */
@Service()
export class ModerationFeedsService {
  /**
   * Both clients must stay above the two lists, because fields are initialized in order and the
   * lists read the clients' methods.
   */
  private readonly reportClient = grpcClient(ContentReportManager);
  private readonly moderationClient = grpcClient(AdminModerationManager);

  readonly reports = {
    name: 'SorlaReportFeed',
    globalName: 'SorlaGlobalReportFeed',
    tabs: REPORT_TABS,
    stream: this.reportClient.streamReports,
    control: this.reportClient.streamReportsControl,
  };

  readonly moderation = {
    name: 'SorlaModerationFeed',
    globalName: 'SorlaGlobalModerationFeed',
    tabs: MODERATION_TABS,
    stream: this.moderationClient.streamDetailedModerationResults,
    control: this.moderationClient.streamDetailedModerationResultsControl,
  };
}
