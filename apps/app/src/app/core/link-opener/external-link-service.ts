import { DOCUMENT, DestroyRef, Service, inject } from '@angular/core';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { LinkOpenerMessages } from './link-opener-messages.ts';
import { LinkOpenerService } from './link-opener-service.ts';

/** Shows where a link to another site leads, and opens it in another tab instead of this one. */
@Service()
export class ExternalLinkService {
  private readonly destroyRef = inject(DestroyRef);
  private readonly document = inject(DOCUMENT);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly modal = inject(SystemAlertModalService);

  startup(): void {
    const listener = (event: MouseEvent) => this.globalClickHandler(event);
    this.document.addEventListener('click', listener);
    this.destroyRef.onDestroy(() => this.document.removeEventListener('click', listener));
  }

  private globalClickHandler(event: MouseEvent): void {
    // A held key means that the user has chosen where the browser opens the link.
    if (event.defaultPrevented || event.ctrlKey || event.metaKey || event.shiftKey) return;
    const link = event.composedPath().find(target => target instanceof HTMLAnchorElement);
    if (!link?.protocol.startsWith('http') || link.isContentEditable) return;
    if (link.origin === this.document.location.origin) return;
    event.preventDefault();
    void this.ask(link.href, link.hostname);
  }

  private async ask(url: string, host: string): Promise<void> {
    const isConfirmed = await this.modal.confirm({
      heading: LinkOpenerMessages.LEAVE_TITLE,
      message: LinkOpenerMessages.LEAVE_MESSAGE(host),
      confirmActionBtn: LinkOpenerMessages.OPEN,
      closeBtn: LinkOpenerMessages.CANCEL,
    });
    if (isConfirmed) this.linkOpener.open(url);
  }
}
