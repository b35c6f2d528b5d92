import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { ReportViewComponent } from './report-view-component.ts';

it.each([false, true])(
  'offers the export only outside the phone shell (shell: %s)',
  async isShell => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        { provide: AppRuntimeService, useValue: { isNativeApp: () => isShell } },
      ],
    });
    const fixture = TestBed.createComponent(ReportViewComponent);
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).textContent.includes('Export data')).toBe(
      !isShell,
    );
  },
);
