type EventFields = [
  title: string,
  location: string,
  notes: string,
  start: Date,
  end: Date,
  options: object,
];

/** The calendar of the phone. Creating an event opens the system's own editor. */
export interface ShellCalendar {
  getCalendarOptions(): object;
  findEventWithOptions(
    ...search: [
      ...EventFields,
      onFound: (events: readonly unknown[]) => void,
      onError: (reason: unknown) => void,
    ]
  ): void;
  createEventInteractivelyWithOptions(
    ...event: [
      ...EventFields,
      onDone: (answer: unknown) => void,
      onError: (reason: unknown) => void,
    ]
  ): void;
}
