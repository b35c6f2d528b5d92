import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { LinkOpenerService } from './link-opener-service.ts';

it('opens other pages without a way back into this one, and encodes no address twice', () => {
  const open = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AppRuntimeService, useValue: { isNativeApp: () => false } },
      { provide: DOCUMENT, useValue: { defaultView: { open } } },
      { provide: SystemAlertSnackBarService, useValue: {} },
    ],
  });
  const opener = TestBed.inject(LinkOpenerService);
  opener.open('school.example/menu');
  opener.openFile('https://school.example/my plan%20B.pdf');
  expect(open.mock.calls).toEqual([
    ['http://school.example/menu', '_blank', 'noopener'],
    ['https://school.example/my%20plan%20B.pdf', '_blank', 'noopener'],
  ]);
});
