/*
 * Runs the class type service on a test platform and reads its answers as a signed-in caller
 * would. The first test creates behaviors, consequences, passes and check-ins through their own
 * services and then looks for them in the counts, so it covers the path from a record to a number.
 * The others compare what different callers are offered or refused, partly after changing the
 * school's settings. Each sign-in asks for a platform of its own, and settings are changed before
 * the request that should notice them.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { CheckinManager } from '#generated/services/checkin_manager';
import { ClassTypesService } from '#generated/services/class_types_service';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { PbisManager } from '#generated/services/pbis_manager';
import { recordCalls } from '../behaviors/record-calls.ts';
import { checkinManager } from '../checkin/checkin-manager.ts';
import { hallPassManager } from '../hall-pass/hall-pass-manager.ts';
import { allPasses } from '../hall-pass/reported-passes.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { classTypes } from './class-types.ts';

/**
 * The restroom pass and the behavior share the ID 1, because each kind of type has its own
 * numbering. Counts that mixed up the kinds would show here.
 */
const [RESTROOM, HELPING_OTHERS, WARNING, BREAKFAST_CLUB] = [1, 1, 3, 5];

/**
 * All four clients use one transport, so what one of them records is there for the others to
 * count. A title that no list has makes `listId` throw.
 */
function signInAs(caller: string) {
  const services = [classTypes, hallPassManager, recordCalls, checkinManager];
  const { school, transport } = testPlatform(services, { caller });
  const listId = (title: string) => userLists(school).find(one => one.title === title)!.id;
  return {
    school,
    listId,
    types: createClient(ClassTypesService, transport),
    passes: createClient(HallPassManager, transport),
    behaviors: createClient(PbisManager, transport),
    checkins: createClient(CheckinManager, transport),
  };
}

it('counts what was given to people of a list, and not archived since', async () => {
  const { school, listId, types, passes, behaviors, checkins } = signInAs('clara-whitlock');
  const [chess, hashes] = [listId('Chess club'), ['leila-haddad', 'mei-tanaka']];
  // The school may already have behaviors of its own, so the last assertion compares with this
  // answer instead of a fixed number.
  const before = await types.getClassTypes({});
  expect(await types.getListTypeCounts({ listId: chess })).toMatchObject({ pbisCounts: [] });

  const given = { typeId: HELPING_OTHERS, recipientIds: hashes, listId: chess };
  await behaviors.createBehavior(given);
  // The same two students get the behavior again through another list. The chess club must stay at
  // 2, while the whole school gains 2 + 2 = 4.
  await behaviors.createBehavior({ ...given, listId: listId('Robotics') });
  await behaviors.createConsequences({
    consequences: { type: WARNING, issuedTo: hashes },
    listId: chess,
  });
  await passes.createHallPass({
    hallPassTypeId: RESTROOM,
    personHashIssuedTo: hashes,
    listId: chess,
  });
  await checkins.checkin({
    checkinReasonId: BREAKFAST_CLUB,
    peopleHashes: hashes,
    listId: chess,
    bypassMultiCheck: true,
  });

  expect(await types.getListTypeCounts({ listId: chess })).toMatchObject({
    hallpassCounts: [{ id: RESTROOM, count: 2 }],
    consequenceCounts: [{ id: WARNING, count: 2 }],
    pbisCounts: [{ id: HELPING_OTHERS, count: 2 }],
    checkinReasonCounts: [{ id: BREAKFAST_CLUB, count: 2 }],
  });
  // The flag is set on the records themselves. An archived type then vanishes from the answer
  // instead of staying with a count of 0, because a list's counts name just the types that have
  // records.
  for (const pass of allPasses(school)) if (pass.listId === chess) pass.isArchived = true;
  expect((await types.getListTypeCounts({ listId: chess })).hallpassCounts).toEqual([]);
  const after = await types.getClassTypes({});
  expect(after.pbisTypeCounts[0]!.count).toBe(before.pbisTypeCounts[0]!.count + 4);
});

it('offers only what the caller may give, from the modules that are on', async () => {
  // The names come in the order passes, behaviors, consequences, check-in reasons, and the
  // assertions below rely on these positions. `change` runs before the request, because the types
  // are worked out anew for each one.
  const namesFor = async (
    caller: string,
    change?: (school: ReturnType<typeof signInAs>) => void,
  ) => {
    const platform = signInAs(caller);
    change?.(platform);
    const found = await platform.types.getClassTypes({});
    const { hallpassTypeCounts, consequenceTypeCounts, pbisTypeCounts } = found;
    return [
      hallpassTypeCounts,
      pbisTypeCounts,
      consequenceTypeCounts,
      found.checkinReasonTypeCounts,
    ].map(types => types.map(({ name }) => name));
  };
  const [passes, behaviors, consequences, checkins] = await namesFor('clara-whitlock');
  expect(passes).toContain('Main office');
  expect(behaviors).not.toContain('Vaping');
  expect(behaviors).not.toContain('Perfect attendance');
  expect(consequences).not.toContain('In-school suspension');
  expect(checkins).toContain('Late arrival');
  // Another caller does get this type, so it exists and is active, and its absence above is a
  // matter of rights.
  expect((await namesFor('helen-marchetti'))[1]).toContain('Vaping');

  // `trackingEnabled` stays on here. Behaviors and consequences must therefore disappear through
  // the rights of teachers, and the check-in reasons through their module. The passes stay as they
  // were.
  const withoutBehaviors = await namesFor('clara-whitlock', ({ school }) => {
    sorlaSettings(school).settings.PBIS_TEACHERS_TRACK = false;
    sorlaSettings(school).settings.BM_CONSEQUENCE_TEACHER = false;
    sorlaSettings(school).featureToggle.checkinEnabled = false;
  });
  expect(withoutBehaviors).toEqual([passes, [], [], []]);
});

it('answers only those with the tools of teachers, for lists that they may see', async () => {
  const refused = { code: Code.PermissionDenied };
  await expect(signInAs('mei-tanaka').types.getClassTypes({})).rejects.toMatchObject(refused);
  // The list is looked up in the school and not through the service, so it surely exists, and the
  // refusal is about seeing it.
  const { types, listId } = signInAs('mira-solberg');
  const privateList = { listId: listId('Yearbook') };
  await expect(types.getListTypeCounts(privateList)).rejects.toMatchObject(refused);
});
