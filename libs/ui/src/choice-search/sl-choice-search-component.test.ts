import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { SlChoiceSearchComponent } from './sl-choice-search-component.ts';

const choices = [
  'Restroom',
  'Library',
  'Locker',
  'Gym',
  'Art room',
  'Café',
  'Main office',
  'Nurse',
].map(name => ({ name }));

it('offers a search for eight choices or more, and shows all choices if there are fewer', async () => {
  const fixture = TestBed.createComponent(SlChoiceSearchComponent);
  const search = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  const names = () => search.found().map(({ name }) => name);
  fixture.componentRef.setInput('choices', choices);
  await fixture.whenStable();

  const type = (text: string) => {
    const input = element.querySelector('input')!;
    input.value = text;
    input.dispatchEvent(new Event('input'));
    return fixture.whenStable();
  };
  await type('cafe');
  expect(names()).toEqual(['Café']);
  await type('pool');
  expect(names()).toEqual([]);
  expect(element.textContent).toContain('No results found');

  fixture.componentRef.setInput('choices', choices.slice(1));
  await fixture.whenStable();
  expect(element.querySelector('input')).toBeNull();
  expect(names()).toHaveLength(7);
});
