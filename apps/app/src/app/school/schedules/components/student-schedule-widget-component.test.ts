/*
 * Renders the widget with the homeroom row and one flex item, presses each button in the rows and
 * checks which outputs fire.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { StudentScheduleWidgetComponent } from './student-schedule-widget-component.ts';

test('each row reports its own press, and an item without an end shows no time', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const fixture = TestBed.createComponent(StudentScheduleWidgetComponent);
  const flex = { name: 'Chess', period: 'Flex', startTime: '11:00', endTime: '', type: 'FLEX' };
  fixture.componentRef.setInput('scheduleItems', [flex]);
  fixture.componentRef.setInput('showHomeroom', true);
  const pressed = vi.fn();
  // Both outputs report to one mock, so their order can be checked too. The label marks the
  // homeroom, whose output carries no value.
  fixture.componentInstance.homeroomPressed.subscribe(() => void pressed('homeroom'));
  fixture.componentInstance.scheduleItemPressed.subscribe(pressed);
  await fixture.whenStable();

  const element = fixture.nativeElement as HTMLElement;
  for (const button of element.querySelectorAll<HTMLElement>('button.row, .row button'))
    button.click();
  // Comparing the whole list also proves that no press fires twice or reaches the other output.
  expect(pressed.mock.calls).toEqual([['homeroom'], [{ isFlexActivity: true, schedule: flex }]]);
  expect(element.textContent).not.toContain('11:00');
});
