import { PageService } from '#generated/services/page_service';
import { platformService } from '../platform-service.ts';

const access = { readPage: 'signed in' } as const;

export const pageService = platformService(PageService, access, ({ name }) => {
  const pages = new Map([
    [
      'visitors',
      `<h2>Visiting ${name}</h2>
      <p>Please sign in at the office and wear your badge. The doors open at 7:45 and close at 16:00.</p>`,
    ],
  ]);
  return {
    readPage({ pagePath }) {
      const htmlContent = pages.get(pagePath);
      return htmlContent ? { page: { path: pagePath, htmlContent } } : {};
    },
  };
});
