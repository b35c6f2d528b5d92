import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, test } from 'vitest';
import { FlexTimeActivityInstanceSchema } from '#generated/flex_time';
import { ActivityRegisteredPipe } from './activity-registered-pipe.ts';
import { FtmActivityPickerComponent } from './ftm-activity-picker-component.ts';

test.each([
  [3, 10, '3/10', '7/10'],
  [12, 10, '12/10', '0/10'],
  [3, 0, '3', 'Unlimited'],
])('%i registered on %i seats is "%s", with "%s" left', (registered, spaces, taken, left) => {
  const pipe = new ActivityRegisteredPipe();
  expect(pipe.transform({ registered, spaces })).toBe(taken);
  expect(pipe.transform({ registered, spaces }, true)).toBe(left);
});

const instance = (id: number, name: string, teacher: string) =>
  create(FlexTimeActivityInstanceSchema, {
    id,
    spaces: 4,
    activity: { id: id + 100, name, createdByPerson: { hash: teacher, name: teacher } },
  });

@Component({
  imports: [FtmActivityPickerComponent],
  template: `
    <sl-ftm-activity-picker
      [activities]="activities"
      [selectedId]="chosen()"
      (activitySelected)="choose($event.id)"
    >
      <p empty>Nothing found</p>
    </sl-ftm-activity-picker>
  `,
})
class HostComponent {
  readonly activities = [instance(1, 'Robotics', 'Menon'), instance(2, 'Chess', 'Whitlock')];
  readonly chosen = signal(1);
  readonly presses: number[] = [];
  choose(id: number) {
    this.presses.push(id);
    this.chosen.set(id);
  }
}

test('activities are sorted by name, found by name, and reported on every press', async () => {
  const fixture = TestBed.createComponent(HostComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const names = () => [...element.querySelectorAll('label b')].map(one => one.textContent);
  expect(names()).toEqual(['Chess', 'Robotics']);

  const chess = element.querySelector<HTMLElement>('sl-ftm-activity-card label')!;
  chess.click();
  chess.click();
  await fixture.whenStable();
  expect(fixture.componentInstance.presses).toEqual([2, 2]);
  expect(element.querySelectorAll('.selected')).toHaveLength(1);

  element.querySelector<HTMLElement>('sl-ftm-activity-card [aria-expanded]')!.click();
  await fixture.whenStable();
  expect(element.querySelector('.details')!.textContent).toMatch(
    /Whitlock.*Seats Available\s*4\/4/s,
  );
  expect(fixture.componentInstance.presses).toHaveLength(2);

  const search = element.querySelector<HTMLInputElement>('sl-form-text-input input')!;
  search.value = ' ROB ';
  search.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(names()).toEqual(['Robotics']);
  search.value = 'Pottery';
  search.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(element.textContent).toContain('Nothing found');
});
