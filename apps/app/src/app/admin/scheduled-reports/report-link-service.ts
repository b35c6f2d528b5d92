import { Injector, Service, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, startWith } from 'rxjs';
import { FailureService } from '#ui/failure/failure-service.ts';

/**
 * Recognizes URLs with the ID of a report file. Only then, the code that offers the file is loaded.
 */
@Service()
export class ReportLinkService {
  private readonly failures = inject(FailureService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);

  startup(): void {
    this.router.events
      .pipe(
        filter(event => event instanceof NavigationEnd),
        startWith(undefined),
        // On a sign-in page, the wanted URL may be in a query parameter.
        filter(() => /[?&]download(PastReport|LongJobReport)=/.test(this.router.url)),
      )
      .subscribe(() => void this.offerFile().catch(this.failures.report));
  }

  private async offerFile(): Promise<void> {
    const { ReportActionsService } = await import('./report-actions-service.ts');
    await this.injector.get(ReportActionsService).captureDownloadReportAction();
  }
}
