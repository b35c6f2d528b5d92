/*
 * Checks that a check-in reason survives the way from message to record and back, and how empty or
 * unknown values are read.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { CheckinReasonSchema } from '#generated/checkin';
import { checkinReasonFromProto, checkinReasonToProto } from './checkin-reason-record.ts';

/**
 * Roles and groups stand both at the top and in the restriction, because the two places are
 * converted separately.
 */
const reason = create(CheckinReasonSchema, {
  id: 4,
  name: 'Late arrival',
  roles: ['STUDENT'],
  sorlagrouphashes: ['band'],
  checkinReasonType: 'CHECKIN',
  restriction: {
    roles: ['STUDENT'],
    sorlaGroupHashes: ['band'],
    membershipList: {
      listId: 7,
      listName: 'Bus 12',
      listActive: true,
      listType: 'CHECKIN_RESTRICTION_LIST',
    },
  },
});

it('comes back from the record as it was', () => {
  const record = checkinReasonFromProto(reason);
  expect(record.restriction?.membershipList).toMatchObject({ id: 7, name: 'Bus 12', active: true });
  // `checkinReasonToProto` returns only the initial values, so `create` has to build a full
  // message before the two can be compared.
  expect(create(CheckinReasonSchema, checkinReasonToProto(record))).toEqual(reason);
});

it('takes empty texts for absent and refuses roles that it does not know', () => {
  const restriction = { roles: [''], membershipList: { listType: '' } };
  // A list that holds just an empty text comes out as an empty list.
  const record = checkinReasonFromProto(create(CheckinReasonSchema, { roles: [''], restriction }));
  expect(record).toMatchObject({
    roles: [],
    checkinReasonType: 'CHECKIN',
    restriction: { roles: [] },
  });
  expect(() => checkinReasonFromProto(create(CheckinReasonSchema, { roles: ['CHEF'] }))).toThrow(
    'CHEF',
  );
});
