/*
 * Answers requests for link previews from a fixed table, without any network access. The host name
 * of the address decides: known hosts get their entry, one host always fails, and other hosts get
 * a preview that holds nothing but the address.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import type { MetadataScraperGetResponseSchema } from '#generated/metadata_scraper';
import { MetadataScraper } from '#generated/services/metadata_scraper';
import { platformService } from '../platform-service.ts';

const logo = '/sorla-icon.svg';

/**
 * The details of known sites, by host name. The platform never loads an address that somebody
 * typed.
 */
const SITES = new Map<string, MessageInitShape<typeof MetadataScraperGetResponseSchema>>([
  [
    'news.example.org',
    {
      siteMetadata: {
        publisher: 'The Maple Ridge Gazette',
        title: 'Five days, five themes: Spirit Week in pictures',
        description: 'From pyjamas on Monday to the pep rally on Friday.',
        logo,
      },
    },
  ],
  ['logo.example.org', { siteMetadata: { logo } }],
  ['hidden.example.org', { siteMetadata: { title: 'Members only' }, hidden: true }],
]);
const FAILING_HOST = 'broken.example.org';

export const metadataScraper = platformService(MetadataScraper, { get: 'signed in' }, () => ({
  get({ url }) {
    // `URL.parse` returns null for an invalid address instead of throwing. The host name has no
    // port, and web addresses get it in lower case, as the keys of the table are.
    const host = URL.parse(url)?.hostname;
    if (!host || host === FAILING_HOST) throw new ConnectError('No such site', Code.NotFound);
    return SITES.get(host) ?? { siteMetadata: { url } };
  },
}));
