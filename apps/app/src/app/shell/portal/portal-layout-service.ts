import { Service, type TemplateRef, computed } from '@angular/core';
import type { ValueOf } from '#domain/type/value-of.ts';
import { TemplateRegions } from './template-regions.ts';

/** The places of the layout that a page may fill. */
export const PortalLayoutSection = {
  HEADER: 'header',
  FOOTER: 'footer',
  SEARCH: 'search',
} as const;
export type PortalLayoutSection = ValueOf<typeof PortalLayoutSection>;

/** What the layout shows for its page. Of several pieces for one place the last is shown. */
@Service()
export class PortalLayoutService {
  private readonly sections = new TemplateRegions<PortalLayoutSection>();

  readonly headerContent = computed(() => this.sections.shownIn(PortalLayoutSection.HEADER)[0]);
  readonly footerContent = computed(() => this.sections.shownIn(PortalLayoutSection.FOOTER)[0]);
  readonly searchContent = computed(() => this.sections.shownIn(PortalLayoutSection.SEARCH)[0]);

  /** Returns what takes the piece away again; other pieces stay. */
  setContent(section: PortalLayoutSection, template: TemplateRef<unknown>): () => void {
    return this.sections.add(section, template, 'override');
  }
}
