/*
 * Serves the one built-in page, 'visitors', as HTML with the school's name filled in.
 */
import { PageService } from '#generated/services/page_service';
import { escapeHtml } from '../escape-html.ts';
import { platformService } from '../platform-service.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';

const access = { readPage: 'signed in' } as const;

export const pageService = platformService(PageService, access, school => ({
  readPage({ pagePath: path }) {
    // An unknown path gets an answer without a page, not an error.
    if (path !== 'visitors') return {};
    // The name goes into markup, so it must be escaped.
    const htmlContent = `<h2>Visiting ${escapeHtml(sorlaRecord(school).name)}</h2>
      <p>Please sign in at the office and wear your badge. The doors open at 7:45 and close at 16:00.</p>`;
    return { page: { path, htmlContent } };
  },
}));
