/*
 * Checks how a code or PIN narrows down the regions to ask, with a fake document list and three
 * made-up regions. A country from the list comes first, then the prefixes, and without a match all
 * regions remain.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { Documents } from '#platform/documents/documents.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { JoinCodeService } from './join-code-service.ts';

/**
 * The country doubles as the API URL, so the expected hosts can be written as countries.
 */
const region = (country: string, code: string, pin: string) => ({
  country,
  apiUrl: country,
  sorlaJoinCodePrefix: [code],
  pinPrefix: [pin],
});
const config = {
  joinCodeCollection: 'JoinCodeCountry',
  countryAppUrls: [region('CAN', 'C', '42'), region('USA', 'U', '62'), region('INTL', 'I', '42')],
};

function createService(list: Documents['list']): JoinCodeService {
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_CONFIG, useValue: config },
      { provide: Documents, useValue: { list } },
    ],
  });
  return TestBed.inject(JoinCodeService);
}

// "42" is the PIN prefix of two regions, so both are returned. "CATS" starts with the "C" of CAN,
// but the list says USA and wins. "ZEBRA" matches nothing and yields all three in the order of the
// configuration.
it.each([
  ['UMRMS', ['USA']],
  ['62100000', ['USA']],
  ['42100000', ['CAN', 'INTL']],
  ['CATS', ['USA']],
  ['ZEBRA', ['CAN', 'USA', 'INTL']],
])('looks for %s in %j', async (text, regions) => {
  const list = vi.fn(() =>
    Promise.resolve(text === 'CATS' ? [{ id: '', data: { country: 'USA' } }] : []),
  );
  const service = createService(list);
  expect(await service.getApiUrls(text)).toEqual(regions);
  expect(list).toHaveBeenCalledExactlyOnceWith('JoinCodeCountry', { code: text });
});

it('does without the codes of the document database', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // The failed lookup leaves no country, so the "C" of "CLPS" has to decide.
  const service = createService(() => Promise.reject(new Error('offline')));
  expect(await service.getApiUrls('CLPS')).toEqual(['CAN']);
});
