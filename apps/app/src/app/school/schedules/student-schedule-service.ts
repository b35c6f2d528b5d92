import { Service, inject } from '@angular/core';
import { formatISO, parseISO } from 'date-fns';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { StudentScheduleManager } from '#generated/services/student_schedule_manager';
import type { StudentSection } from '#generated/student_schedule';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ONE_HOUR, injectScheduleCalls } from './inject-schedule-calls.ts';
import { ScheduleCallMessages as failed } from './schedule-call-messages.ts';

const toDayKey = (date: Date) => formatISO(date, { representation: 'date' });

/** The classes that a person attends or teaches. */
@Service()
export class StudentScheduleService {
  private readonly client = grpcClient(StudentScheduleManager);
  private readonly calls = injectScheduleCalls();
  private readonly sections = inject(CacheService).create(
    CacheKey.STUDENT_SCHEDULE,
    async (recipientPersonHash: string, start: string, end: string) => {
      const call = this.client.getStudentScheduleForRecipient({
        recipientPersonHash,
        startDate: toDateTime(parseISO(start)),
        endDate: toDateTime(parseISO(end)),
      });
      return (await this.calls.read(failed.FETCH_STUDENT_SCHEDULE, call)).studentSchedule;
    },
    ONE_HOUR,
  );

  /** Both days are included. */
  getStudentSchedule(
    personHash: string,
    start: Date,
    end: Date,
    { revalidate = false } = {},
  ): Promise<StudentSection[]> {
    const read = revalidate ? this.sections.revalidate : this.sections.get;
    return read(personHash, toDayKey(start), toDayKey(end));
  }
}
