import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns';
import { expect, it } from 'vitest';
import { SHOWN_PERSON } from '#app/session/shown-person.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { MinimalFlexTimePeriodSchema, RegistrationSchema } from '#generated/flex_time';
import { FlexTimeActionsService } from '../flex-time-actions-service.ts';
import { FtmStudentSchedulerComponent } from './ftm-student-scheduler-component.ts';

const [MEI, READER] = ['mei.tanaka', 'tomas.ibarra'];
const [ADMIN, TEACHER, STAFF] = ['helen.marchetti', 'clara.whitlock', 'judith.sandoval'];
const [YESTERDAY, TOMORROW] = [-1, 1].map(days => toDateTime(addDays(new Date(), days)));
const OPEN = { enableStudentSelfManagement: true };
const REGISTER = 'Register For Activity';
const LOCKED = 'This period is currently not allowing registration';
const LATE = 'Past deadline';

// prettier-ignore
it.each([
  ['a student before the deadline', MEI, { ...OPEN, studentRegistrationDeadline: TOMORROW }, REGISTER],
  ['a student after it', MEI, { ...OPEN, studentRegistrationDeadline: YESTERDAY }, LATE],
  ['a student in a locked period', MEI, {}, LOCKED],
  ['a student with a place', MEI, { ...OPEN, myRegistration: {} }, 'Registered'],
  ['a student who is assigned', MEI, { ...OPEN, myRegistration: { cannotUnregister: true } }, 'Assigned'],
  ['somebody who only reads', READER, OPEN, undefined],
  ['an administrator in a locked period', ADMIN, {}, REGISTER],
  ['a teacher', TEACHER, OPEN, REGISTER],
  ['staff without activities', STAFF, OPEN, undefined],
])('offers %s what they can do', async (_, email, fields, offer) => {
  const isProfile = ![MEI, READER].includes(email);
  const shown = { hash: signal('mei-tanaka'), person: signal(undefined), isProfile };
  TestBed.overrideComponent(FtmStudentSchedulerComponent, {
    add: {
      providers: [
        { provide: SHOWN_PERSON, useValue: shown },
        { provide: FlexTimeActionsService, useValue: {} },
      ],
    },
  });
  await testSession([]);
  await TestBed.inject(AuthService).login(`${email}@mapleridge.example`, 'maple');

  const { myRegistration, ...period } = { myRegistration: undefined, ...fields };
  const day = { date: toDate(addDays(new Date(), 2)), startTime: '10:50:00', endTime: '11:30:00' };
  const fixture = TestBed.createComponent(FtmStudentSchedulerComponent);
  fixture.componentRef.setInput('schedule', [
    {
      ...create(MinimalFlexTimePeriodSchema, { id: 1, title: 'Flex', ...day, ...period }),
      myRegistration: myRegistration && create(RegistrationSchema, myRegistration),
    },
  ]);
  await fixture.whenStable();
  const { textContent } = fixture.nativeElement as HTMLElement;
  const offers = [REGISTER, LOCKED, LATE, 'Registered', 'Assigned'];
  expect(offers.filter(text => textContent.includes(text))).toEqual(offer ? [offer] : []);
});
