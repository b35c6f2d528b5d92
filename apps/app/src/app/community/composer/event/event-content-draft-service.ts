/*
 * Connects the composer's event form with the event service: it loads, creates and updates events
 * and builds their preview card. The draft holds one list of days, while the service wants the
 * first day as fields of the event and the others as additional dates, so both ways of saving
 * split the list. An update sends only differences from the saved event. Replacing an earlier
 * attempt first aligns the day IDs and then takes the same path as an update.
 */
import { Service, inject } from '@angular/core';
import { schema } from '@angular/forms/signals';
import { create } from '@bufbuild/protobuf';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { type Mergers, byId } from '#domain/equal/merge-changes.ts';
import { LongEventCardViewSchema } from '#generated/content_view';
import { AdditionalDateSchema, DeltaEventInfoSchema } from '#generated/event';
import { BannerLibrary } from '#generated/services/banner_library';
import { Event } from '#generated/services/event';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toTypedDeltas } from '#wire/delta/to-typed-deltas.ts';
import { toAuthorView } from '#app/community/content/to-author-view.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { toCardPicture } from '../draft/to-card-picture.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { withSavedIds } from '../draft/with-saved-ids.ts';
import {
  EMPTY_EVENT,
  type EventDraft,
  eventSchema,
  fromDay,
  fromEventInfo,
  splitDays,
} from './event-draft.ts';
import type { EventDay } from './event-day.ts';
import { SlCreateEventComponent } from './sl-create-event-component.ts';

/**
 * The ID goes along so that a further day remains the same day when its date changes.
 */
const toAdditionalDate = (day: EventDay) =>
  create(AdditionalDateSchema, { ...fromDay(day), contentId: day.contentId });

@Service()
export class EventContentDraftService extends ContentInfoDraft<EventDraft> {
  private readonly authInfo = inject(AuthInfoService);
  private readonly banners = grpcClient(BannerLibrary);
  private readonly client = grpcClient(Event);
  readonly storagePrefix = 'EventContent';
  readonly overlayTitle = 'Create Event';
  readonly form = SlCreateEventComponent;
  readonly schema = schema<EventDraft>(eventSchema);
  override readonly explainsErrors = true;
  /**
   * Days are matched by ID instead of being merged as one value, so that one person can move a day
   * while another adds one.
   */
  override readonly mergers: Mergers<EventDraft> = { days: byId('contentId') };

  createEmptyDraft(): EventDraft {
    // This is one shared object, so change a copy and not the returned draft.
    return EMPTY_EVENT;
  }

  async load(contentHash: string): Promise<EventDraft> {
    const query = { case: 'contentHash', value: contentHash } as const;
    return fromEventInfo(await this.client.getInfo({ query }));
  }

  /**
   * A banner from the library wins over an uploaded picture, since the request takes just one of
   * them. The fields that are taken out of the draft but not used again are not sent. The draft
   * needs at least one day.
   */
  submitNew(draft: EventDraft) {
    const { bannerHash, bannerAsset, days, eventReasonId, sellsOnline, ...info } = draft;
    const { sellsInPerson, ...fields } = info;
    const { first, further } = splitDays(days);
    return this.client.new({
      ...fields,
      eventBanner: bannerHash
        ? { case: 'eventBannerHash', value: bannerHash }
        : { case: 'eventBannerAsset', value: bannerAsset },
      ...fromDay(first!),
      additionalDates: further.map(toAdditionalDate),
    });
  }

  submitUpdate(contentHash: string, changes: Partial<EventDraft>, saved: EventDraft) {
    const { bannerHash, bannerAsset, eventReasonId, sellsOnline, ...info } = changes;
    // If the days are unchanged, the saved ones stand in for them. Both sides of the comparisons
    // below are then equal, and no dates are sent.
    const { sellsInPerson, days = saved.days, ...fields } = info;
    const isNewAsset = !bannerHash && !!bannerAsset;
    const [{ first, further }, before] = [splitDays(days), splitDays(saved.days)];
    // Two Date objects for the same time are not identical, so their text is compared. If the
    // start stays at 9:00 and the end moves from 10:00 to 11:00, the start becomes undefined and
    // only the end keeps a value.
    const changed = <T>(next: T, last: T) => (String(next) === String(last) ? undefined : next);
    const deltas = toTypedDeltas(DeltaEventInfoSchema, {
      ...fields,
      ...(bannerHash && { eventBannerHash: bannerHash }),
      // The uploaded picture is shown only if no banner is set.
      ...(isNewAsset && { eventBannerAsset: bannerAsset, eventBannerHash: '' }),
      ...(first && {
        allDayEvent: changed(first.allDay, before.first?.allDay),
        eventStart: changed(first.start, before.first?.start),
        eventEnd: changed(first.end, before.first?.end),
      }),
    });
    const additionalDates = further.map(toAdditionalDate);
    // Both lists are converted in the same way before they are compared. A single difference sends
    // the whole list, including the days that stay the same.
    const isChanged = !isDeepEqual(additionalDates, before.further.map(toAdditionalDate));
    return this.client.update({
      ...deltas,
      contentHash,
      ...(isChanged && { additionalDates }),
    });
  }

  override async replace(contentHash: string, draft: EventDraft, saved: EventDraft) {
    // An update can't remove all further days.
    if (draft.days.length === 1 && saved.days.length > 1) return undefined;
    // IDs are taken from the saved days by position, whatever the draft contains. With saved IDs
    // -1 and 1, a draft of three days gets -1, 1 and 0, where 0 marks a day without a saved
    // counterpart.
    const days = withSavedIds('contentId', draft.days, saved.days);
    return super.replace(contentHash, { ...draft, days }, saved);
  }

  async toCard(draft: EventDraft) {
    const { bannerHash, bannerAsset, days, eventHost, eventCategory, description } = draft;
    // A chosen banner is fetched for its picture, and the uploaded file is measured only without
    // one.
    const banner = bannerHash ? await this.banners.get({ bannerHash }) : undefined;
    const image = banner ? banner.image : await toCardPicture(bannerAsset);
    const { title, allowGoing, ticketUrl, ticketInfo, ticketPrice, hasTickets, points } = draft;
    // The card shows the dates of the first day only, and a missing start or end becomes 0. The
    // draft must have a day, and somebody must be signed in.
    return create(LongEventCardViewSchema, {
      title,
      allowGoing,
      ticketUrl,
      ticketInfo,
      ticketPrice,
      hasTickets,
      points,
      fullBody: description,
      hostedBy: eventHost,
      location: draft.eventLocation,
      category: eventCategory,
      allDay: days[0]!.allDay,
      startTimestamp: BigInt(days[0]!.start?.getTime() ?? 0),
      endTimestamp: BigInt(days[0]!.end?.getTime() ?? 0),
      ...(banner && { banner }),
      ...(image && { image }),
      authorPersonView: toAuthorView(this.authInfo.authPerson()!),
      timestamp: BigInt(Date.now()),
    });
  }

  /**
   * Either kind of picture counts. There is no such check for text here, so the publisher assumes
   * that an event contains some.
   */
  override hasImageContent = ({ bannerHash, bannerAsset }: EventDraft) =>
    !!(bannerHash || bannerAsset);
  /**
   * Further days are left out: an event on the 1st and the 8th reports only the start and end of
   * the 1st.
   */
  override datesOf = ({ days: [first] }: EventDraft) => ({
    date: first!.start,
    endDate: first!.end,
  });
}
