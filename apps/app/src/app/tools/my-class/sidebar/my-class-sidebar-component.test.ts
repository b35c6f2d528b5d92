/*
 * Renders the sidebar with a hand-made store and checks which tiles come first. The store is built
 * on signals, so a changed preference flows through the component's computed values, and tiles()
 * renders again before it reads the labels.
 */
import { type DebugElement, computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { expect, it, vi } from 'vitest';
import { SaTileComponent } from '#app/shared/selection-assigner/components/sa-tile-component.ts';
import { FormGroupedSelectComponent } from '#ui/grouped-select/form-grouped-select-component.ts';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import { MyClassSidebarComponent } from './my-class-sidebar-component.ts';

/**
 * The position becomes the value, so Restroom and Check in both have the value 0 and differ only
 * in their type.
 */
const actions = (assignmentType: string, ...labels: string[]) =>
  labels.map((label, value) => ({ assignmentType, value, label, icon: '', color: '' }));
const passes = actions('hallpass', 'Restroom', 'Library', 'Nurse', 'Locker', 'Office', 'Fountain');
const activities = actions('flex_time', 'Check in', 'Register activity');

it('shows an action that was found among the first, and only in its category', () => {
  // The sidebar calls this after rendering, and a simulated DOM may lack it.
  Element.prototype.scrollIntoView = vi.fn();
  const preferences = signal({ category: 'hallpass', selectedAction: passes[0]! });
  const store = {
    preferences,
    // Merges the changes, so selecting an action keeps the category.
    setPreferences: (changes: object) => preferences.update(held => ({ ...held, ...changes })),
    selectAction: (selectedAction: unknown) => store.setPreferences({ selectedAction }),
    selectedAction: computed(() => preferences().selectedAction),
    lists: signal([]),
    actionGroups: signal([
      { value: 'hallpass', label: 'Hall pass', items: passes },
      { value: 'flex_time', label: 'FlexTime', items: activities },
    ]),
  };
  const types = { hasValue: () => true, isLoading: () => false, error: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      { provide: MyClassStore, useValue: store },
      { provide: MyClassActionsService, useValue: { types } },
    ],
  });
  const { debugElement } = TestBed.createComponent(MyClassSidebarComponent);
  const tiles = () => {
    // Runs pending effects and change detection, so the tiles match the store.
    TestBed.tick();
    return debugElement.queryAll(By.directive(SaTileComponent)).map(tile => text(tile).trim());
  };
  const text = ({ nativeElement }: DebugElement) => (nativeElement as Element).textContent;
  expect(tiles()).toHaveLength(6);

  store.selectAction(passes[4]);
  // Choosing Office, the fifth tile, must not move it to the front.
  expect(tiles()[0]).toBe('Restroom');
  const found = { data: passes[5], category: { value: 'hallpass' } };
  debugElement
    .query(By.directive(FormGroupedSelectComponent))
    .triggerEventHandler('selectChange', found);
  // Fountain is the last of six, beyond the tiles that count as first, so the search brings it to
  // the front.
  expect(tiles().slice(0, 2)).toEqual(['Fountain', 'Restroom']);

  // As when a teacher registers a student from their card.
  store.setPreferences({ category: 'flex_time', selectedAction: activities[1] });
  // The new category drops Fountain, and Register activity keeps its place.
  expect(tiles()).toEqual(['Check in', 'Register activity']);
});
