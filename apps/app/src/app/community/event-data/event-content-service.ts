import { Service, inject, untracked } from '@angular/core';
import { EventStatus, countsAsGoing } from '#domain/event/event-status.ts';
import { Permission } from '#domain/role/permission.ts';
import type { ContentView } from '#generated/content_view';
import { CheckinManager } from '#generated/services/checkin_manager';
import { PostManager } from '#generated/services/post_manager';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { AuthorRights } from '#app/community/content/author-rights.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { signalsByHash } from '#app/community/content/signals-by-hash.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { EventDataMessages as messages } from './event-data-messages.ts';

/** Use this name with `refreshOn` for everything that shows the people of an event. */
export const EVENT_PEOPLE_CHANGED = 'event people changed';

/** The data on an event's card, about the event and the signed-in person. */
interface EventCard {
  readonly eventStatus: string;
  readonly goingCount: number;
}

const ATTENDED: readonly (string | undefined)[] = [EventStatus.CHECKED_IN, EventStatus.CHECKED_OUT];
const TARGETS: Partial<Record<EventStatus, EventStatus>> = {
  CHECK_IN: EventStatus.CHECKED_IN,
  CHECK_OUT: EventStatus.CHECKED_OUT,
};

/** Its message is the backend's text for the person. */
class Refusal extends Error {}

/**
 * The signed-in person's answers to events and their check-ins. Like `LikeService`, it keeps the
 * choices that were made since the cards were loaded, so that all cards of an event show the same
 * state and count.
 */
@Service()
export class EventContentService {
  private readonly analytics = inject(AnalyticsService);
  private readonly auth = inject(AuthInfoService);
  private readonly authors = inject(AuthorRights);
  private readonly cards = inject(CardUpdatesService);
  private readonly checkins = grpcClient(CheckinManager);
  private readonly contents = inject(ContentDataCacheService);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly permissions = inject(PermissionsService);
  private readonly posts = grpcClient(PostManager);
  private readonly streams = inject(StreamManager);
  private readonly chosen = signalsByHash<EventStatus>();
  private readonly saving = new WeakSet<object>();
  /** The latest saved choice of each event. Compare it to see whether there has been another. */
  private readonly lastSaved = new WeakMap<object, object>();

  /** Returns the status that was chosen or announced since the cards were loaded. */
  getCheckIn(contextHash: string): EventStatus | undefined {
    return this.chosen(contextHash)();
  }

  setCheckIn(contextHash: string, status: EventStatus): void {
    const chosen = this.chosen(contextHash);
    chosen.set(status);
    this.lastSaved.set(chosen, {});
  }

  /**
   * Loads an event, or other content, for its own page. The loaded status replaces an older choice:
   * the person may have answered on another device, or been checked out at the door. Cards in lists
   * can't do that, because they may be older than the choice.
   */
  async loadCurrent(contextHash: string): Promise<ContentView | null> {
    const chosen = this.chosen(contextHash);
    const lastSaved = this.lastSaved.get(chosen);
    const content = await this.contents.retrieveContent({ contextHash });
    if (!content) return null;
    this.cards.updateFrom(contextHash, content);
    const isNewest = !this.saving.has(chosen) && this.lastSaved.get(chosen) === lastSaved;
    if (content.view.case === 'longEventCard' && untracked(chosen) && isNewest) {
      chosen.set(content.view.value.eventStatus as EventStatus);
    }
    return content;
  }

  /**
   * Returns the current status. A card can be newer than this device's data, for example after a
   * check-in at the door.
   */
  statusOf(contextHash: string, cardStatus: string = EventStatus.NONE): string {
    const chosen = this.getCheckIn(contextHash);
    const isAnswered = chosen === EventStatus.INVITED && cardStatus !== EventStatus.NONE;
    const isCheckedIn = ATTENDED.includes(cardStatus) && !ATTENDED.includes(chosen);
    return !chosen || isAnswered || isCheckedIn ? cardStatus : chosen;
  }

  goingCountOf(contextHash: string, { goingCount, eventStatus }: EventCard): number {
    const isGoing = countsAsGoing(this.statusOf(contextHash, eventStatus));
    return Math.max(0, goingCount - Number(countsAsGoing(eventStatus)) + Number(isGoing));
  }

  /**
   * Call this after a refusal: the event may have been cancelled, or the person checked out at the
   * door.
   */
  refresh(contextHash: string): void {
    this.loadCurrent(contextHash).catch(this.failures.report);
  }

  /** Shows the new status at once. If the call fails, it is reverted and a message is shown. */
  setStatus(contextHash: string, status: EventStatus, eventReasonId: number): Promise<void> {
    return this.saves.add(this.saveStatus(contextHash, status, eventReasonId));
  }

  private async saveStatus(
    contextHash: string,
    status: EventStatus,
    eventReasonId: number,
  ): Promise<void> {
    const chosen = this.chosen(contextHash);
    let saved = chosen();
    chosen.set(TARGETS[status] ?? status);
    // Only one call runs at a time, so that quick taps arrive in their order.
    if (this.saving.has(chosen)) return;
    this.saving.add(chosen);
    try {
      while (chosen() !== saved) {
        const wanted = chosen()!;
        try {
          await this.send(contextHash, wanted, eventReasonId);
          saved = wanted;
          this.lastSaved.set(chosen, {});
          this.announce();
        } catch (error) {
          // The user has chosen another status meanwhile, which is sent next.
          if (chosen() !== wanted) continue;
          chosen.set(saved);
          const isRefused = error instanceof Refusal;
          const failed = isRefused
            ? messages.ANSWER_REFUSED(error.message)
            : messages.ANSWER_FAILED;
          this.failures.show(failed, error);
          if (isRefused) this.refresh(contextHash);
        }
      }
    } finally {
      this.saving.delete(chosen);
    }
  }

  /** For the dialog that asks for an event's code. A refusal is part of the answer. */
  async checkInToEvent(eventReasonId: number, code = ''): Promise<{ errorMessage: string }> {
    try {
      const answer = await this.checkins.selfCheckIn({ checkinReasonId: eventReasonId, code });
      if (!answer.errorMessage) this.announce();
      return answer;
    } catch (error) {
      this.failures.report(error);
      const { message } = error as Error;
      return { errorMessage: failureReason(error) ?? (message || messages.CHECK_IN_FAILED) };
    } finally {
      this.analytics.sendEventGoingTriggered(true);
    }
  }

  /**
   * Whether the person may manage this event. People who manage all events need no card for that.
   */
  checkIfCanManageEvent(content?: {
    readonly authorPersonView?: { readonly personHash: string } | undefined;
    readonly eventManagers: readonly string[];
    readonly ownerGroupHash: string;
  }): boolean {
    const personHash = this.auth.authPersonHash();
    if (this.permissions.hasPermission(Permission.EVENTS_MANAGE)) return true;
    if (!content) return false;
    const { authorPersonView, eventManagers, ownerGroupHash } = content;
    const authorPersonHash = authorPersonView?.personHash ?? '';
    return (
      this.authors.managesAsAuthor({ typeString: 'event', authorPersonHash, ownerGroupHash }) ||
      (!!personHash && eventManagers.includes(personHash))
    );
  }

  /** People who manage the event also see how many people are going, so reload that. */
  private announce(): void {
    this.streams.restartStreams(EVENT_PEOPLE_CHANGED).catch(this.failures.report);
  }

  private async send(
    contextHash: string,
    status: EventStatus,
    checkinReasonId: number,
  ): Promise<void> {
    this.analytics.sendEventGoingTriggered(true);
    if (status === EventStatus.CHECKED_IN || status === EventStatus.CHECKED_OUT) {
      const call =
        status === EventStatus.CHECKED_IN
          ? this.checkins.selfCheckIn({ checkinReasonId })
          : this.checkins.selfCheckOut({ checkinReasonId });
      const { errorMessage } = await call;
      if (errorMessage) throw new Refusal(errorMessage);
      return;
    }
    const call = this.posts.checkInToEvent({ contextHash, status });
    const { errorMessage } = await call;
    if (errorMessage) throw new Refusal(errorMessage);
    await expectOk(call);
    if (status === EventStatus.GOING) {
      this.events.emitContentEventGoingSuccess({ contentContextHash: contextHash });
    }
  }
}
