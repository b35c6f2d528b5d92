import type { TemplateRef } from '@angular/core';
import { expect, it } from 'vitest';
import { PortalLayoutService } from './portal-layout-service.ts';

it('shows the last piece of a place, and takes away only the one that leaves', () => {
  const portals = new PortalLayoutService();
  const [first, second, third] = [{}, {}, {}] as TemplateRef<unknown>[];
  const removeFirst = portals.setContent('header', first!);
  portals.setContent('header', second!);
  const removeThird = portals.setContent('header', third!);

  removeFirst();
  expect(portals.headerContent()).toBe(third);
  removeThird();
  expect(portals.headerContent()).toBe(second);
});
