import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { sisFieldsSchema } from '#generated/sorla';
import { fromSisSettingsProto, toSisSettingsProto } from './sis-settings.ts';

it.each([undefined, [], ['6', '7']])('tells no filter from an empty one: grades %j', grades => {
  const settings = {
    ...fromSisSettingsProto(create(sisFieldsSchema, { url: ' sis.test ' })),
    grades,
  };
  const message = create(sisFieldsSchema, toSisSettingsProto(settings));
  expect(message).toMatchObject({
    url: 'sis.test',
    gradesNull: !grades,
    termSourcedIdsNull: false,
  });
  expect(fromSisSettingsProto(message).grades).toEqual(grades);
});
