/*
 * Checks where the duration of a pass comes from when its type does not set one. An in-memory
 * transport stands in for the server, so the real services run up to the request, and its handler
 * records the duration that arrives.
 */
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, test } from 'vitest';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { CreateHallPassRequest } from '#generated/hall_pass';
import { PeopleCollectionPersonDetailsSchema } from '#generated/people_collection';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { KioskHallPassService } from './kiosk-hall-pass-service.ts';

test("a pass lasts for the school's usual minutes if its type has none", async () => {
  const minutes: number[] = [];
  const createHallPass = ({ hallPassDuration }: CreateHallPassRequest) => {
    minutes.push(hallPassDuration);
    return {};
  };
  // The type leaves out its default time, and also the approval flag, so loadOffers does not
  // filter it out.
  const getSorlaHallPassTypes = () => ({ hallPassType: [{ id: 1, name: 'Restroom' }] });
  const transport = createRouterTransport(({ service }) =>
    service(HallPassManager, { createHallPass, getSorlaHallPassTypes }),
  );
  // The facade answers 7 to whatever setting is asked for, so the test does not depend on the key.
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: SorlaFacade, useValue: { getSetting: () => 7 } },
    ],
  });
  const [restroom] = await TestBed.inject(KioskHallPassService).loadOffers();
  await restroom!.act(create(PeopleCollectionPersonDetailsSchema, { personHash: 'mei-tanaka' }));
  // Comparing the whole array also proves that one press sent exactly one request.
  expect(minutes).toEqual([7]);
});
