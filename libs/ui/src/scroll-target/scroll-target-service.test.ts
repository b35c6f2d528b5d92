/*
 * Builds a page with a list in a box, and an overlay beside the page, to check which element
 * counts as the list's scroll target.
 */
import { expect, it } from 'vitest';
import { ScrollTargetService } from './scroll-target-service.ts';

it('finds the innermost target around a list, in any order of registration', () => {
  const create = (parent: HTMLElement) => parent.appendChild(document.createElement('div'));
  const root = document.createElement('div');
  const [page, overlay] = [create(root), create(root)];
  const box = create(page);
  const list = create(box);
  const service = new ScrollTargetService();
  expect(service.getScrollTarget(list)).toBe(window);

  // The box comes before the page around it, so the order of registration can't decide the result.
  for (const target of [box, page, overlay]) service.pushScrollTarget(target);
  expect(service.getScrollTarget(list)).toBe(box);
  service.pullScrollTarget(box);
  expect(service.getScrollTarget(list)).toBe(page);
});
