import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, test, vi } from 'vitest';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { bellScheduleManager } from '#local-platform/schedules/bell-schedule-manager.ts';
import { termManager } from '#local-platform/schedules/term-manager.ts';
import { timetable } from '#local-platform/schedules/timetable.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { BsTermsEditComponent } from './bs-terms-edit-component.ts';

async function openEditor(id?: number) {
  const { school, transport } = testPlatform([bellScheduleManager, termManager], {
    caller: 'ravi-menon',
  });
  const { terms } = timetable(school);
  // The SIS can provide terms that the platform would not accept from a client.
  terms[2]!.startDate = terms[1]!.endDate;
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: GRPC_TRANSPORT, useValue: transport }],
  });
  const overlay = TestBed.inject(ModalOverlayService).open(BsTermsEditComponent, { data: { id } });
  const changed = vi.fn();
  overlay.emitAction.subscribe(changed);
  const form = await vi.waitUntil(() => document.querySelector('form'));
  return { form, changed, submit: () => form.dispatchEvent(new Event('submit')) };
}

test('without an ID the editor creates a term', async () => {
  const { form, changed, submit } = await openEditor();
  expect(document.body.textContent).toContain('Add term');
  const name = form.querySelector<HTMLInputElement>('sl-form-text-input input')!;
  name.value = 'Summer school';
  name.dispatchEvent(new Event('input'));
  submit();
  await vi.waitFor(() => expect(changed).toHaveBeenCalledOnce());
  expect(changed.mock.lastCall).toMatchObject([
    { action: 'create', data: { title: 'Summer school' } },
  ]);
});

test('a term that shares a day with another is not saved', async () => {
  const { form, changed, submit } = await openEditor(3);
  submit();
  await vi.waitFor(() => expect(form.textContent).toContain('Please complete the missing'));
  expect(form.textContent).toContain('Date cannot overlap with another term');
  expect(changed).not.toHaveBeenCalled();
});
