import type { AdditionalDate, EventInfo } from '#generated/event';

/** One of the dates of an event. The ID of the first one is 0. */
export type EventDate = Pick<
  AdditionalDate,
  'contentId' | 'eventStart' | 'eventEnd' | 'allDayEvent'
>;

type EventTimes = Omit<EventDate, 'contentId'>;

export const NO_DATE: EventTimes = {
  eventStart: undefined,
  eventEnd: undefined,
  allDayEvent: false,
};

export const timeFields = ({ eventStart, eventEnd, allDayEvent }: EventTimes): EventTimes => ({
  eventStart,
  eventEnd,
  allDayEvent,
});

export const datesOf = (info: EventInfo): EventDate[] => [
  { ...timeFields(info), contentId: 0 },
  ...info.additionalDates,
];

/** Both the content hash and the context hash of a day are derived from those of its series. */
export const dayHash = (hash: string, dateId: number): string => `${hash}-${dateId}`;
