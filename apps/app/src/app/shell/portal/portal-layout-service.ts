import { Service, type TemplateRef, computed } from '@angular/core';
import type { ValueOf } from '#domain/type/value-of.ts';
import { TemplateRegions } from './template-regions.ts';

/** The sections of the layout that a page can fill. */
export const PortalLayoutSection = {
  HEADER: 'header',
  FOOTER: 'footer',
  SEARCH: 'search',
} as const;
export type PortalLayoutSection = ValueOf<typeof PortalLayoutSection>;

/**
 * The content that a page puts into sections of the layout. The latest content of a section is
 * shown.
 */
@Service()
export class PortalLayoutService {
  private readonly sections = new TemplateRegions<PortalLayoutSection>();

  readonly headerContent = computed(() => this.sections.shownIn(PortalLayoutSection.HEADER)[0]);
  readonly footerContent = computed(() => this.sections.shownIn(PortalLayoutSection.FOOTER)[0]);
  readonly searchContent = computed(() => this.sections.shownIn(PortalLayoutSection.SEARCH)[0]);

  /** Returns a function that removes this content. Other content stays. */
  setContent(section: PortalLayoutSection, template: TemplateRef<unknown>): () => void {
    return this.sections.add(section, template, 'override');
  }
}
