import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { createReportExport } from './create-report-export.ts';

it('shows the result of an export, and offers to repeat a failed one', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  let finish = (): void => undefined;
  const exportReport = vi
    .fn(() => new Promise<boolean>(resolve => (finish = () => resolve(true))))
    .mockRejectedValueOnce(new Error('No connection'));
  const { start, isExporting } = TestBed.runInInjectionContext(() =>
    createReportExport(exportReport),
  );
  const message = () => {
    TestBed.tick();
    return document.querySelector('sl-system-alert span')?.textContent;
  };

  await start();
  expect(message()).toBe('Failed to export report');
  document.querySelector<HTMLElement>('sl-system-alert button')!.click();
  expect([isExporting(), message()]).toEqual([true, undefined]);
  finish();
  await vi.waitFor(() => expect(message()).toBe('Report downloaded'));
});
