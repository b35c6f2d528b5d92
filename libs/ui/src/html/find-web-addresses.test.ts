/*
 * Cuts the found ranges out of each text and compares them with the expected addresses.
 */
import { expect, test } from 'vitest';
import { findWebAddresses } from './find-web-addresses.ts';

// The bracket after "planet" closes one inside the address and stays, while the next one belongs
// to the sentence.
test.each([
  ['See www.school.org/lunch?day=2.', ['www.school.org/lunch?day=2']],
  ['(https://a.test) and maple.edu, too', ['https://a.test', 'maple.edu']],
  ['(see https://a.test/Mercury_(planet)).', ['https://a.test/Mercury_(planet)']],
  ['Write to theo@home.com', []],
  ['school.info@maple.edu or school.info.desk@maple.edu', []],
  ['My page is maple.edu/@theo', ['maple.edu/@theo']],
  ['That was it.Then we left at 12.30', []],
])('"%s" holds %j', (text, addresses) => {
  expect(findWebAddresses(text).map(({ start, end }) => text.slice(start, end))).toEqual(addresses);
});
