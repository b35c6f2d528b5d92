import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { SorlaInfoMinimalSchema } from '#generated/sorla';
import { sorlaMinimalProtoToSorlaMinimal } from './sorla-minimal.ts';

it('reads each setting as JSON and skips one that is none', () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const settings = [
    { keyName: 'PASS_MAX_PASSES', value: '8' },
    { keyName: 'ID_SCHOOL_NAME', value: 'not json' },
    { keyName: 'ENABLE_SMS', value: 'false' },
  ];
  const sorla = sorlaMinimalProtoToSorlaMinimal(create(SorlaInfoMinimalSchema, { settings }));
  expect(sorla.settings).toEqual({ PASS_MAX_PASSES: 8, ENABLE_SMS: false });
  expect(error).toHaveBeenCalledOnce();
});

it('keeps no credentials of the SIS, and leaves out what is not told', () => {
  const sisSettings = { updateExisting: true, clientSecret: 's3cret', accessToken: 't0ken' };
  const message = create(SorlaInfoMinimalSchema, {
    sorlaHash: 'maple',
    sorlaName: 'Maple Ridge',
    sorlaType: 'SORLA',
    sisType: 'A_NEW_ONE',
    sisSettings,
  });
  expect(sorlaMinimalProtoToSorlaMinimal(message)).toStrictEqual({
    hash: 'maple',
    logo: '',
    name: 'Maple Ridge',
    sorlaType: 'SORLA',
    settings: {},
    sisType: 'SFTP',
    sisSettings: { updateExisting: true, archiveMissing: false },
  });
});
