import { Service, inject } from '@angular/core';
import { Code } from '@connectrpc/connect';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { FormerPage } from '#app/session/former-page.ts';
import { SorlaSwitcherService } from '#app/session/sorla-switcher/sorla-switcher-service.ts';
import { SorlaFormMessages as messages } from './sorla-form/sorla-form-messages.ts';

/** Opens a Sorla from the console. */
@Service()
export class SorlaOpenerService {
  private readonly formerPage = inject(FormerPage);
  private readonly switcher = inject(SorlaSwitcherService);

  /** A failure is shown here, so callers need not handle it. */
  async open(hash: string, beforeLeaving?: () => void): Promise<void> {
    if (!(await this.switcher.openSorla(hash, describeFailure))) return;
    beforeLeaving?.();
    this.switcher.showSorlaChangeSuccess();
    await this.formerPage.replace('/');
  }
}

function describeFailure(error: unknown): string {
  if (!(error instanceof GrpcError)) return messages.OPEN_ERROR(String(error));
  if (error.code === Code.ResourceExhausted) return messages.OPEN_BUSY;
  return messages.OPEN_ERROR(error.message || Code[error.code]);
}
