import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { ReportType } from '#domain/report/report-type.ts';
import { restrictionErrorFromProto } from '#domain/restriction/restriction-error.ts';
import type { EventPerson, EventTicketSchema } from '#generated/event';
import { CheckinManager } from '#generated/services/checkin_manager';
import { Event } from '#generated/services/event';
import { FeedEventManager } from '#generated/services/feed_event_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { ReportPage, ReportQuery } from '#ui/report/create-report-table.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport, saveExportIfAny } from '#wire/export/save-export.ts';
import { EVENT_PEOPLE_CHANGED } from '#app/community/event-data/event-content-service.ts';
import type { CheckinResult } from '#app/school/checkin/checkin-service.ts';

export type CheckDirection = 'in' | 'out';

/** The calls for managing an event, which is identified by its context hash. */
@Service()
export class EventManagementService {
  private readonly checkins = grpcClient(CheckinManager);
  private readonly client = grpcClient(Event);
  private readonly failures = inject(FailureService);
  private readonly reports = grpcClient(StatsReportManager);
  private readonly streams = inject(StreamManager);
  /** For the live list of an event's guests. */
  readonly feedEventManager = grpcClient(FeedEventManager);

  /** This call identifies the event by its content hash. */
  async cancelEvent(contentHash: string): Promise<void> {
    await this.client.cancelEvent({ contentHash });
  }

  /** Returns a page of the people with this status. */
  async getEventPeople(
    contextHash: string,
    personStatus: string,
    { offset, limit, sort }: ReportQuery,
  ): Promise<ReportPage<EventPerson>> {
    const { info, pageToken } = await this.reports.getReport({
      reportType: ReportType.EVENT_PEOPLE,
      eventFilters: { contextHash, personStatus, limit, offset },
      ...(sort && { sortBy: { column: sort.active, direction: sort.direction } }),
    });
    const items = info.flatMap(row => (row.info.case === 'eventPerson' ? [row.info.value] : []));
    return { items, pageToken };
  }

  /**
   * Resolves to whether a file was saved. The file of a long export arrives with a notification
   * instead.
   */
  exportEventPeople(contextHash: string, personStatus: string): Promise<boolean> {
    return saveExportIfAny(
      this.reports.exportReport({
        reportType: ReportType.EVENT_PEOPLE,
        eventFilters: { contextHash, personStatus },
      }),
    );
  }

  getEventManagementInfo(contextHash: string) {
    return this.client.getEventManagementInfo({ contextHash });
  }

  async getEventInvitePeople(contextHash: string) {
    return (await this.client.getInvitedPeople({ contextHash })).people;
  }

  async invitePeople(contextHash: string, personHash: string[]): Promise<void> {
    await this.client.invitePeople({ contextHash, personHash });
    this.announce();
  }

  async getEventTickets(contextHash: string) {
    return (await this.client.getEventTickets({ contextHash })).person;
  }

  async addEventTickets(contextHash: string, ticket: MessageInitShape<typeof EventTicketSchema>[]) {
    const answer = await this.client.addEventTickets({ contextHash, ticket });
    this.announce();
    return answer;
  }

  async removePeopleFromEvent(contextHash: string, personHash: string[]): Promise<void> {
    await this.client.removePeopleFromEvent({ contextHash, personHash });
    this.announce();
  }

  exportEventTickets(contextHash: string): Promise<void> {
    return saveExport(this.client.exportTickets({ contextHash }));
  }

  /**
   * Finds the person with a scanned ID. It also works for students who manage the event and don't
   * receive ID numbers.
   */
  async findByStudentId(contextHash: string, studentId: string) {
    return (await this.getEventTicketsForStudentId(contextHash, [studentId], [])).person;
  }

  getEventTicketsForStudentId(contextHash: string, studentId: string[], personHash: string[]) {
    return this.client.getEventTicketsByStudentId({ contextHash, studentId, personHash });
  }

  /** Checks people in or out, together with the given guests. Refusals are part of the result. */
  async checkUsers(
    direction: CheckDirection,
    checkinReasonId: number,
    peopleHashes: string[],
    guest: number[] = [],
    bypassMultiCheck = false,
  ): Promise<CheckinResult> {
    const request = { checkinReasonId, peopleHashes, guest };
    const { successPeopleHashes, error } = await (direction === 'in'
      ? this.checkins.checkin({ ...request, bypassMultiCheck })
      : this.checkins.checkout(request));
    this.announce();
    return { successPeopleHashes, errors: error.map(restrictionErrorFromProto) };
  }

  private announce(): void {
    this.streams.restartStreams(EVENT_PEOPLE_CHANGED).catch(this.failures.report);
  }
}
